/*
 * Lets the player pick an expedition chapter and one of its stages, then opens the preview of the
 * enemies. Choosing a chapter stores it in campaign().specialChapter, repaints the attempts and
 * deals the stages out anew. A click on a stage stores the chapter and stage numbers, sends the
 * request and waits; the panel for the preview opens only when the answer arrives. Chapters and
 * stages count from 0 on this screen but from 1 in the tables and the request.
 */
#include "Game/Ui/ExpeditionPanel/UiExpeditionPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/ExpeditionPanel/UiExpeditionItem.h"
#include "Game/Ui/ExpeditionPanel/UiExpeditionPreviewPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiExpeditionPanel> kRegistration(kUiExpeditionPanel);

static constexpr int kDailyAttempts = 2;
static constexpr int kNoAttemptsText = 538;

void UiExpeditionPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .hideWhenCovered = false }); }

void UiExpeditionPanel::bindMembers()
{
    // Taken from the campaign's data, where onClickedChapter puts it, so the panel opens on the
    // chapter chosen last.
    currentChapter = campaign().specialChapter;
    bindClose();
    bindParts(stages, "stage_%d");
    for (int index = 0; UiExpeditionStageItem * stage : stages) {
        stage->setIndex(index++);
        stage->setClickedEvent([this](UiExpeditionStageItem* clicked) { onClickedStage(clicked->getIndex()); });
    }
    bindChapters();
    onClickedChapter();
}

/// The strip begins one chapter before the current one.
void UiExpeditionPanel::bindChapters()
{
    const float width = getWidget("default_item")->getContentSize().width;
    const auto fill = [this](UiExpeditionItem* row, int index) {
        row->setChapterIndex(index);
        row->setSelected(index == currentChapter);
        row->setClickedEvent([this](UiExpeditionItem* clicked) { choose(clicked->getItemIndex()); });
    };
    bindList(chapters, "listview_title", fill, { .gradual = true });
    chapters->setCount(allConfigs<SpecialChapterConfig>().size());
    // With current chapter 3 and cells 200 wide the strip moves by -400: two cells are scrolled
    // away, and chapter 2 comes first.
    chapters->scrollToPosition({ -width * static_cast<float>(currentChapter - 1), 0 });
}

void UiExpeditionPanel::onShow() { observeAnswer(kSpecialEnemiesArrived, &onEnemiesArrived); }

void UiExpeditionPanel::choose(int chapter)
{
    // Stores the new chapter and compares it with the old one in a single step; a click on the
    // current chapter changes nothing.
    if (std::exchange(currentChapter, chapter) == chapter)
        return;
    chapters->refreshRows();
    onClickedChapter();
}

int UiExpeditionPanel::getAttemptsUsed() const
{
    // Each chapter has its own counter, and these lie next to each other by chapter index.
    return player().getCounter(kCounterExpeditionAttempts + currentChapter);
}

void UiExpeditionPanel::onClickedChapter()
{
    campaign().specialChapter = currentChapter;
    refresh();
    refreshStages();
}

void UiExpeditionPanel::refresh()
{
    // One attempt used shows "1/2": those left, then those of the day.
    setText(getWidget<engine::Text>("txt_today_times"),
        formatted("%d/%d", kDailyAttempts - getAttemptsUsed(), kDailyAttempts));
}

void UiExpeditionPanel::refreshStages()
{
    static constexpr float kFirstDelay = 0.01f, kInterval = 0.2f;
    // This also stops appearances still pending from the chapter before, which would otherwise mix
    // with the new ones.
    for (UiExpeditionStageItem* stage : stages)
        stage->disappear();
    // A progress of 2 opens the stages 0, 1 and 2 and leaves the later ones gray.
    const int lastOpen = player().getCounter(kCounterExpeditionProgress + currentChapter);
    int index = 0;
    for (const SpecialStageConfig* config : expeditionStagesOf(currentChapter + 1)) {
        if (index == std::ssize(stages))
            break;
        UiExpeditionStageItem* stage = stages[index];
        stage->setTitle(config->stageName);
        stage->setGray(index > lastOpen);
        // A stage whose hero is not in the table stays hidden but keeps its place, so the index
        // still matches the stage number that a click sends. The others follow at 0.01, 0.21, 0.41
        // seconds and so on.
        if (findConfig<HeroConfig>(config->heroType))
            stage->appearAfter(kFirstDelay + kInterval * static_cast<float>(index));
        ++index;
    }
}

void UiExpeditionPanel::onClickedStage(int index) const
{
    // Checked before anything is stored or sent, so a chapter without attempts left only gives the
    // warning.
    if (getAttemptsUsed() >= kDailyAttempts)
        return showMessageWarn(kNoAttemptsText);
    campaign().specialChapterId = currentChapter + 1;
    campaign().specialStageId = index + 1;
    campaign().requestOpenSpecialDuplicate();
    beginWait();
}

void UiExpeditionPanel::onEnemiesArrived(const S2CSpecialEnemyHeros& enemies)
{
    openPanel(&UiExpeditionPreviewPanel::setAwardData, enemies);
}
