/*
 * Lets a test play the guide by doing only what its hand shows. waitForStep taps stories away
 * until a step is ready, and followHand then carries out that step by a tap, a drag or a held
 * card. The two are called in turn, as followHand needs a step on the screen. The record of played
 * steps passes from one call to the next, so a guide that stands still is reported as a failure.
 */
#pragma once

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

/// A player who has just made his role, and does nothing but what the guide's hand shows.
struct GuideJourney : WorldMapJourney {
    GuideJourney()
        : WorldMapJourney(Account::Newcomer)
    {
    }

    /// Until this group is reached, or to the end.
    void followGuide(int untilGroup = kFirstOneOffGroup)
    {
        while (waitForStep(untilGroup))
            followHand();
    }

    /// Taps the stories away meanwhile. False once that group is reached.
    bool waitForStep(int untilGroup = kFirstOneOffGroup)
    {
        const NewGuideManager& manager = *NewGuideManager::sharedNewGuideManager();
        // Asks the manager afresh at each call, and also counts a group beyond the wanted one as
        // reached.
        const auto isOver = [&] { return !manager.isInGuide() || manager.getCurrentGroupID() >= untilGroup; };
        const auto isReady = [] { return guide::isLayerVisible() && guide::layer()->isReady(); };
        while (!isOver() && !HasFailure()) {
            // A wait that runs out is a failure, which ends the loop at its next check.
            EXPECT_TRUE(waitUntil([&] { return isOver() || isStoryShown() || isReady(); }, 60))
                << "group " << manager.getCurrentGroupID() << ", frame " << manager.getCurrentFrameID();
            if (isStoryShown())
                tap(engine::Vec2 { 667, 375 });
            else if (!isOver() && isReady())
                return true;
        }
        // Also returned after a failure, so that the callers' loops end.
        return false;
    }

    void followHand()
    {
        const GuideConfig* row = guide::shownStep();
        // A step may come back later but not twice running: if {3, 2} was played and the last
        // frame is 2, seeing it again fails. The insertion comes first, so each followed step is
        // recorded either way.
        ASSERT_TRUE(playedSteps.insert({ row->groupID, row->frameID }).second || row->frameID != lastFrame)
            << "stuck at: " << row->desc;
        lastFrame = row->frameID;
        if (row->showStyle == kShowTalk) {
            tap(engine::Vec2 { 667, 400 });
            return wait(row->focusKind == kFocusOnCity ? 1 : 0);
        }
        const engine::Node* hand = guide::layer()->getCSBComponent()->findByName("node_click");
        const engine::Widget* focus = guide::layer()->getFocusNode();
        ASSERT_TRUE(focus && hand->isVisible()) << "no target: " << row->desc;
        // When something accepts a drag, the focus is dragged onto it instead of being tapped,
        // except for steps that ask for a usable button.
        if (const engine::Node* target = UiDragManager::getInstance()->getFocusAccepter();
            target && row->showStyle != kShowUsableButton)
            return drag(middleOfNode(focus), middleOfNode(target));
        const engine::Vec2 tip = hand->toWorldSpace({});
        if (row->showStyle != kShowSkill)
            return tap(tip);
        // The card is held while the guide may already move on to its next step. That step is over
        // once the card is let go, so it is recorded here.
        touchDown(tip);
        look("card held");
        if (const GuideConfig* held = guide::shownStep())
            playedSteps.insert({ held->groupID, held->frameID });
        up(tip);
        look();
    }

    static engine::Vec2 middleOfNode(const engine::Node* node)
    {
        return node->toWorldSpace({ node->getContentSize().width / 2, node->getContentSize().height / 2 });
    }
    /// The heroes' talk around a battle, or the tour of the world map.
    bool isStoryShown() const { return isOpen(kUiDialogPanel) || countShown("layout_guide") > 0; }

    std::set<std::pair<int, int>> playedSteps;
    int lastFrame = 0;
};
