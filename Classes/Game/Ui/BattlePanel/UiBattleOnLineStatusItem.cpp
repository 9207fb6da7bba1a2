/*
 * Shows the two sides of a battle from the watch layout that countryWar() holds, the player's side
 * in one half and the opponent in the other. onInit binds both halves, subscribes and draws once;
 * later each layout or online message draws both again. The defence messages take a shortcut and
 * only brighten the enemy's portrait, until the next drawing sets it from the layout again.
 */
#include "Game/Ui/BattlePanel/UiBattleOnLineStatusItem.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Screen.h"

#include <cmath>

// The owner has come to defend what is attacked.
static constexpr Message<> kConvoyDefended { 464 }, kTransferDefended { 346 };
static constexpr Message<> kGatheringDefended { 364 }, kSlotDefended { 323 };
static constexpr const char* kOnlineEffectLayout = "ui/battlePanel/battleWatchOnlineAnime.csb";

// A reference to the shared record, with no copy kept here, so each drawing reads its present
// state.
static const S2CWatchLayout& watchLayout() { return countryWar().watchLayout; }

void UiBattleOnLineStatusItem::onInit()
{
    bind(own.imgPortrait, "img_self_portrait");
    bind(own.imgOnline, "img_self_online_border");
    bind(own.imgFlag, "flag_self");
    bind(own.txtName, "txt_selfName");
    bindPart(own.onlineEffect, "node_anime_online_self", kOnlineEffectLayout);
    bind(enemy.imgPortrait, "img_enemy_portrait");
    bind(enemy.imgOnline, "img_enemy_online_border");
    bind(enemy.imgFlag, "flag_other");
    bind(enemy.txtName, "txt_otherName");
    bindPart(enemy.onlineEffect, "node_anime_enemy", kOnlineEffectLayout);
    bind(imgArrow, "img_arrow_attack");
    bind(imgDuel, "img_pk");
    // The effects loop from the start; draw only shows or hides them.
    for (const Half* half : { &own, &enemy })
        half->onlineEffect->playUiAnimation("animation0", true);

    observe({ kConvoyDefended, kTransferDefended, kGatheringDefended, kSlotDefended },
        &UiBattleOnLineStatusItem::onRecvMasterProtect);
    observe({ kWatchLayoutArrived, kWatchOnlineChanged }, &UiBattleOnLineStatusItem::onRecvWatchLayout);
    // Draws what is already there, since the first message may come later or may have come before.
    onRecvWatchLayout();
}

void UiBattleOnLineStatusItem::onRecvWatchLayout()
{
    // Anything but 1 counts as side 0, which keeps the index within the pairs. With watchSide 1
    // the own half reads entry 1 and the enemy's reads entry 0.
    const int ownSide = watchLayout().watchSide == 1 ? 1 : 0;
    draw(own, ownSide);
    draw(enemy, 1 - ownSide);
}

void UiBattleOnLineStatusItem::draw(const Half& half, int side)
{
    const S2CWatchLayout& layout = watchLayout();
    const bool isOnline = layout.isOnline[side] > 0;
    showPortrait(half.imgPortrait, layout.portraits[side]);
    HelperUtils::setSpriteGray(half.imgPortrait, !isOnline);
    half.imgOnline->setVisible(isOnline);
    half.onlineEffect->setVisible(isOnline);
    showFrame(half.imgFlag, g_CommonCampFlagsSmall[layout.camps[side]]);
    setText(half.txtName, layout.names[side]);
}

void UiBattleOnLineStatusItem::onRecvMasterProtect() { HelperUtils::setSpriteGray(enemy.imgPortrait, false); }

void UiBattleOnLineStatusItem::flipArrow(bool isFlipped)
{
    // Sets the sign and keeps the size, so repeated calls do not toggle: a scale of -0.8 becomes
    // 0.8 when not flipped, and stays so.
    imgArrow->setScaleX(std::copysign(imgArrow->getScaleX(), isFlipped ? -1.0f : 1.0f));
}

void UiBattleOnLineStatusItem::hideBg() { imgDuel->setVisible(false); }

void UiConvoyProtectItem::onInit()
{
    bind(imgHead, "img_head");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
}
