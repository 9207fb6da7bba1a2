/*
 * Fills the details of one selected prop and carries out its two buttons. The view remembers
 * nothing but the stack's uid; refreshInfo and use look the stack up again through findProp, so no
 * pointer into the bag is kept between calls. refreshInfo writes the plain texts and then lets
 * showUse and showCondition decide by genre which button, hint and condition appear.
 */
#include "Game/Ui/PropOperatePanel/UiMagicItemOperateInroduce.h"

#include "Game/Data/HeroNames.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/PropOperatePanel/PropUse.h"
#include "Game/Ui/Screen.h"

// Picked by the prop's genre, so the order has to follow the genre numbers.
static constexpr int kGenreTexts[] = { 631, 632, 633, 634, 660, 707, 993, 994, 995 };
static constexpr int kLevelFormat = 612;
static constexpr int kRechargeFormat = 613;

void UiMagicItemOperateInroduce::onInit()
{
    bind(imgIcon, "img_icon");
    bind(txtName, "txt_name");
    bind(txtCount, "txt_num");
    bind(txtGenre, "txt_style");
    bind(txtCondition, "txt_use_desc");
    bind(txtSpeedupHint, "txt_acc_desc");
    bind(txtPrice, "txt_price");
    bindRichText(txtDesc, "txt_desc", true);
    bindClick(btnUse, "btn_use", [this] { use(); });
    bindClick("btn_sell", [this] { sell(); });
}

// Goes from the uid to the stack, and from the stack's propType to its config row. Null if either
// is missing, for example after the last one was used.
const PropMainConfig* UiMagicItemOperateInroduce::findProp() const
{
    const PropEntry* entry = propBag().getPropEntryById(propUid);
    return entry ? findConfig<PropMainConfig>(entry->propType) : nullptr;
}

void UiMagicItemOperateInroduce::setPropID(int uid)
{
    propUid = uid;
    refreshInfo();
}

void UiMagicItemOperateInroduce::refreshInfo()
{
    const PropMainConfig* prop = findProp();
    // The old texts stay when the stack is gone; the page hides this view for a uid below 1.
    if (!prop)
        return;
    // Needs no null test, because findProp has just found the same entry.
    const int count = propBag().getPropEntryById(propUid)->count;
    showFile(imgIcon, prop->icon);
    setText(txtName, prop->name);
    // Three of a prop with limit 10 show as "3/10"; with a limit below 1 only "3" is shown.
    setText(txtCount, prop->limit >= 1 ? formatted("%d/%d", count, prop->limit) : std::to_string(count));
    setText(txtPrice, prop->sellPrice);
    setText(txtGenre, nameIn(kGenreTexts, prop->genre));
    txtDesc->setText(prop->desc);
    showUse(*prop);
}

void UiMagicItemOperateInroduce::showUse(const PropMainConfig& prop)
{
    const bool isSpeedup = prop.genre == kPropSpeedup;
    // Speed-ups and the props on the list of isUsedElsewhere get no use button, but can still be
    // selected and sold.
    const bool canUse = !isSpeedup && !isUsedElsewhere(prop);
    if (!isSpeedup)
        gotoFrameAndPause(0);
    txtSpeedupHint->setVisible(isSpeedup);
    txtCondition->setVisible(!isSpeedup && prop.genre != kPropGeneral);
    showCondition(prop);
    btnUse->setVisible(canUse);
    setUseButtonEnabled(canUse);
}

/// Only a gift tells its condition; all others show level 1.
void UiMagicItemOperateInroduce::showCondition(const PropMainConfig& prop)
{
    const std::optional<int> progress = prop.genre == kPropGift ? propConditionProgress(prop) : std::nullopt;
    if (progress) {
        const int format = prop.conditionType == kNeedsLevel ? kLevelFormat : kRechargeFormat;
        setText(txtCondition, formatText(format, *progress, prop.condition));
    } else {
        setText(txtCondition, formatText(kLevelFormat, player().attributes.level, 1));
    }
    // Set on every call and not only for a shortage, since the same label serves one prop after
    // another.
    markShortage(txtCondition, progress && !isPropHitUseLevel(&prop));
}

void UiMagicItemOperateInroduce::setUseButtonEnabled(bool enabled) { btnUse->setEnabled(enabled); }

void UiMagicItemOperateInroduce::use()
{
    if (const PropMainConfig* prop = findProp())
        useProp(*prop, propUid);
}

void UiMagicItemOperateInroduce::sell()
{
    // The uid is -1 until a prop is set and whenever the page has none to select, so no sale is
    // requested then.
    if (propUid <= 0)
        return;
    beginWait();
    propBag().requestSaleMagicItem(propUid);
}
