/*
 * Plays through being called to a fight by a card while a city window stands open, and checks that
 * this window is gone afterwards. One helper opens the window, sends the card and confirms it;
 * each test then ends the fight its own way, by watching it out or by giving up, and looks at
 * where he lands.
 */
#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

/// A card calls him to a fight while a window of the city is open.
struct BigEventJourney : WorldMapJourney {
    void follow(int ownerId, int cityId)
    {
        tap("node_building_tech");
        ASSERT_TRUE(isOpen(kUiBuildingColleagePanel));
        S2CWatchInvitation card { .ownerId = ownerId, .cityId = cityId, .slotId = 2 };
        setField(card.name, "Maren Low");
        player().send(card);
        look();
        tap("btn_confirm");
    }
};

TEST_F(BigEventJourney, AfterAFightThatHeWatchedNoWindowStandsThereWithoutItsSubject)
{
    follow(0, std::ranges::find(war().cities, 1, &CountryCity::warState)->cityId);
    fightUntil(kUiWatchBattleResultPanel);
    tap("btn_back");
    EXPECT_TRUE(isInStage(kManorStage));
    EXPECT_FALSE(isOpen(kUiBuildingColleagePanel));
}

TEST_F(BigEventJourney, FromADefenceToWhichHeWasCalledFromHomeHeFliesToHisCapital)
{
    constexpr int kOak = 4;
    const int cityId
        = std::ranges::find(player().find<sample::Marches>()->getGroups(), kOak, &CountryEncampInfo::groupId)->cityId;
    // Slot 2 is the one that the card names, so it is set fighting before he follows.
    player().find<sample::Cities>()->setSlotState(cityId, 2, kSlotFighting);
    follow(player().role.playerId, cityId);
    giveUp(260);
    waitForStage(kCountryWarStage);
    waitForControls();
    EXPECT_FALSE(isOpen(kUiBuildingColleagePanel));
    EXPECT_TRUE(looksAt(cityAt(kCapital)));
}

} // namespace
