/*
 * Runs the campaign map, one page for each chapter reached. The page view leads: updateMapUi takes
 * the current chapter from its page and then redraws the stars, boxes, arrows and dots, while
 * refresh sets the sweep and reset buttons and the map pages. Turning a page only starts a scroll,
 * and the view's events bring the rest. Binding must be done before initDuplicate, which already
 * draws a chapter.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateMainPanel.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/AwardTables.h"
#include "Game/Data/Features.h"
#include "Game/Data/GuideTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiPageViewAutoCache.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateMapPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicatePreviewPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateRewardItem.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDuplicateMainPanel> kRegistration(kUiDuplicateMainPanel);

static constexpr int kCampaignMusic = 1025;
static constexpr int kSweepLockedText = 559;
static constexpr int kNothingToSweepText = 1235;
static constexpr int kChapterStars = kStagesPerChapter * kAllStars;
static constexpr int kTokenSlot = 0;

// At least 1, so the view has a page even for a player without progress.
static int reachedChapter() { return std::clamp(player().attributes.chapter, 1, kChapters); }

void UiDuplicateMainPanel::loadUiTypeConfiguration()
{
    setStyle({ .hideWhenCovered = false,
        .adaptIPhoneX = true,
        .sheets = { "ui/duplicate/duplicateMap.plist", "ui/duplicate/duplicateEffect.plist" } });
}

void UiDuplicateMainPanel::bindMembers()
{
    isChromeHidden = false;
    campaign().intDupRarePieceList();
    bindButtons();
    bindChapterPages();
    bindParts(boxes, "node_reward_%d");
    for (int index = 0; UiDuplicateRewardItem * box : boxes)
        box->setItemIndex(index++);
    bindPart(boxTip, "node_duplicate_reward_tips");
    hideBoxTips();
    SoundManager::getInstance()->playBGM(kCampaignMusic, true);
    // The layer lets touches through: one that hides the tip can still turn a page or reach a
    // stage.
    getWidget<engine::Widget>("layout_touch_dup")->setSwallowTouches(false);
    bindTouchBegan("layout_touch_dup", [this] { hideBoxTips(); });
    // Needs the buttons, pages and boxes bound above, since it ends up in updateMapUi.
    initDuplicate();
    bindPart(resources, "res_bar");
    for (int slot = kTokenSlot; const int currency : { kTokens, kCoins, kGold })
        resources->setResType(slot++, kAwardMoney, currency, true);
}

void UiDuplicateMainPanel::bindButtons()
{
    // The buttons are named for the side they stand on, the scroll methods for the way the pages
    // move: the left button moves them right, to the previous chapter.
    bindClick(btnLeft, "btn_left", [this] { scrollToRight(); });
    bindClick(btnRight, "btn_right", [this] { scrollToLeft(); });
    bindClose();
    bindClick("btn_deploy", &editMainTeam);
    bindClick("btn_equip", [] {
        closePanelsAbove(kUiItemOperatePanel);
        openPanel(kUiItemOperatePanel);
    });
    bindClick(btnSweep, "btn_sweep_chapter", &onClickSweepChapter);
    bindClick(btnReset, "btn_reset_chapter", &UiDuplicatePreviewPanel::sweepReset);
    bindClick(imgSweepLock, "img_sweep_lock", [] { showMessageWarn(kSweepLockedText); }, kNoSound);
    bind(imgResetTimes, "img_reset_times");
    bindAll(dots, { "img_tip_red", "img_tip_green" });
}

void UiDuplicateMainPanel::onShow()
{
    getWidget("node_reward")->setVisible(true);
    showChrome();
    observe(kStageAttemptsReset, &UiDuplicateMainPanel::resetTimesSuccess);
    showChapter(campaign().currentChapter); // the preview may have stepped into another
}

void UiDuplicateMainPanel::onClose()
{
    freeAllItem();
    campaign().targetChapter = campaign().targetStage = 0;
    GameManager::getInstance()->playPlaceBGM();
}

void UiDuplicateMainPanel::refresh()
{
    // Walks the pages that the cache holds, up to the first null. Each is redrawn by its own item
    // index, not by its place in this walk.
    for (int index = 0; auto* page = static_cast<UiDuplicateMapPanel*>(pages->getItem(index)); ++index)
        page->updateMapInfoByIdx(page->getItemIndex());

    const int chapter = campaign().currentChapter;
    // Used up means that no stage is left to sweep and that the chapter passes the three-star
    // check. Then reset takes the place of both the sweep button and its lock, so one of the three
    // shows at a time.
    const bool isUsedUp
        = campaign().getSweepableStagesInChapter(chapter).empty() && campaign().isThreeStarStageFirst(chapter);
    const bool isUnlocked = isFeatureOpen(kSweepFeature);
    btnReset->setVisible(isUsedUp);
    btnSweep->setVisible(!isUsedUp && isUnlocked);
    imgSweepLock->setVisible(!isUsedUp && !isUnlocked);
    // The pictures count from 1: with 0 resets the file is FB_Btn_Reset_1.png.
    showFrame(imgResetTimes, formatted("FB_Btn_Reset_%d.png", campaign().getChapterResetTimes(chapter) + 1));
}

UiResourceItem* UiDuplicateMainPanel::getTokenResItem() const
{
    return getRootNode() ? resources->getItem(kTokenSlot) : nullptr;
}

// --- The chapters

void UiDuplicateMainPanel::bindChapterPages()
{
    bind(pageView, "pageview_dup");
    pageView->setPageModel(getWidget<engine::Widget>("default_item"));
    hold(pages, keep(UiPageViewAutoCache::create()));
    pages->setPageView(pageView);
    pages->setItemCreateCallBack([this] {
        auto* page = makeComponent<UiDuplicateMapPanel>();
        page->fitTo(pageView->getContentSize());
        return page;
    });
    pages->setItemInitCallBack(
        [](UiComponent* page) { static_cast<UiDuplicateMapPanel*>(page)->updateMapInfoByIdx(page->getItemIndex()); });
}

/// Nobody listens while the pages are made: each would move the view, and with it the current chapter.
void UiDuplicateMainPanel::initDuplicate()
{
    freeAllItem();
    for (int page = 0; page < reachedChapter(); ++page)
        pageView->appendDefaultPage();
    pageView->doLayout();
    showChapter(campaign().currentChapter);
    pageView->addEventListener([this](engine::ScrollView*, engine::ScrollView::Event event) { onPagesMoved(event); });
}

void UiDuplicateMainPanel::freeAllItem()
{
    // The listener goes first, so that removing pages can't call back into the panel.
    // initDuplicate sets it again once the new pages stand.
    pageView->addEventListener(nullptr);
    pages->freeAllItem();
}

UiDuplicateMapPanel* UiDuplicateMainPanel::getDuplicateMapPage(int pageIndex) const
{
    return getRootNode() ? static_cast<UiDuplicateMapPanel*>(pages->findItem(pageIndex)) : nullptr;
}

void UiDuplicateMainPanel::showChapter(int chapter)
{
    // Chapters count from 1 and pages from 0. With five pages, chapter 0 opens page 0 and chapter
    // 9 opens page 4; updateMapUi then writes the chapter really shown back to the campaign.
    pageView->setCurrentPageIndex(std::clamp(chapter, 1, pageView->getPageCount()) - 1);
    updateMapUi();
}

void UiDuplicateMainPanel::updateMapUi()
{
    const int chapter = campaign().currentChapter = pageView->getCurrentPageIndex() + 1;
    pages->updateView();
    showStars(chapter);
    for (UiDuplicateRewardItem* box : boxes)
        box->refreshUi(chapter);
    btnLeft->setVisible(canDragRight());
    btnRight->setVisible(canDragLeft());
    // Tip 1 picks the red dot at index 0 and tip 2 the green one; 0 gives -1, which is neither.
    showOneOf(dots, RedDotManager::getInstance()->getDuplicateTips(0, chapter) - 1);
}

void UiDuplicateMainPanel::showStars(int chapter)
{
    const DuplicateConfig* config = findChapterConfig(chapter);
    const ChapterEntry* entry = campaign().findChapter(chapter);
    // Without the table row or the player's entry, the title, count and bar keep their last
    // content.
    if (!config || !entry)
        return;
    setText(getWidget<engine::Text>("txt_star_count"), formatted("%d/%d ", entry->stars, kChapterStars));
    setText(getWidget<engine::BitmapText>("fnt_title"), formatted("%s  %s", config->chapter, config->chapterName));
    getWidget<engine::LoadingBar>("bar_star")->setPercent(static_cast<float>(calculateProgress(entry->stars)));
}

// The bar rises in pieces of different slope, which meet at 10, 27 and 64 percent for 5, 10 and 20
// stars. Multiplying before the whole-number division keeps the precision: 7 stars give 2 * 17 / 5
// = 6, plus 10, so 16. A full chapter is set to 100 outright, so that rounding can't leave a gap.
int UiDuplicateMainPanel::calculateProgress(int stars)
{
    if (stars <= 5)
        return std::max(stars, 0) * 10 / 5;
    if (stars <= 10)
        return (stars - 5) * 17 / 5 + 10;
    if (stars <= 20)
        return (stars - 10) * 37 / 10 + 27;
    return stars < kChapterStars ? (stars - 20) * 35 / 10 + 64 : 100;
}

// --- Turning the pages

bool UiDuplicateMainPanel::canDragLeft() { return campaign().currentChapter < reachedChapter(); }
bool UiDuplicateMainPanel::canDragRight() { return campaign().currentChapter > 1; }

// On to the next chapter: from 3 it turns to 4, if that one is reached. False means that nothing
// moved.
bool UiDuplicateMainPanel::scrollToLeft()
{
    if (!canDragLeft())
        return false;
    turnTo(campaign().currentChapter + 1);
    return true;
}

bool UiDuplicateMainPanel::scrollToRight()
{
    if (!canDragRight())
        return false;
    turnTo(campaign().currentChapter - 1);
    return true;
}

void UiDuplicateMainPanel::turnTo(int chapter)
{
    // The current chapter doesn't change here. It follows in onPagesMoved, when the view reports
    // another page.
    pageView->scrollToPage(chapter - 1);
    hideChrome();
}

void UiDuplicateMainPanel::onPagesMoved(int event)
{
    if (event == engine::ScrollView::kScrolling) {
        hideChrome();
    } else if (event == engine::ScrollView::kAutoscrollEnded && isChromeHidden) {
        // Only after a scroll that hid the controls. The sweep and reset buttons are brought up to
        // date here, at rest, as updateMapUi doesn't touch them.
        showChrome();
        refresh();
    } else if (event == engine::ScrollView::kContainerMoved
        && pageView->getCurrentPageIndex() + 1 != campaign().currentChapter) {
        // The container moves many times during one scroll; comparing the page with the chapter
        // redraws only when another page has become current.
        updateMapUi();
    }
}

void UiDuplicateMainPanel::hideChrome()
{
    // The exchange returns the former state, so repeated scroll events start the animation once.
    // With a single page there is nothing to turn to, and the flag stays unset.
    if (pageView->getPageCount() > 1 && !std::exchange(isChromeHidden, true))
        playUiAnimation("animation0", false);
}

void UiDuplicateMainPanel::showChrome()
{
    if (std::exchange(isChromeHidden, false))
        playUiAnimation("animation1", false);
}

// --- Sweeping, and the boxes

void UiDuplicateMainPanel::onClickSweepChapter()
{
    if (!requireFeature(kSweepFeature))
        return;
    const int chapter = campaign().currentChapter;
    const std::vector<int> stages = campaign().getSweepableStagesInChapter(chapter);
    if (!stages.empty()) {
        // The first sweepable stage stands for the chapter in this check; if it fails, no panel
        // opens.
        if (campaign().checkDupSweepable(chapter, stages.front()))
            openPanel(&UiDuplicateSweepPanel::sweepDup);
    } else if (campaign().isThreeStarStageFirst(chapter)) {
        // All is swept, so the tap offers the reset, as the reset button does.
        UiDuplicatePreviewPanel::sweepReset();
    } else {
        showMessageWarn(kNothingToSweepText);
    }
}

void UiDuplicateMainPanel::showBoxTips(int boxIndex)
{
    static constexpr float kLift = 20;
    const DuplicateConfig* config = findChapterConfig(campaign().currentChapter);
    // The index is tested before it is used on the award table, and a box without a known award
    // shows no tip.
    if (!getRootNode() || !config || boxIndex < 0 || boxIndex >= std::ssize(boxes)
        || !findConfig<AwardConfig>(config->mainBoxAwardID[boxIndex]))
        return;
    boxTip->show();
    boxTip->setRewardId(config->mainBoxAwardID[boxIndex], config->starCount[boxIndex]);
    engine::Node* tip = boxTip->getBoundNode();
    // The box has another parent, so its origin goes through world space into that of "layout". A
    // box at 200, 300 puts a tip 120 wide at 140, 320: centred on that origin and lifted by 20.
    const engine::Vec2 box = getWidget("layout")->toNodeSpace(boxes[boxIndex]->getBoundNode()->toWorldSpace({}));
    tip->setPosition(box.x - tip->getContentSize().width / 2, box.y + kLift);
}

void UiDuplicateMainPanel::hideBoxTips()
{
    if (getRootNode())
        boxTip->hide();
}

/// A guide that would point at a box which can't be opened goes on with its next step.
bool UiDuplicateMainPanel::canTriggerNewGuide()
{
    // Only a step that starts on opening this very panel and shows a usable button is looked at;
    // any other may go ahead.
    NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
    const auto* step = findConfig<GuideConfig>(guide.getCurrentFrameID(), guide.getCurrentGroupID());
    const auto* panel = findConfig<GuideUiMappingConfig>(getKindID());
    if (!step || !panel || step->triggerStyle != kGuideOnOpen || step->condition != panel->uiName
        || step->showStyle != kShowUsableButton)
        return true;
    const engine::Node* focus = guide.getFocusNode(guide.getCurrentGroupID(), guide.getCurrentFrameID());
    // The guide knows just a node, so the box is found by its touch layer. A focus that is no box
    // may go ahead as well.
    const auto box = std::ranges::find(boxes, focus, &UiDuplicateRewardItem::getLayoutTouch);
    if (box == boxes.end() || (*box)->getState(campaign().currentChapter) == kBoxReady)
        return true;
    // Skip first, then read the numbers again: they now name the next step, which is shown from
    // here. False therefore keeps the old step from being triggered.
    guide.skipFrame();
    guide.showNewGuide(guide.getCurrentGroupID(), guide.getCurrentFrameID());
    return false;
}
