/*
 * Runs the opening of item bags in two panels that share the same content cells. The select panel
 * takes the uid of a held item, shows its contents, lets the player set a count and, for choice
 * bags, a content, then sends the request and closes on the answer. The random panel gets a
 * finished server result and only plays it: after the opening animation a light runs across the
 * cells and ends on the drawn place. The draw is thus fixed before the lottery starts, and the
 * award tips wait for the take button.
 */
#include "Game/Ui/PropOperatePanel/BagOpening.h"

#include "Game/Data/PropTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/PropUse.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Ease.h"

static const RegisterUi<UiMagicItemSelectBagPanel> kSelectRegistration(kUiMagicItemSelectBagPanel);
static const RegisterUi<UiMagicItemRandomBagPanel> kRandomRegistration(kUiMagicItemRandomBagPanel);

static constexpr const char* kOpeningAnimation = "animation0";
static constexpr const char* kLotteryKey = "randomAnimation";
static constexpr float kLotterySeconds = 5;
static constexpr int kFewestRounds = 5, kMostRounds = 10;
static constexpr int kPlaces = std::tuple_size_v<BagContentCells>;

/// Each content goes into the next cell; the others hide.
static void showContents(const BagContentCells& cells, const PropBagConfig* bag)
{
    setAllVisible(cells, false);
    if (!bag)
        return;
    for (size_t place = 0; const AwardTriple& content : awardsOf(bag->resType, bag->resParam, bag->resCount)) {
        UiMagicAwardItem* cell = cells[place++];
        cell->show();
        cell->setAward(content.type, content.awardId);
        cell->setNumber(content.count);
    }
}

// --- A content

void UiMagicAwardItem::onInit()
{
    bindPart(award, "awarditem");
    bind(txtName, "txt_name");
    bindOptional(imgChosen, "sel");
    bindTouchArea("layout_touch_award", [this] {
        callCopy(onClick);
        if (enableTouchClick)
            explainChoice(content, getWidget("layout_touch_award"));
    });
}

void UiMagicAwardItem::setAward(int type, int id)
{
    // The count is fixed at 1 here; the amount is shown separately through setNumber.
    content = { type, id, 1 };
    // The click mode is handed on at this point, so setEnableTouchClick must come before setAward
    // to have an effect on the award.
    award->setEnableTouchClick(enableTouchClick);
    award->setEnableTips(!enableTouchClick); // a choice explains itself
    award->setAward(type, id, 1);
    setText(txtName, award->getAwardName());
}

void UiMagicAwardItem::setNumber(int count)
{
    award->setNumber(count);
    // A single piece shows no number.
    award->setNumberVisible(count > 1);
}

void UiMagicAwardItem::clear() { award->clear(); }

void UiMagicAwardItem::setChosen(bool on)
{
    if (imgChosen)
        imgChosen->setVisible(on);
}

// --- Opening bags

void UiMagicItemSelectBagPanel::bindMembers()
{
    bindClick("btn_ok", [this] { onClickedBtn(kConfirm); });
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    bind(txtSelectTitle, "txt_title_select");
    bind(txtRandomTitle, "txt_title_random");
    setAllVisible({ txtSelectTitle, txtRandomTitle }, false);
    bind(txtCount, "txt_prop_use_count");
    bindParts(cells, "award_%d");
    for (int i = 0; i < kPlaces; ++i) {
        cells[i]->setClickedEvent([this, i] { setSelected(i); });
        cells[i]->setChosen(false);
        cells[i]->hide();
    }
    bindStepper(
        useCount, "slider_prop_use_count", "btn_decrease", "btn_increase", [this](int) { onSliderValueChanged(); });
    // Binding clears the item and the choice, so setPropID has to follow it.
    propUid = choice = -1;
    heldCount = 0;
}

void UiMagicItemSelectBagPanel::onShow()
{
    observeAnswer(kPropUsed, &UiMagicItemSelectBagPanel::onItemAward);
    playUiAnimation(kOpeningAnimation, false);
}

const PropMainConfig* UiMagicItemSelectBagPanel::findProp() const
{
    // The entry is looked up on each call, because the bag may no longer hold it; the result is
    // then null.
    const PropEntry* entry = propBag().getPropEntryById(propUid);
    return entry ? findConfig<PropMainConfig>(entry->propType) : nullptr;
}

void UiMagicItemSelectBagPanel::setPropID(int uid)
{
    propUid = uid;
    refreshUi();
}

void UiMagicItemSelectBagPanel::refreshUi()
{
    const PropMainConfig* prop = findProp();
    if (!getRootNode() || !prop)
        return;
    const bool isChoice = prop->genre == kPropSelect;
    // Must precede showContents, whose setAward calls pass the click mode on.
    for (UiMagicAwardItem* cell : cells)
        cell->setEnableTouchClick(isChoice);
    showContents(cells, contentsOf(*prop));
    // With no choice yet, -1 becomes 0 and the first content is preselected; an earlier choice
    // survives the refresh. For random bags setSelected returns at once and the choice stays at
    // -1.
    setSelected(std::max(choice, 0));
    txtSelectTitle->setVisible(isChoice);
    txtRandomTitle->setVisible(prop->genre == kPropRandom);
    // The entry can be read without a test, since findProp has just found it.
    heldCount = propBag().getPropEntryById(propUid)->count;
    useCount->setRange(1, heldCount);
    onSliderValueChanged();
}

