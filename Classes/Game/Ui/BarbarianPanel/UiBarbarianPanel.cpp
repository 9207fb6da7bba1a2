/*
 * Runs two panels about barbarians: one for a camp, one that asks before a bait is spent. Both are
 * opened first and then told their camp through a setter, and their buttons pass through
 * onClickedBtn with a number from the panel's enum. The lure is checked here for level and bait
 * before the request goes to the country war processor, and its success closes the question and
 * the camp behind it.
 */
#include "Game/Ui/BarbarianPanel/UiBarbarianPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/Features.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BarbarianPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBarbarianPanel> kRegistration(kUiBarbarianPanel);
static const RegisterUi<UiBarbarianYDConfirmPanel> kLureRegistration(kUiBarbarianYDConfirmPanel);

static constexpr Message<> kBarbarianInfoArrived { 481 }; // nobody posts it
static constexpr int kLureFormat = 212, kLevelFormat = 213, kLuredText = 749, kNoBaitText = 750;
static constexpr engine::Color kEnoughColor = kPaleGrey;

static int baitsHeld() { return propBag().getItemCount(kBait); }

void UiBarbarianPanel::bindMembers()
{
    barbarianId = -1;
    // The buttons are bound without a sound because onClickedBtn plays the click itself; otherwise
    // it would be heard twice.
    bindClick("btn_fighting", [this] { onClickedBtn(kFight); }, kNoSound);
    bindClick("btn_yd", [this] { onClickedBtn(kLure); }, kNoSound);
    bindClick("btn_close", [this] { onClickedBtn(kClose); }, kNoSound);
    bindClick("bg", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindAll(stars, "star_power_%d");
    bindAll(stateMarks, "img_state_%d");
    bindParts(heroes, "node_hero_%d");
    // The layout's marks and heroes would otherwise show as they were drawn in it.
    setAllVisible(stars, false);
    setAllVisible(stateMarks, false);
    setAllVisible(heroes, false);
}

void UiBarbarianPanel::onShow() { observeAnswer(kBarbarianInfoArrived); }

void UiBarbarianPanel::setBarbarianId(int id)
{
    barbarianId = id;
    countryWar().requestBarbarianInfo(barbarianId);
    beginWait();
}

void UiBarbarianPanel::onClickedBtn(int button)
{
    playSound(kClickSound);
    if (button == kFight || button == kLure)
        requireFeature(kBarbarianFeature);
    else if (button == kClose)
        closeWithAniamtionIfPosssible();
}

// --- The lure ---

void UiBarbarianYDConfirmPanel::bindMembers()
{
    // No camp is chosen until setBarbarianCamp has been called.
    camp = -1;
    bind(txtQuestion, "txt_msg");
    bind(txtCost, "txt_yd_cost");
    bindClick("btn_ok", [this] { onClickedBtn(kConfirm); }, kNoSound);
    bindClick("btn_cancel", [this] { onClickedBtn(kCancel); }, kNoSound);
    bindClick("btn_close", [this] { onClickedBtn(kClose); }, kNoSound);
}

void UiBarbarianYDConfirmPanel::onShow() { observe(kBarbarianLured, &UiBarbarianYDConfirmPanel::onLured); }

void UiBarbarianYDConfirmPanel::setBarbarianCamp(int number)
{
    // Without a loaded layout the texts are not bound, and camp keeps its old value.
    if (!getRootNode())
        return;
    camp = number;
    setText(txtQuestion, formatText(kLureFormat, campName(camp)));
    // The cost is one bait, set against those held: with 3 in the bag it reads "1/3", with none
    // "1/0" in red.
    setText(txtCost, formatted("1/%d", baitsHeld()));
    txtCost->setTextColor(baitsHeld() > 0 ? kEnoughColor : kSoftRed);
}

void UiBarbarianYDConfirmPanel::onClickedBtn(int button)
{
    playSound(kClickSound);
    if (button == kConfirm)
        lure();
    else if (button == kCancel || button == kClose)
        closeWithAniamtionIfPosssible();
}

// The level is tested before the bait, so a player who lacks both is told of the level. A level
// equal to the limit passes. The bag is counted again here, since it may have changed after the
// text was drawn.
void UiBarbarianYDConfirmPanel::lure() const
{
    const int leastLevel = GameOptions::GetInst()->barbarianLevelLimit;
    if (player().attributes.level < leastLevel)
        return showMessageWarnFormat(kLevelFormat, leastLevel);
    if (baitsHeld() < 1)
        return showMessageWarn(kNoBaitText);
    countryWar().requestBarbarianLure(camp);
    beginWait();
}

void UiBarbarianYDConfirmPanel::onLured()
{
    showMessageWarn(kLuredText);
    closeWithAniamtionIfPosssible();
    popPanel(); // the camp's own
}
