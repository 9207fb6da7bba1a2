/*
 * Checks the groundwork of the helper: how a path leads to a node, how the finger marks and clicks
 * it, how the overlay docks, and which city a search picks. The focus tests open real panels and
 * let time pass between pointing and clicking. The search tests open no window: they write heroes,
 * the holder of a city and a strategy straight into the shared processors and ask the static
 * functions of CommonHosting. What is left in those processors would count in a search, so their
 * fixture first clears the place of every hero.
 */
#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/Hosting/CommonHosting.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "engine/loop/Director.h"
#include "tests/support/Journey.h"

namespace {

using FocusJourney = Journey;

TEST_F(FocusJourney, APathIsSoughtInTheTopPanelOnly)
{
    // The last argument is false, so the node is only pointed at and not clicked, and one call
    // cannot disturb the next.
    const auto focus = [](const char* path) { return CommonHosting::focusUiNode(kUiHostingPanel, path, 0, false); };
    EXPECT_EQ(CommonHosting::getLastOpenedUi(), -1);
    open(kUiHostingPanel);
    showMessageWarn("A tip has no background");
    EXPECT_TRUE(focus("btn_close_ui") && focus("layout_checkbox_convoy,checkbox_convoy"));
    // The names of a path are nested, each sought below the one before. So the close button is not
    // found below a checkbox row, and not after a first name that does not exist.
    for (const char* path : { "", ",", "layout_checkbox_convoy,btn_close_ui", "nothing,btn_close_ui" })
        EXPECT_FALSE(focus(path)) << path;
    confirm("Sure?", [] { });
    EXPECT_EQ(CommonHosting::getLastOpenedUi(), kUiMessageBoxPanel);
    // The same path was found above. Now the question is on top, and the window beneath is no
    // longer searched.
    EXPECT_FALSE(focus("btn_close_ui"));
}

TEST_F(FocusJourney, OnlyThePlayersClickUsesUpTheMark)
{
    const UiTaskGuidePanel* hand = AiAssistantManager::findHand();
    ASSERT_TRUE(hand);
    const engine::Node* mail = find("btn_mail");
    CommonHosting::focusMainUiNode("btn_mail", kFocusFinishesGuide, true);
    // The finger points first and clicks later: nothing is open after 0.7 seconds, and the mail is
    // after 0.9.
    step(0.7);
    EXPECT_TRUE(hand->isInGuiding() && hand->getClickHide() && !isOpen(kUiMailPanel));
    step(0.2);
    EXPECT_TRUE(!hand->isInGuiding() && isOpen(kUiMailPanel));
    // The helper's own click leaves the mark on the button; the player's tap below takes it away.
    ASSERT_TRUE(mail->getUserObject());
    EXPECT_EQ(static_cast<engine::TextObject*>(mail->getUserObject())->value, "focusType:1");
    tap("btn_close");
    tap("btn_mail");
    EXPECT_FALSE(mail->getUserObject());
}

TEST_F(FocusJourney, APlainNodeIsTouchedWhereItStandsOnAScaledScreen)
{
    // The frame differs in size from the layout, so the place of the node has to be converted into
    // a touch. A touch at the unscaled place would miss the row.
    engine::Director::getInstance()->getView()->setFrameSize({ 667, 375 });
    open(kUiHostingPanel);
    // A bare node takes no touches itself. It lies on the row of the box, so a tick shows that the
    // touch landed where the node stands.
    engine::Node* mark = engine::Node::create();
    mark->setPosition(100, 20);
    find("layout_checkbox_bandit")->addChild(mark, 0, "mark");
    const auto* box = find<engine::CheckBox>("checkbox_bandit");

    CommonHosting::focusUiNode(kUiHostingPanel, "mark", 0, false);
    step(1);
    EXPECT_FALSE(box->isSelected());
    CommonHosting::focusUiNode(kUiHostingPanel, "mark", 0, true); // the finger of the focus once blocked this
    step(1);
    EXPECT_TRUE(box->isSelected());
}

TEST_F(FocusJourney, TheOverlayDocksItsButtonAndShowsTheWindowsPart)
{
    UiOnHostingPanel& overlay = *UiOnHostingPanel::getInstance();
    engine::Node* button = overlay.findByName("node_ai_assist");
    button->setPosition(100, 300);
    overlay.tryAutoDock();
    // Shown twice in a row, for the second call must change nothing; then hidden, which also has
    // to remove the child with the tag.
    for (const bool show : { true, true, false }) {
        overlay.setHostingPanelVisible(show);
        step(0.2);
        EXPECT_EQ(overlay.findByName("layout_bg")->isVisibleInTree(), show);
        EXPECT_EQ(overlay.findByName("layout_bg_ui")->isVisible(), show);
        EXPECT_EQ(overlay.findByName("layout_bg")->getChildByTag(2049) != nullptr, show);
    }
    EXPECT_EQ(button->getPosition(), overlay.findByName("dock_node_1")->getPosition());

    open(kUiHostingPanel);
    step(0.2);
    EXPECT_FALSE(overlay.findByName("layout_bg_ui")->isVisible()) << "the window has one of its own";
}

struct HostingSearchJourney : Journey {
    static constexpr int kHome = 101, kOther = 102;

