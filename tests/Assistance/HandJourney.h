#pragma once

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

/// Journeys that follow the task guide's hand.
struct HandJourney : WorldMapJourney {
    static TaskGuideManager& guide() { return *TaskGuideManager::getInstance(); }

    /// Over the screens, in the city or on the map.
    engine::Node* findHand() const
    {
        const auto* overlay = findOpenPanel<UiTaskGuidePanel>();
        if (overlay->isInGuiding())
            return overlay->getRootNode()->findByName("node_click");
        return guide().isGuiding() ? find(isInStage(kManorStage) ? "manor_building_target" : "node_city_target")
                                   : nullptr;
    }
    void tapHand()
    {
        wait(1.5); // the camera flies
        engine::Node* hand = findHand();
        ASSERT_TRUE(hand);
        const engine::Node* fingertip = hand->findByName("hand"); // of those that stand in the city and on the map
        tap((fingertip ? fingertip : hand)->toWorldSpace({}));
    }
    void askForHelp(int tab, const char* button)
    {
        openPanel(&UiCountryWarHelpPanel::setHelpType, tab);
        look();
        tap(button);
    }
    void endGuide()
    {
        guide().clearGuide();
        findOpenPanel<UiTaskGuidePanel>()->clearFocus();
        closeWindows();
    }
};
