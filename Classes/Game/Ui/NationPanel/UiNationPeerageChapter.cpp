/*
 * Shows the chapter of one rank beside a list of all chapters, each drawn as finished, current or
 * ahead by comparing its level with the player's rank. refreshPanelByPeerage does the drawing and
 * must be called once the panel is open, since without a root node it does nothing. It also starts
 * the panel's music, which onClose replaces with that of the place. A tap runs fadeAway and then
 * leave, which closes the panel and may start the guide for a new player.
 */
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/GuideTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "engine/action/Action.h"

static const RegisterUi<UiNationPeerageChapter> kRegistration(kUiNationPeerageChapter);

/// One chapter of the list.
class UiNationPeerageChapterListItem : public UiComponent {
public:
    void onInit() override
    {
        bind(txtLevel, "txt_level");
        bind(txtRank, "txt_level_name");
        bind(txtTitle, "txt_chapter_name");
        bind(txtOpens, "txt_function_open");
        bindAll(backgrounds,
            { "img_bg_finished", "img_bg_finishing", "img_bg_unfinish", "img_bg_start_finished",
                "img_bg_start_finishing" });
        bindParts(awards, "award_%d");
        autoToRootSize();
    }

    void updateItemIndex(int level)
    {
        static constexpr float kLowerAtStart = 30; // no way leads to the first chapter
        if (const auto* chapter = findConfig<GuideChapterConfig>(level)) {
            setText(txtLevel, chapter->id);
            setText(txtRank, chapter->name);
            setText(txtTitle, chapter->chapterTitle);
            setText(txtOpens, chapter->openSystem);
        }
        // A level without an award row passes empty triples to all four cells, so none is left
        // unset.
        const auto* row = findConfig<PeerageUpAwardConfig>(level);
        for (size_t i = 0; i < awards.size(); ++i)
            showAward(awards[i],
                row ? AwardTriple { row->awardType[i], row->awardParam[i], row->awardCount[i] } : AwardTriple {});
        showState(level);
        // Only the first chapter is made lower: a root 200 high gives an item of 170. The list
        // takes its spacing from this size, so it must be set before the item is laid out.
        if (level == 0) {
            const engine::Size whole = getRootNode()->getContentSize();
            setContentSize({ whole.width, whole.height - kLowerAtStart });
        }
    }

private:
    // Sorts the chapter by its level against the player's rank: at rank 3, chapter 2 is finished,
    // 3 is current and 4 lies ahead. The state picks the background and the text colours.
    void showState(int level)
    {
        enum State { kFinished, kCurrent, kAhead, kStates };
        static constexpr engine::Color kDim { 156, 164, 183, 178 };
        static constexpr engine::Color kTextColors[] = { { 202, 194, 167, 255 }, { 235, 171, 53, 255 }, kDim };
        const int own = nation::own().peerage;
        const State state = level < own ? kFinished : level == own ? kCurrent : kAhead;
        // The first chapter's backgrounds follow the three common ones: as the current chapter it
        // takes 3 + 1 = 4, once finished 3. It needs no picture for a chapter ahead, as ranks
        // start from 0.
        const int shown = level == 0 ? kStates + static_cast<int>(state) : state;
        for (int i = 0; i < std::ssize(backgrounds); ++i)
            backgrounds[i]->setVisible(i == shown);
        // The title has two colours only, white for finished and current alike; the rank and the
        // opened functions have one for each state.
        txtTitle->setTextColor(state == kAhead ? kDim : kPureWhite);
        txtRank->setTextColor(kTextColors[state]);
        txtOpens->setTextColor(kTextColors[state]);
    }

    engine::Text* txtLevel = nullptr;
    engine::Text* txtRank = nullptr;
    engine::Text* txtTitle = nullptr;
    engine::Text* txtOpens = nullptr;
    std::array<engine::Node*, 5> backgrounds {}; // by state, then those of the first chapter
    std::array<UiAwardItem*, 4> awards {};
};

void UiNationPeerageChapter::bindMembers()
{
    bind(txtTask, "txt_task");
    bind(fntNumber, "fnt_chaper_num");
    bind(fntTitle, "fnt_chaper_name");
    bind(chapters, "list_view");
    HelperUtils::enableListViewScrollBar(chapters);
    bindTouchArea("bg_touch", [this] { fadeAway(); }, kClickSound);
}

void UiNationPeerageChapter::refreshPanelByPeerage(int level)
{
    static constexpr int kMusic = 1048;
    if (!getRootNode())
        return;
    SoundManager::getInstance()->playBGM(kMusic, true);
    playUiAnimation("animation0", false);
    // The own rank must replace a negative level before the lookup and the jump below, which both
    // use it.
    if (level < 0)
        level = nation::own().peerage;
    if (const auto* chapter = findConfig<GuideChapterConfig>(level)) {
        setText(fntNumber, chapter->chapterName);
        setText(fntTitle, chapter->chapterTitle);
        setText(txtTask, chapter->taskDesc);
        txtTask->setLineSpacing(5);
    }
    fillChapters();
    // The jump goes to the chapter before the shown one, so that at level 5 chapter 4 stands at
    // the top and 5 follows it. It comes after fillChapters, as it needs the rows and their
    // layout.
    chapters->jumpToItem(level - 1, { 0, 1 }, { 0, 1 });
}

void UiNationPeerageChapter::fillChapters()
{
    static constexpr const char* kSides[]
        = { "ui/nation/nationPeerageChapterListItemRight.csb", "ui/nation/nationPeerageChapterListItemLeft.csb" };
    // The old rows go first; otherwise a second refresh would append the whole list again.
    chapters->removeAllItems();
    for (int level = 0, count = allConfigs<GuideChapterConfig>().size(); level < count; ++level) {
        // Even levels take the right-hand layout and odd ones the left-hand, so the chapters
        // alternate down the list.
        auto* row = UiComponent::make<UiNationPeerageChapterListItem>(kSides[level % 2]);
        row->updateItemIndex(level);
        chapters->appendItem(row);
    }
    // The layout is done at once and not with the next frame, because the caller jumps to a row
    // right afterwards.
    chapters->doLayout();
}

void UiNationPeerageChapter::fadeAway()
{
    static constexpr float kSeconds = 0.3f;
    getRootNode()->runAction(engine::fadeOut(kSeconds));
    // The delay equals the length of the fade, so the panel closes just as it has become
    // invisible.
    performDelay(kSeconds, [this] { leave(); });
}

/// A new player, who has finished no group of the guide, goes on to its first.
void UiNationPeerageChapter::leave()
{
    close();
    // Both conditions must hold for the guide to start: no finished group and the manor as the
    // current stage. Otherwise the panel just closes.
    if (player().roleGuide.finishedGroup != 0 || GameManager::getInstance()->getcurrStage() != kManorStage)
        return;
    // The main panel is opened before the guide is set to its first step, so the guide shows over
    // it.
    openPanel(kUiMainPanel);
    NewGuideManager::sharedNewGuideManager()->setNewGuideAndShow(1, 1);
}

void UiNationPeerageChapter::onClose()
{
    GameManager::getInstance()->playPlaceBGM();
    // The item tips are a panel of their own and would otherwise outlast this one.
    closePanel(kUiItemTipsPanel);
}