void UiMagicItemSelectBagPanel::setSelected(int index)
{
    const PropMainConfig* prop = findProp();
    if (!getRootNode() || !prop || prop->genre != kPropSelect)
        return;
    choice = index;
    for (int i = 0; i < kPlaces; ++i)
        cells[i]->setChosen(i == index);
}

void UiMagicItemSelectBagPanel::moveCount(int change)
{
    if (!getRootNode())
        return;
    useCount->setValue(useCount->getValue() + change);
    onSliderValueChanged();
}

void UiMagicItemSelectBagPanel::onSliderValueChanged()
{
    // Reads "3/7" when three of seven held bags are to be opened.
    setText(txtCount, formatted("%d/%d", useCount->getValue(), heldCount));
}

void UiMagicItemSelectBagPanel::onClickedBtn(int which)
{
    if (which == kConfirm)
        openBags();
    else if (which == kClose)
        close();
}

void UiMagicItemSelectBagPanel::openBags()
{
    // Checked again at the moment of sending, as the item may have left the bag since the last
    // refresh.
    if (!getRootNode() || !findProp() || useCount->getValue() > heldCount)
        return;
    beginWait();
    // A random bag has no choice, so its -1 is sent as 0.
    propBag().requestUseMagicItem(propUid, useCount->getValue(), std::max(choice, 0));
}

void UiMagicItemSelectBagPanel::onItemAward(const S2CCommonAwardResult& answer)
{
    // The panel closes whatever the result, but only result 0 shows awards.
    close();
    if (answer.result == 0)
        showAwardTips(&answer);
}

// --- The lottery

void UiMagicItemRandomBagPanel::bindMembers()
{
    bindClick(btnTake, "btn_ok", [this] { onClickedBtn(kTake); });
    // Taking is possible only after runLottery has ended; the close button is hidden meanwhile.
    btnTake->setEnabled(false);
    bindClick("btn_close", [this] { onClickedBtn(kClose); })->setVisible(false);
    bindParts(cells, "award_%d");
    setAllVisible(cells, false);
    record = {};
}

void UiMagicItemRandomBagPanel::onShow()
{
    playUiAnimationWithCallBack(kOpeningAnimation, [this] { playRandomAnimation(); });
}

// Stops the light's updates, which would otherwise go on touching the cells. onClose comes through
// here too.
void UiMagicItemRandomBagPanel::onHide() { unschedule(kLotteryKey); }

void UiMagicItemRandomBagPanel::setProtocal(const S2CCommonAwardResult* answer)
{
    // Copied because the lottery and the tips use the result long after this call. A null answer
    // keeps the previous record.
    if (answer)
        record = *answer;
    refresh();
}

void UiMagicItemRandomBagPanel::refresh()
{
    const auto* bag = record.value > 0 ? findConfig<PropRandomConfig>(record.value) : nullptr;
    if (!getRootNode() || !bag || !findConfig<PropMainConfig>(record.value))
        return;
    showContents(cells, bag);
    // No cell has index -1, so all of them start out gray.
    setSelected(-1);
}

void UiMagicItemRandomBagPanel::setSelected(int index)
{
    if (!getRootNode())
        return;
    litIndex = index;
    for (int i = 0; i < kPlaces; ++i)
        HelperUtils::setSpriteGray(cells[i]->getBoundNode(), i != index);
}

void UiMagicItemRandomBagPanel::playRandomAnimation()
{
    if (!getRootNode() || record.value <= 0)
        return;
    lotteryTime = 0;
    // Whole rounds plus the drawn place: choice 3 with 6 rounds makes 3 + 5 * 6 = 33 steps. Rounds
    // don't change where the light ends, only how far it runs.
    steps = std::clamp(record.choice, 0, kPlaces - 1) + kPlaces * HelperUtils::Random(kFewestRounds, kMostRounds);
    // Removes a lottery that is still running, so a replay doesn't advance the time twice per
    // frame.
    unschedule(kLotteryKey);
    schedule([this](float seconds) { runLottery(seconds); }, 0, kLotteryKey);
}

void UiMagicItemRandomBagPanel::runLottery(float seconds)
{
    lotteryTime += seconds;
    if (lotteryTime > kLotterySeconds) {
        unschedule(kLotteryKey);
        // Sets the drawn cell outright, so the end doesn't depend on the last frame's rounding.
        setSelected(record.choice);
        btnTake->setEnabled(true);
        return;
    }
    // The easing starts fast and slows down: at half the time, progress is already 0.875.
    const float progress = engine::easeValue(engine::Ease::CubicOut, lotteryTime / kLotterySeconds);
    // The cast cuts off the fraction, and the 1 makes up for it. With 33 steps and progress 0.99,
    // 32.67 becomes 32, plus 1 is 33, and 33 % 5 lights cell 3, the drawn one.
    const int lit = (static_cast<int>(progress * static_cast<float>(steps)) + 1) % kPlaces;
    // Late in the run many frames fall on the same cell, so the cells are recoloured only when the
    // light moves.
    if (lit != litIndex)
        setSelected(lit);
}

void UiMagicItemRandomBagPanel::onClickedBtn(int which)
{
    popPanel();
    if (which == kTake)
        showAwardTips(&record);
}
