#pragma once

// What the sources of the two guides ask again and again.

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GuideTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"

#include <array>
#include <cstdlib>

namespace guide {

inline int playerStep() { return player().getCounter(kCounterGuide); }

inline int stage() { return GameManager::getInstance()->getcurrStage(); }
inline bool isAtHome() { return stage() == kManorStage; }
inline bool isOnWorldMap() { return stage() == kCountryWarStage; }
inline bool isOnAMap() { return isOnWorldMap() || stage() == kHegemonyStage; } // not the versus map

inline UiNewBibleLayout* layer() { return UiManager::getInstance()->getNewbieGuidePanel(); }
bool isLayerVisible();
const GuideConfig* shownStep();

inline GuideConfig* findStep(int group, int frame)
{
    return group >= 0 && group < 100'000 ? findConfig<GuideConfig>(frame, group) : nullptr;
}

/// The numbers of a condition, such as "1,2,101,1"; those that it lacks are 0.
inline std::array<int, 4> numbersOf(const std::string& text)
{
    std::array<int, 4> numbers {};
    const char* rest = text.c_str();
    for (int& number : numbers) {
        char* end = nullptr;
        number = static_cast<int>(std::strtol(rest, &end, 10));
        if (end == rest || *end != ',')
            break;
        rest = end + 1;
    }
    return numbers;
}

} // namespace guide
