/*
 * Makes up the score page from three parts: award boxes with a countdown, areas that open today's
 * city lists, and a recommendation part that shows its empty state. A touched box posts its index,
 * and the award part, which listens while shown, turns it into a config row and opens the tips
 * with the row's awards.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarScorePage.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Data/NationScoreTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Tips/UiBoxAwardTipsPanel.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarAwardScoreInfoPanel.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kBoxTitleFormat = 597;

// Closed, and open.
static constexpr const char* g_TaskCountryScoreAwardBox0[]
    = { "countryWarAward/MR_Pic_Box_5.png", "countryWarAward/MR_Pic_Box_5_Open.png" };
static constexpr const char* g_TaskCountryScoreAwardBox1[]
    = { "taskBox/MR_Pic_Box_2.png", "taskBox/MR_Pic_Box_2_Open.png" };

void UiCountryWarAwardBox::onInit()
{
    bindAll(pictures, "img_bg_box_%d");
    // The index is read at the touch, not at binding, so the number that the award part gives the
    // box later still counts.
    bindTouchArea("touch", [this] { post(kScoreBoxTouched, &boxIndex); });
}

void UiCountryWarAwardBox::setBoxState(int kind, int state)
{
    static constexpr int kFramesOfKind = 50;
    // There are pictures for two kinds only; another kind leaves the box as it was.
    if (kind != 0 && kind != 1)
        return;
    const bool isOpen = state == 1;
    // The flag picks from the pair, false the closed picture and true the open one. Any state but
    // 1 counts as closed.
    showFrame(pictures[kind], (kind == 0 ? g_TaskCountryScoreAwardBox0 : g_TaskCountryScoreAwardBox1)[isOpen]);
    if (isOpen)
        playUiAnimation(formatted("animation%d", kind), true);
    else
        gotoFrameAndPause(kind * kFramesOfKind);
}

void UiCountryWarScoreAwardPage::onInit()
{
    bind(txtTime, "txt_countrywar_time");
    bindParts(boxes, "task_award_box_%d");
    // The numbers must follow boxAwardIds, because onBoxTouched() uses them to look up the award
    // row.
    for (int index = 0; index < std::ssize(boxes); ++index)
        boxes[index]->setAwardBoxIndex(index);
}

void UiCountryWarScoreAwardPage::onShow()
{
    UiBindComponent::onShow();
    observe(kScoreBoxTouched, &UiCountryWarScoreAwardPage::onBoxTouched);
    everySecond(&UiCountryWarScoreAwardPage::refreshTimer);
}

void UiCountryWarScoreAwardPage::refreshTimer()
{
    // When no countdown is given, the label keeps its last text.
    if (const std::optional<std::string> left = contestCountdown(AttributeUtils::calculateContendEndTime()))
        setText(txtTime, *left);
}

void UiCountryWarScoreAwardPage::onBoxTouched(const int& index) const
{
    const bool isListed = index >= 0 && index < std::ssize(boxAwardIds);
    const auto* row = isListed ? findConfig<NationScoreAwardConfig>(boxAwardIds[index]) : nullptr;
    // The panel opens only if a row was found, so an unlisted index or a missing row ends without
    // an empty tip.
    auto* tips = row ? openPanel<UiBoxAwardTipsPanel>() : nullptr;
    if (!tips)
        return;
    BoxAwardInfo info {};
    // The info starts zeroed, and every slot of the row is copied. Its awards must have room for
    // as many slots as the row has.
    for (size_t slot = 0; slot < std::size(row->awardType); ++slot)
        info.awards[slot] = { row->awardType[slot], row->awardParam[slot], row->awardCount[slot] };
    tips->setAwardInfo(info);
    tips->setTitle(formatText(kBoxTitleFormat, row->score, row->exploit));
    // The player's own exploit alone decides, and an equal amount is enough: 300 meets a row of
    // 300. The row's score appears just in the title.
    tips->setStatus(player().attributes.exploit >= row->exploit);
}

void UiCountryWarScoreInfoPage::onInit()
{
    // The order must match the tabs of UiCountryWarAwardScoreInfoPanel, as the position is passed
    // on as the tab: the second area opens tab 1, the captures.
    static constexpr const char* kAreas[] = { "layout_occupy_info", "layout_capture_info", "layout_lost_info" };
    for (int tab = 0; tab < std::ssize(kAreas); ++tab)
        bindClick(kAreas[tab], [tab] { openPanel(&UiCountryWarAwardScoreInfoPanel::onClickedTab, tab); }, kNoSound);
}

void UiCountryWarScoreRecommandPage::onShow()
{
    UiBindComponent::onShow();
    getWidget("ndoe_info")->setVisible(false);
    getWidget("node_empty")->setVisible(true);
}

void UiCountryWarScorePage::onInit()
{
    // Showing the parts matters, since the award part starts its observer and countdown in
    // onShow().
    bindPart<UiCountryWarScoreAwardPage>("score_award_page")->show();
    bindPart<UiCountryWarScoreInfoPage>("score_info_page")->show();
    bindPart<UiCountryWarScoreRecommandPage>("score_recommend_page")->show();
}
