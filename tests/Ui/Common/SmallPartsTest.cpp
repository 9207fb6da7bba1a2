/*
 * Drives small interface parts and short-lived effects through the UiTest harness and compares
 * what stands on the screen: names, pictures, positions, colours and whether a panel is open. A
 * test makes a cell or opens a panel, calls its setters or sends touches, and moves time on with
 * step where an effect has to run out. The last two tests also fill shared singletons, User and
 * the processors, before the window that reads them opens.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/Common/Overlays/EffectPanels.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Parts/UiCitySoldierInfoComponent.h"
#include "Game/Ui/Common/Parts/UiPageIndicator.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "Game/Ui/DialogPanel/UiDialogPanel.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

using SmallPartsTest = UiTest;

TEST_F(SmallPartsTest, ABarFillsItsSegments)
{
    auto* bar = makeCell<UiSegmentProgressBar>();
    // Cuts the two characters behind the common start of the picture names, so Blue gives "Bl" and
    // Yellow "Ye". Green and Gray both give "Gr", which is why segments 2 and 3 are also compared
    // by their full names. Hidden segments add nothing.
    const auto colors = [this] { // one letter for each visible segment
        std::string letters;
        for (int i = 0; i < 20; ++i)
            if (const std::string name = "img_segment_" + std::to_string(i); isShown(name))
                letters += picture(name).substr(std::string("common/TY_Segment_Progress_Bar_").size(), 2);
        return letters;
    };
    bar->apply(3, 10, kSegmentGreen);
    EXPECT_EQ(colors(), "GrGrGrGrGrGrGrGrGrGr"); // green and gray
    EXPECT_EQ(picture("img_segment_2"), "common/TY_Segment_Progress_Bar_Green.png");
    EXPECT_EQ(picture("img_segment_3"), "common/TY_Segment_Progress_Bar_Gray.png");
    // The numbers fit a margin of 3 at both ends and gaps of 2: 300 - 6 - 9 * 2 leaves 276, a
    // tenth of it is 27.6, and the third segment starts at 3 + 2 * (27.6 + 2) = 62.2.
    EXPECT_FLOAT_EQ(find("img_segment_0")->getContentSize().width, 27.6f); // of 300
    EXPECT_FLOAT_EQ(find("img_segment_2")->getPositionX(), 62.2f);
    // The second count is added to the first, not measured from the start: 3 blue, then 4 yellow,
    // and the remaining 3 of 10 are gray.
    bar->apply2(3, kSegmentBlue, 4, kSegmentYellow, 10);
    EXPECT_EQ(colors(), "BlBlBlYeYeYeYeGrGrGr");
    // Forty letters are twenty visible segments at two letters each, as many as colors looks for.
    bar->apply(25, 25, kSegmentYellow);
    EXPECT_EQ(colors().size(), 40);
    // A total of zero shows no segment, even though one is said to be filled.
    bar->apply(1, 0, kSegmentBlue);
    EXPECT_EQ(colors(), "");
}

TEST_F(SmallPartsTest, CellsFillTheirBackground)
{
    auto* bar = makeCell<UiSegmentProgressBarNew>("ui/common/segmentProgressBar.csb");
    const std::string blue = "common/TY_Segment_Progress_Bar_Blue.png",
                      gray = "common/TY_Segment_Progress_Bar_Gray.png";
    bar->buildUi(blue, gray, 4, 10, 2);
    bar->activeCell(2, 3);
    const auto& cells = find("img_bg_segment_progress_bar")->getChildren();
    ASSERT_EQ(cells.size(), 3);
    // A margin of 10 on both sides leaves 280 of 300, so a cell takes 93.33. Less the gap of 4
    // that is 89 in whole points; the last cell has no gap behind it and keeps 93.
    EXPECT_FLOAT_EQ(cells[0]->getContentSize().width, 89); // 280 / 3 less the gap, in whole points
    EXPECT_FLOAT_EQ(cells[2]->getContentSize().width, 93);
    EXPECT_FLOAT_EQ(cells[1]->getPositionX(), 10 + 280.0f / 3);
    // Two margins of 150 use up the whole width of 300, so there is nothing to divide, and
    // activeCell leaves the three cells as they were.
    bar->buildUi(blue, gray, 4, 150, 2); // no room
    bar->activeCell(1, 1);
    EXPECT_EQ(cells.size(), 3);
}

TEST_F(SmallPartsTest, DotsStandCentredUnderTheirPages)
{
    auto* pages = makeCell<UiPageIndicator>();
    const auto places = [pages] { // those of the marked dots that are shown
        std::vector<float> x;
        const auto& dots = pages->getBoundNode()->getChildren();
        // Children 0 and 1 are the models, then a pair follows for each page, with the marked dot
        // second: 3, 5, 7 and so on.
        for (size_t i = 3; i < dots.size(); i += 2) // behind the two models, in pairs
            if (dots[i]->isVisible())
                x.push_back(dots[i]->getPositionX());
        return x;
    };
    pages->setCap(25);
    pages->setNumPages(4);
    // Four dots 25 apart around zero would stand at -37.5, -12.5, 12.5 and 37.5; halves are
    // rounded up. Until a page is selected, the marked dots of all four pages are shown.
    EXPECT_EQ(places(), (std::vector<float> { -37, -12, 13, 38 }));
    pages->setNumPages(3);
    // Pages count from zero, so page 2 of 3 is the right one of -25, 0 and 25. Page 5 does not
    // exist and leaves the selection alone.
    pages->setSelectedPage(2);
    EXPECT_EQ(places(), std::vector<float> { 25 });
    pages->setSelectedPage(5);
    EXPECT_EQ(places(), std::vector<float> { 25 });
}

TEST_F(SmallPartsTest, AnExplanationClosesWithTheNextTouchAnywhere)
{
    makeCell<UiCitySoldierInfoComponent>();
    tap("layout_soldier_status");
    EXPECT_TRUE(isShown("img_tips"));
    // The touch that closes the tips must not also count as a tap that opens them again.
    tap("layout_soldier_status"); // on the block too
    EXPECT_FALSE(isShown("img_tips"));
    tap("layout_soldier_status");
    tap({ 5, 5 });
    EXPECT_FALSE(isShown("img_tips"));
}

TEST_F(SmallPartsTest, APortraitShowsWhatItIsTold)
{
    auto* cell = makeCell<UiPlayerItemCircle>();
    // The colour from the layout is kept for comparison, because opaque white passed to setName
    // means "leave the colour as it is", while another colour replaces it.
    const engine::Color own = find<engine::Text>("txt_name")->getTextColor();
    cell->setPortrait(1);
    cell->setName("Ann", { 255, 255, 255, 255 });
    EXPECT_EQ(find<engine::Text>("txt_name")->getTextColor(), own);
    cell->setName("Bo", { 1, 2, 3, 255 });
    EXPECT_EQ(find<engine::Text>("txt_name")->getTextColor(), (engine::Color { 1, 2, 3, 255 }));
    cell->setName("", {});
    EXPECT_FALSE(isShown("img_name_bg"));
    // Zero is a level that is written out; a negative one hides the badge.
    cell->setLevel(0);
    EXPECT_EQ(text("txt_level"), "0");
    cell->setLevel(-1);
    EXPECT_FALSE(isShown("spr_level_bg"));
    cell->setVipLevel(3);
    EXPECT_FALSE(isShown("img_bg_vip"));
    cell->setPortrait(-1);
    EXPECT_FALSE(isShown("img_head"));
}

TEST_F(SmallPartsTest, ARippleFollowsTheFingerUntilAPanelOpens)
{
    UiManager::getInstance()->openUi(kUiGameTouchEffect);
    touchDown({ 300, 200 });
    EXPECT_TRUE(isShown("spr_ring"));
    // The ring's own point (35, 35) has to lie under the finger, so it is turned into window
    // coordinates before x is compared.
    EXPECT_EQ(find("spr_ring")->toWorldSpace({ 35, 35 }).x, 300);
    up({ 300, 200 });
    open(kUiIdCardVerifyPanel);
    EXPECT_FALSE(isOpen(kUiGameTouchEffect));
}

TEST_F(SmallPartsTest, EffectsGoByThemselves)
{
    auto* strength = open<UiPlayerStrengthUpEffect>(kUiPlayerStrengthUpEffect);
    strength->strengthUp(1250);
    EXPECT_EQ(text("atlasLabel_number"), "1250");
    open<UiTopEffectPanel>(kUiTopEffectPanel)->playTaskFinishEffect();
    open(kUiPlayerLevelUpEffect);
    step(2.5);
    for (const int kind : { kUiPlayerStrengthUpEffect, kUiTopEffectPanel, kUiPlayerLevelUpEffect })
        EXPECT_FALSE(isOpen(kind)) << kind;
}

TEST_F(SmallPartsTest, ANewLevelGoesBeforeAFinishedTask)
{
    User::sharedUser()->setWillPlayerLevelUpEffect(true);
    User::sharedUser()->setWillFinshTaskEffect(true);
    showWaitingEffects();
    // The second call comes while the level effect still plays and must not start the other one
    // beside it. After 1.1 seconds the next call may, and it clears the flag of the finished task.
    showWaitingEffects();
    EXPECT_TRUE(isOpen(kUiPlayerLevelUpEffect));
    EXPECT_FALSE(isOpen(kUiTopEffectPanel));
    step(1.1);
    showWaitingEffects();
    EXPECT_FALSE(isOpen(kUiPlayerLevelUpEffect));
    EXPECT_TRUE(isOpen(kUiTopEffectPanel));
    EXPECT_FALSE(User::sharedUser()->getWillFinshTaskEffect());
}

TEST_F(SmallPartsTest, ATalkGoesOnWithEachTap)
{
    PlayerProcessor::sharedPlayerProcessor()->role = { .name = "Ann", .portraitId = 1 };
    auto* talk = open<UiDialogPanel>(kUiDialogPanel);
    talk->setDialogType(0);
    EXPECT_EQ(text("txt_title1"), "Alden Marsh");
    EXPECT_EQ(picture("img_npc1_left"), "image/heroStory/hero_101_J.png");
    tap("layout_touch_dialog_panel");
    EXPECT_FALSE(isShown("node_npc1"));
    EXPECT_EQ(text("txt_title2"), "Ann");
    // The speech is compared only after two seconds, once its whole text stands there.
    step(2);
    EXPECT_EQ(text("txt_desc2"), "       I have waited for this day.");
    tap("layout_touch_dialog_panel");
    EXPECT_EQ(posted(114), 0);
    tap("layout_touch_dialog_panel");
    EXPECT_EQ(posted(114), 1); // the battle begins
    EXPECT_FALSE(isOpen(kUiDialogPanel));

    DuplicateProcessor::sharedDuplicateProcessor()->currentChapter = 99; // without a talk
    // Without lines to show, the panel closes inside setDialogType, and request 6 goes out once.
    open<UiDialogPanel>(kUiDialogPanel)->setDialogType(2);
    EXPECT_FALSE(isOpen(kUiDialogPanel));
    EXPECT_EQ(sentCount(6), 1);
}

} // namespace
