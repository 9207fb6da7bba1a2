/*
 * Holds the small decisions that the building windows share: their common style, lookups in the
 * home city, the gold check and the choice of a work's button. Nothing is cached; each call reads
 * the present state.
 */
#include "Game/Ui/BuildingPanel/BuildingRules.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"

UiStyle styleOverCity()
{
    return { .background = kBgBlurScene,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .hideWhenCovered = false,
        .sheets = { kEffectIconSheet } };
}

// Both type and station must match, as a city may hold several buildings of one type.
int findBuildingIndex(int type, int station)
{
    const BuildingProcessor& city = homeCity();
    for (int index = 0; index < city.buildingCount; ++index)
        if (city.buildings[index].type == type && city.buildings[index].station == station)
            return index;
    return -1;
}

std::string spacedTitle(const std::string& name)
{
    std::u16string units;
    std::string spaced;
    // Counts UTF-16 units, not bytes: "ab" becomes "a b", while "abc" and text that cannot be
    // converted come back unchanged.
    if (!engine::utf8ToUtf16(name, units) || units.size() != 2)
        return name;
    // The two halves of one rare character make no text when they are parted.
    return engine::utf16ToUtf8(units.insert(1, u" "), spaced) ? spaced : name;
}

bool requireGold(int price, int warningText)
{
    const bool isEnough = player().attributes.gold >= price;
    if (!isEnough)
        showMessageWarn(warningText);
    return isEnough;
}

WorkButton chooseWorkButton(const GuildWorkEntry& work, bool isFree)
{
    // Free comes before the check for a work, so a free finish is offered even when no guild work
    // exists.
    if (isFree)
        return kFreeButton;
    if (!exists(work))
        return kNoWorkButton;
    return work.isHelpAsked ? kSpeedupButton : kAssistButton;
}

void cancelResearch()
{
    constexpr int kCancelText = 861;
    confirm(gameText(kCancelText), [] {
        if (!exists(homeCollege().getColleageStudyinEntry())) // it has ended under the question: no answer would come
            return;
        homeCollege().requestResearchSubjectCancel();
        beginWait();
    });
}
