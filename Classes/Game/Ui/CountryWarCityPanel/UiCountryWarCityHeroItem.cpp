/*
 * Draws who holds a place, whatever kind of place it is. Each bind method turns its own source
 * into a Holder, and refreshWithData alone decides from that which widgets are seen, so a new kind
 * of place needs just another bind method. The city and slot ids are kept apart from the drawing:
 * the timer uses them to look up the dot for the player's troops.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityHeroItem.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"

// Used for bandits and marches, where no portrait of a player is passed on.
static constexpr int kStrangerPortrait = 100;

void UiCountryWarCityHeroItem::onInit()
{
    bind(sprLevel, "spr_level_bg");
    bind(txtName, "txt_name");
    bind(txtEnemyName, "txt_name_enemy");
    bind(txtHint, "txt_no_garrison_player_hint");
    bindClick(btnNone, "btn_none", [this] { onClickedBtn(); }, kNoSound);
    bindClick(btnHero, "btn_hero", [this] { onClickedBtn(); }, kNoSound);
    bindClick(layoutNone, "layout_none", [this] { onClickedBtn(); }, kNoSound);
    // Listed backwards, so index 0 is img_state_3 and index 2 is img_state_1. Holder::stateImage
    // counts in this order.
    bindAll(imgStates, { "img_state_3", "img_state_2", "img_state_1" });
    bindAll(imgStars, "star_power_%d");
    bind(imgHead, "img_head");
    bind(imgCamp, "img_camp");
    bind(nodeHead, "node_head_clip");
    bind(imgRelation, "img_hero_relation_bg");
    bind(imgTips, "img_defend_tips");
    bindPart(fightEffect, "fight_effect", "ui/countryWar/countryWarFightEffect.csb");
    btnNone->ignoreContentAdaptWithSize(true);
    imgCamp->ignoreContentAdaptWithSize(true);
    imgTips->setVisible(false);
    // Must follow the binds, since it touches nearly every widget bound above, the fight effect
    // included.
    clear();
    observe(kSecondTick, &UiCountryWarCityHeroItem::onRefreshTimer);
}

void UiCountryWarCityHeroItem::onClickedBtn()
{
    // The callback is copied before the call, so it stays alive even if it sets another one on
    // this badge. A badge without a callback ignores the tap.
    if (const ClickCallback callback = onClick)
        callback(this);
}

void UiCountryWarCityHeroItem::clear()
{
    // -1 stands for no slot, as valid ids start at 1.
    cityId = slotId = -1;
    showFightEffect(kNoFight);
    setAllVisible(
        { sprLevel, btnHero, layoutNone, nodeHead, txtName, txtEnemyName, imgCamp, imgHead, imgRelation }, false);
    setAllVisible(imgStates, false);
    setAllVisible(imgStars, false);
    btnNone->setVisible(true);
}

// Both name texts get the same name, and the holder's side decides which one is seen. An empty
// place shows layoutNone when compact, otherwise btnNone with the hint.
void UiCountryWarCityHeroItem::refreshWithData(const Holder& holder, bool isCompact)
{
    const bool isOwn = war::world().isMyCountryCamp(holder.camp);
    showFightEffect(holder.fightEffect);
    setAllVisible({ sprLevel, imgTips }, false);
    setAllVisible({ btnHero, nodeHead, imgHead }, holder.isThere);
    if (holder.isThere)
        showPortrait(imgHead, holder.portraitId);
    setText(txtName, holder.name);
    setText(txtEnemyName, holder.name);
    txtName->setVisible(holder.isThere && isOwn);
    txtEnemyName->setVisible(holder.isThere && !isOwn);
    war::showCampFlag(imgCamp, holder.camp);
    showOneOf(imgStates, holder.stateImage);
    showMarks(imgStars, holder.starCount);

    layoutNone->setVisible(isCompact && !holder.isThere);
    btnNone->setVisible(!isCompact);
    txtHint->setVisible(!isCompact && !holder.isThere);
    const char* ground = isOwn ? "countryWar/CountryWar_Bg_Hero_Ally.png" : "countryWar/CountryWar_Bg_Hero_Enemy.png";
    showFrame(imgRelation, isCompact ? ground : "");
}

void UiCountryWarCityHeroItem::showFightEffect(int type)
{
    // A fight being prepared shows the effect frozen on its first frame, and only a real fight
    // plays it.
    fightEffect->setVisible(type == kFighting || type == kPreparing);
    if (type != kFighting)
        fightEffect->gotoFrameAndPause(0);
    else if (!fightEffect->isPlayingAnimation())
        fightEffect->playUiAnimation("animation0", true);
}

UiCountryWarCityHeroItem::FightEffect UiCountryWarCityHeroItem::effectOfSlot(int slotState)
{
    return slotState == kSlotFighting ? kFighting : slotState == kSlotPreparing ? kPreparing : kNoFight;
}

void UiCountryWarCityHeroItem::bindWithCitySlotData(int city, int slot, bool isCompact)
{
    // The ids are stored before the checks, so getSlotID and the timer follow the new slot even
    // when its city is not known yet. In that case the old drawing stays.
    cityId = city;
    slotId = slot;
    const S2CCountryCityInfo* info = countryWar().getCountryCityInfoByCityId(cityId);
    if (!info || slotId < 1 || slotId > kCitySlots)
        return;
    // Slot ids count from 1 and the array from 0, so slot 3 reads slots[2].
    const CountrySlot& entry = info->slots[slotId - 1];
    refreshWithData({ entry.holderCamp, entry.slotState != kSlotEmpty, effectOfSlot(entry.slotState), entry.starCount,
                        entry.badge, TextValue(entry.holderName).toString(), entry.holderPortrait },
        isCompact);
}

void UiCountryWarCityHeroItem::bindWithResourceInfoData(const ResourceInfo& point)
{
    // The point counts as held only if its camp is a country and it has a gatherer; one without
    // the other is drawn as empty.
    refreshWithData({ point.camp, war::isCountry(point.camp) && point.gathererId > 0,
                        point.state == kGatherFighting ? kFighting : kNoFight, point.starCount, point.badge,
                        TextValue(point.gathererName).toString(), point.gathererPortrait },
        false);
}

void UiCountryWarCityHeroItem::bindWithBanditInfoData(const BanditInfo& bandits)
{
    const auto* type = findConfig<BanditTypeConfig>(bandits.banditType);
    // Bandits are there by definition. If their type has no config, the name is left empty.
    refreshWithData({ war::kBanditCamp, true, bandits.isFighting == 1 ? kFighting : kNoFight, bandits.starCount,
                        bandits.badge, type ? type->name : "", kStrangerPortrait },
        false);
}

void UiCountryWarCityHeroItem::bindWithMoveInfoData(const MovementGroup& march)
{
    // Fields not named here keep the defaults of Holder: no fight, no stars and state image 0.
    refreshWithData({ .camp = march.camp,
                        .isThere = war::isCountry(march.camp) && march.ownerId > 0,
                        .name = TextValue(march.ownerName).toString(),
                        .portraitId = kStrangerPortrait },
        false);
}

void UiCountryWarCityHeroItem::onRefreshTimer()
{
    if (!slotTipsEnabled)
        return;
    const RedDotManager& dots = *RedDotManager::getInstance();
    const int quarter = dots.getCitySlotQuarterStatus(cityId, slotId);
    // Guards in the slot are enough for a dot. With quarter 0 they give the first entry of
    // g_DotTipsStatus, while quarter 2 gives the third, with or without guards.
    const bool isDue = quarter != 0 || dots.hasGuardHerosInSlot(cityId, slotId);
    showFrame(imgTips, isDue ? g_DotTipsStatus[quarter] : "");
}
