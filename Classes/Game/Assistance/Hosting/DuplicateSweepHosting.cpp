/*
 * Sweeps chapter after chapter by looking at the open panels each turn and doing the one thing
 * that fits. It goes home, opens the campaign panel, sweeps the current chapter, closes the
 * finished result and turns left when the chapter has nothing more. Each turn at home first asks
 * again for shortages and sweepable stages, which is how the task ends.
 */
#include "Game/Assistance/Hosting/DuplicateSweepHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Data/Features.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"
#include "engine/widget/Widget.h"

static bool isSweepable(int chapter) { return !campaign().getSweepableStagesInChapter(chapter).empty(); }

static bool isAnyChapterSweepable()
{
    for (int chapter = 1; chapter <= campaign().chapterCount; ++chapter)
        if (isSweepable(chapter))
            return true;
    return false;
}

/// The text that tells why the player cannot sweep; 0 when he can.
static int findShortage()
{
    // The first reason found is the one shown, so the order decides which text the player reads
    // when two apply.
    if (!DuplicateProcessor::hasTokens())
        return kNoTokensText;
    if (user().getDeployCountByMission(0) == 0)
        return kPlaceHeroesText;
    if (heroBag().isHeroFull())
        return kHeroesFullText;
    return itemBag().isItemFull() ? kItemsFullText : 0;
}

bool DuplicateSweepHosting::checkCanDuplicateSweep()
{
    return beginIf(isFeatureOpen(kSweepFeature) && !findShortage() && isAnyChapterSweepable());
}

void DuplicateSweepHosting::takeStep(float)
{
    if (hosting::isInStage(kCountryWarStage)) {
        waitFor(3);
        countryWar().requestLeaveCountryMap();
        GameManager::getInstance()->loadStage(kManorStage, kCountryWarStage);
        return;
    }
    if (!hosting::isInStage(kManorStage) || finishWithoutWork())
        return;
    // Without this wait for a running sweep, the chain would fall through to the click that closes
    // its panel.
    if (const auto* sweep = findOpenPanel<UiDuplicateSweepPanel>(); sweep && !sweep->isSweepDone())
        waitFor();
    else if (!sweepDupCheckOpenDupPanel() && !sweepDupDoSweep() && !sweepDupCheckTurnLeft())
        sweepDupCheckCloseSweepPanel();
}

bool DuplicateSweepHosting::finishWithoutWork()
{
    const int shortage = findShortage();
    // Only a shortage is told; when no chapter is left to sweep, the task ends silently.
    if (shortage)
        showMessageWarn(shortage);
    return (shortage || !isAnyChapterSweepable()) && finish(0);
}

bool DuplicateSweepHosting::sweepDupCheckOpenDupPanel()
{
    static constexpr int kCampaignGate = 4;
    if (isPanelOpen(kUiDuplicateMainPanel))
        return false;
    visitBuilding(kCampaignGate, Manor::getInstance()->getDuplicateBuildingNode());
    return waitFor(3);
}

bool DuplicateSweepHosting::sweepDupDoSweep()
{
    // With chapter 5 on show and sweepable, this sweeps it. While the result panel is the last
    // opened, neither this nor the turn left acts, so the chain comes to closing it.
    return getLastOpenedUi() == kUiDuplicateMainPanel && isSweepable(campaign().currentChapter)
        && hosting::tap(kUiDuplicateMainPanel, "btn_sweep_chapter") && waitFor(3.5f);
}

bool DuplicateSweepHosting::sweepDupCheckTurnLeft()
{
    // findShown() leaves out a hidden arrow, so no click goes to a button the player could not
    // see.
    return getLastOpenedUi() == kUiDuplicateMainPanel && !isSweepable(campaign().currentChapter)
        && hosting::tap(hosting::findShown(kUiDuplicateMainPanel, "btn_left")) && waitFor(2.5f);
}

bool DuplicateSweepHosting::sweepDupCheckCloseSweepPanel()
{
    static constexpr engine::Vec2 kBesideTheList { 200, 200 };
    if (!isPanelOpen(kUiDuplicateSweepPanel))
        return false;
    HostingManager::getInstance()->simulateClickEvent(kBesideTheList, HostingManager::kClickSeconds);
    return waitFor(1);
}
