/*
 * Turns ids and modes of the player's groups into texts, and guards the requests that taps send to
 * the server. revive and setMode check the price through canPay, then let takesTap decide, and
 * only then ask countryWar for the change. Nothing is deducted or changed here.
 */
#include "Game/Ui/CountryWarPanel/WarWords.h"

#include "Game/Data/Figure.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/TapPause.h"

namespace war {

std::string cityName(int cityId) { return nameOfRow<CityConfig>(cityId); }

std::string groupName(int groupId)
{
    const auto& groups = heroBag().heroGroupList.groups;
    // Ids count from 1 and the list from 0: with three groups, 1 to 3 read entries 0 to 2, while 0
    // and 4 give an empty name.
    return groupId >= 1 && groupId <= std::ssize(groups) ? TextValue(groups[groupId - 1].name).toString() : "";
}

std::string groupTitle(int groupId) { return formatted("%d.%s", groupId, groupName(groupId)); }

std::string encampedText(const CountryEncampInfo& group)
{
    static constexpr int kDevelopingText = 404, kDestroyingText = 1560, kOpenText = 1565, kHiddenText = 1566;
    switch (group.groupMode) {
    case kPlainMode: {
        const CountryCity* city = countryWar().getCountryCityByCityId(group.cityId);
        // A city that is not found counts as not held by the player's camp, so it gets the
        // destroying text.
        return gameText(city && city->holderCamp == player().getStageCampSide() ? kDevelopingText : kDestroyingText);
    }
    case kOpenMode:
        return gameText(kOpenText);
    case kHiddenMode:
        return gameText(kHiddenText);
    default:
        return {};
    }
}

int reviveCost()
{
    static constexpr int kReviveGold = 91;
    return Figure::getInstance()->getInitValue(kReviveGold);
}

void revive(engine::Node* tapped, int groupId)
{
    if (canPay(1, 1, reviveCost()) && takesTap(tapped, player().getEconomyByType(1, 1)))
        countryWar().requestHeroGroupRevive(groupId);
}

/// What ends a mode lies where it was begun, under a finger that taps twice.
static bool hasJustBegunMode(int groupId)
{
    const auto& groups = countryWar().ownTroopGroups;
    const auto* group = std::ranges::find(groups, groupId, &CountryEncampInfo::groupId);
    // A mode begun at 100 still counts as new at 101, but no longer at 102. A group that is not in
    // the list never does.
    return group != groups.end() && serverNow() - group->modeTime <= 1;
}

void setMode(engine::Node* tapped, int groupId, int mode, int price)
{
    // Going back to the plain mode costs nothing and only has to wait out that moment; each other
    // mode needs the price first.
    if (mode == kPlainMode ? !hasJustBegunMode(groupId)
                           : canPay(2, 0, price) && takesTap(tapped, player().getEconomyByType(2, 0)))
        countryWar().requestHeroGroupState(groupId, mode);
}

bool canPay(int economyType, int economyId, int price)
{
    const bool isEnough = player().getEconomyByType(economyType, economyId) >= price;
    if (!isEnough)
        showMessageWarn(kTooPoorText);
    return isEnough;
}

void letTouchesPass(engine::Widget* area, float share)
{
    area->setSwallowTouches(false);
    area->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold * share);
}

} // namespace war