    HostingSearchJourney()
    {
        for (HeroEntry& hero : heroes())
            hero.state = hero.cityId = 0;
    }
    static EntryList<HeroEntry, kMaxHeroes>& heroes() { return HeroProcessor::sharedHeroProcessor()->heroList; }
    static HeroEntry& hero(int heroId) { return *heroes().getById(heroId); }
    static void place(int firstId, int count, int cityId, HeroState state = kHeroEncamped, int fighting = 100)
    {
        // Covers firstId up to firstId + count - 1, so place(7, 4, kHome) moves heroes 7 to 10.
        // Each id has to be in the list, as the entry is used unchecked.
        for (int id = firstId; id < firstId + count; ++id) {
            hero(id).cityId = cityId;
            hero(id).state = state;
            hero(id).totalFighting = fighting;
        }
    }
};

TEST_F(HostingSearchJourney, BusyHeroesRankACityButDoNotSetOff)
{
    // Six garrisoned heroes of 150 put kOther first with 900, before kHome with 400. They are
    // busy, though, and four free heroes make no team, so the answer is -1. The fifth, hero 11,
    // makes kHome fit to set off, and it stands second, at index 1.
    place(1, 6, kOther, kHeroGarrisoned, 150);
    place(7, 4, kHome);
    EXPECT_EQ(CommonHosting::getGatherCitySetOffItemIndex(), -1);
    place(11, 1, kHome);
    EXPECT_EQ(CommonHosting::getGatherCitySetOffItemIndex(), 1);
    EXPECT_EQ(CommonHosting::getGatherSetOffCityId(), kHome);
    EXPECT_TRUE(CommonHosting::isPlayerCityHerosEncamp());
    // Without force he no longer counts, and four are left again.
    hero(11).actionForce = 0;
    EXPECT_FALSE(CommonHosting::isPlayerCityHerosEncamp());
}

TEST_F(HostingSearchJourney, ACityNeedsItsHolderAStrategyAndATeam)
{
    constexpr int kOwn = 1, kForeign = 2;
    // The rows differ in few values, so each shows a limit: works end at level 10, a team needs
    // force 2 from each hero, and a city without a holder offers nothing. Strategy 1 means works
    // in his own city and damage in a foreign one.
    const struct {
        int holder, strategy, level, force;
        bool develops, destroys, quarters;
    } kCases[] = {
        { kOwn, 1, 9, 2, true, false, true },
        { kOwn, 1, 10, 2, false, false, true },
        { kOwn, 0, 5, 2, false, false, true },
        { kOwn, 1, 5, 1, false, false, false },
        { kForeign, 1, 5, 2, false, true, true },
        { kForeign, 2, 5, 1, false, false, false },
        { 0, 0, 5, 2, false, false, false },
    };
    // Exactly one team, so hero 1 decides alone: with force 1 he leaves only four who can go.
    place(1, 5, kHome);
    CountryCity& city = *CountryWarProcessor::sharedCountryWarProcessor()->getCountryCityByCityId(kHome);
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        city.holderCamp = each.holder;
        city.level = each.level;
        hero(1).actionForce = each.force;
        // The strategy stands in the third unit, so the search has to look beyond the first.
        GuildProcessor::sharedGuildProcessor()->strategy.units[2] = { .strategyType = each.strategy, .cityId = kHome };
        EXPECT_EQ(CommonHosting::getDevelopableCity(), each.develops ? kHome : -1);
        EXPECT_EQ(CommonHosting::getDestroyableCity(), each.destroys ? kHome : -1);
        EXPECT_EQ(CommonHosting::getQuarterableCity(), each.quarters ? kHome : -1);
        // Holds in every row, so neither the holder nor the strategy nor a force of 1 stands in
        // its way.
        EXPECT_TRUE(CommonHosting::isQuickDeployable(kHome));
    }
}

} // namespace
