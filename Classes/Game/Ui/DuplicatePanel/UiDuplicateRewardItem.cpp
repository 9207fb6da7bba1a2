/*
 * Runs the star boxes of a chapter and the tip that tells what a box holds. A box needs its
 * itemIndex before refreshUi, which draws it from the campaign's entry and the chapter's config. A
 * tap on a ready box stores the index in chosenBox and sends the request; a tap in any other state
 * asks the main panel for the tip. The answer comes as an event that each box hears, and chosenBox
 * tells them which one it is for.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateRewardItem.h"

#include "Game/Data/AwardTables.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateAnimations.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateMainPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kStarsNeededFormat = 114;
static constexpr int kBehindBox = -1, kOverBox = 1;
static constexpr const char* kBoxPictures[]
    = { "FB_Reward_Box_Close.png", "FB_Reward_Box_Finish.png", "FB_Reward_Box_Open.png" }; // by StageBox

void UiDuplicateRewardItem::onInit()
{
    bind(imgBox, "img_bg");
    bind(txtStars, "txt_reward");
    bindClick(layoutTouch, "layout_touch", [this] { onClicked(); });
    bindPart(effect, "node_animations");
    effect->stop();
    observe(kStageBoxOpened, &UiDuplicateRewardItem::receiveAwardSuccess);
}

int UiDuplicateRewardItem::getState(int chapter) const
{
    const ChapterEntry* entry = campaign().findChapter(chapter);
    // A chapter without an entry counts as closed, and so does an unset index, which keeps -1 from
    // being used on the array.
    return entry && itemIndex >= 0 ? entry->boxes[itemIndex] : kBoxClosed;
}

void UiDuplicateRewardItem::refreshUi(int chapter)
{
    if (itemIndex < 0)
        return;
    shownChapter = chapter;
    const int state = getState(chapter);
    showFrame(imgBox, PictureTable(kBoxPictures)[state]);
    // An effect from an earlier state or chapter may still be looping, so it ends before the new
    // state is looked at.
    effect->stop();
    if (state == kBoxReady)
        playEffect("animation_treasure", true, kBehindBox);
    if (const DuplicateConfig* config = findChapterConfig(chapter))
        setText(txtStars, config->starCount[itemIndex]);
}

void UiDuplicateRewardItem::playEffect(const char* name, bool loop, int zOffset)
{
    effect->getBoundNode()->setLocalZOrder(imgBox->getLocalZOrder() + zOffset);
    effect->play(name, loop);
}

void UiDuplicateRewardItem::onClicked()
{
    if (getState(campaign().currentChapter) == kBoxReady) {
        // The index must be stored before the request, since receiveAwardSuccess compares with it
        // when the answer comes.
        campaign().chosenBox = itemIndex;
        campaign().requestDuplicateOpenAward();
        CircularLoadingMng::GetInst()->AddLoading(false, true);
    } else if (auto* panel = findOpenPanel<UiDuplicateMainPanel>()) {
        panel->showBoxTips(itemIndex);
    }
}

void UiDuplicateRewardItem::receiveAwardSuccess()
{
    if (itemIndex < 0 || itemIndex != campaign().chosenBox)
        return;
    // refreshUi stops the effect, so the opening animation has to start after it.
    refreshUi(shownChapter);
    playEffect("animation_treasure_get", false, kOverBox);
    const DuplicateConfig* config = findChapterConfig(shownChapter);
    if (!config)
        return;
    std::vector<RewardEntry> entries;
    for (const AwardTriple& award : awardsOfRow(config->mainBoxAwardID[itemIndex]))
        entries.push_back({ award.type, award.awardId, award.count });
    if (!entries.empty())
        showAwardTips(static_cast<int>(entries.size()), entries.data());
}

// --- The tip

void UiDuplicateBoxAwardTip::onInit()
{
    bindParts(awards, "award_%d");
    bindAll(txtNames, "txt_item_name_%d");
    bind(txtTip, "txt_tip");
    showAwards(awards, txtNames, {});
}

void UiDuplicateBoxAwardTip::setRewardId(int awardId, int stars)
{
    static constexpr int kFramesPerSize = 5;
    std::vector<AwardTriple> held;
    // The tip has four cells, so it takes the first four types of the row; first() requires the
    // row to have at least that many.
    if (const auto* row = findConfig<AwardConfig>(awardId))
        held = awardsOf(std::span(row->type).first(awards.size()), row->param, row->count);
    // Each further award moves the layout on by five frames: one award stops at frame 0 and three
    // at frame 10. With none, the frame stays as it was.
    if (const int count = showAwards(awards, txtNames, held); count > 0)
        gotoFrameAndPause(kFramesPerSize * (count - 1));
    setText(txtTip, formatText(kStarsNeededFormat, stars));
}
