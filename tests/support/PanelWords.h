#pragma once

#include "Game/Framework/UiTemplate.h"
#include "host/Screen.h"

#include <regex>

/// The way from the home city to each of its main windows.
inline constexpr const char* kWindowsOfTheCity[] = { "img_icon_portrait", "btn_hero", "btn_equip", "btn_prop",
    "btn_deploy", "btn_mission", "btn_guild", "btn_country", "btn_mail", "btn_award", "btn_activity",
    "node_building_barrack,layoutTouch", "layout_touch_drawcard" };

/// What the player can read on a panel, without its clocks.
inline std::string wordsOf(const UiTemplate* panel)
{
    static const std::regex kClock(R"(\d+:\d+(:\d+)?)");
    std::string words;
    for (const screen::Shown& shown : screen::listShown(panel->getRootNode()))
        if (const std::optional<std::string> line = screen::textOf(shown.node);
            line && (!shown.clip || shown.clip->containsPoint(screen::middleOf(shown.area))))
            words += *line + " ";
    return std::regex_replace(words, kClock, "-");
}
