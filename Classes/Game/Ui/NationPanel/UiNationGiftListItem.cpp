/*
 * Shows one guild gift as a list row and sends the requests to receive or remove it. The row keeps
 * an index, not the gift, and looks it up through findGift for each use, so when the gift is gone,
 * refreshes, taps and requests do nothing. bindData fills the row, and the second tick then runs
 * showState, which switches the frame and counts down.
 */
#include "Game/Ui/NationPanel/UiNationGiftListItem.h"

#include "Game/Data/GuildTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Tips/UiItemTipsPanel.h"
#include "Game/Ui/NationPanel/NationWords.h"

static constexpr engine::Color kLevelColors[] = { { 224, 229, 244 }, { 71, 208, 71 }, { 72, 123, 228 },
    { 178, 88, 241 }, { 245, 199, 91 }, { 231, 130, 63 } }; // from level 1

void UiNationGiftListItem::onInit()
{
    bind(txtName, "txt_gift_name");
    bind(txtUnit, "txt_gift_uinit");
    bind(txtSender, "txt_from_name");
    bind(txtAward, "txt_gift_award");
    bind(txtKeys, "txt_gift_key");
    bind(txtTimeLeft, "txt_left_time");
    bindTouchArea(imgIcon, "img_gift_icon", [this] { explain(); });
    bindPart(award, "awarditem");
    award->hide();
    // Kept from the layout before showType first recolours the name, as the colour for levels
    // outside the table.
    plainColor = txtName->getTextColor();
    // The gift is looked up at the click, not here, so a row that was bound to another index acts
    // on the one it holds now.
    const auto bindRequest = [this](const char* button, void (GuildProcessor::*request)(int)) {
        bindClick(button, [this, request] {
            if (const GuildGiftEntry* gift = findGift()) {
                beginWait();
                std::invoke(request, guild(), gift->giftId);
            }
        });
    };
    bindRequest("btn_receive", &GuildProcessor::requestReceiveGuildGift);
    bindRequest("btn_clear", &GuildProcessor::requestRemoveGuildGift);
    autoToRootSize();
    setTouchEnabled(false);
    observe(kSecondTick, &UiNationGiftListItem::showState);
}

const GuildGiftEntry* UiNationGiftListItem::findGift() const { return guild().gifts.getByIndex(giftIndex); }

void UiNationGiftListItem::bindData(int index)
{
    giftIndex = index;
    refreshUi();
}

void UiNationGiftListItem::refreshUi()
{
    const GuildGiftEntry* gift = findGift();
    if (!gift)
        return;
    const auto* type = findConfig<GuildGiftTypeConfig>(gift->giftType);
    // Without a config row for the type the texts and icon are hidden and the award is emptied,
    // but the state below is still shown.
    setAllVisible({ txtName, txtUnit, txtSender, txtAward, txtKeys, imgIcon }, type);
    showAward(award, type ? gift->award : AwardTriple {});
    if (type)
        showType(*type, *gift);
    showState();
}

void UiNationGiftListItem::showType(const GuildGiftTypeConfig& type, const GuildGiftEntry& gift)
{
    static constexpr int kUncounted = 2; // a genre
    setText(txtName, type.name);
    // Level 1 takes the first colour and level 6 the last; level 0 or 7 falls back to plainColor.
    txtName->setTextColor(
        type.level >= 1 && type.level <= std::ssize(kLevelColors) ? kLevelColors[type.level - 1] : plainColor);
    showFrame(imgIcon, type.icon);
    setText(txtUnit, type.genre == kUncounted ? type.unit : formatted("%d%s", gift.value, type.unit));
    setText(txtSender, gift.name);
    // The order matters: the sender is placed after the unit, so the unit must have its place
    // first.
    nation::placeAfter(txtUnit, txtName, 3);
    nation::placeAfter(txtSender, txtUnit, 18);
    setText(txtKeys, gift.keyCount);
    setText(txtAward, gift.award.type > 0 ? nameOfRow<PropMainConfig>(gift.award.awardId) : "");
}

void UiNationGiftListItem::showState()
{
    const GuildGiftEntry* gift = findGift();
    if (!gift)
        return;
    // Received wins over expired, so a collected gift keeps its state when its time runs out.
    const State state = gift->isReceived != 0 ? kReceived : gift->expiryTime <= serverNow() ? kExpired : kOpen;
    setListItemState(state);
    if (state == kOpen)
        setText(txtTimeLeft, TimeUtils::formatTime(gift->expiryTime - serverNow()));
}

void UiNationGiftListItem::setListItemState(int state)
{
    static constexpr int kFramesApart = 5;
    // Frames lie 5 apart: kReceived, 2, goes to frame 10. Numbers outside the enum leave the frame
    // alone.
    if (state >= kOpen && state <= kReceived)
        gotoFrameAndPause(state * kFramesApart);
}

void UiNationGiftListItem::explain() const
{
    static constexpr int kGiftKind = 100;
    const GuildGiftEntry* gift = findGift();
    const auto* type = gift ? findConfig<GuildGiftTypeConfig>(gift->giftType) : nullptr;
    if (auto* tips = type ? openPanel<UiItemTipsPanel>() : nullptr) {
        tips->setExtAward(kGiftKind, type->id);
        tips->setTitle(type->name);
        // The description is a format string that takes the gift's value.
        tips->setDesc(formatted(type->desc, gift->value));
        tips->setTipsPosition(imgIcon);
    }
}
