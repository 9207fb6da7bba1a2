/*
 * Shows the owner of a slot's troop: bindData() takes portrait and name from its caller, but the
 * side from the shared slotInfo, which must therefore describe the same slot before the call.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarPlayerListItem.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"

static constexpr int kNoOwner = -1;

void UiCountryWarPlayerListItem::onInit()
{
    bind(btnHero, "btn_hero");
    bind(imgHead, "img_head");
    bind(txtName, "txt_name");
    bind(txtEnemyName, "txt_name_enemy");
    std::array<engine::Node*, 10> stars {};
    bindAll(stars, "star_power_%d");
    setAllVisible(stars, false);
    getWidget("spr_level_bg")->setVisible(false); // with "txt_level"
}

void UiCountryWarPlayerListItem::bindData(int, int, int portraitId, const TextValue& name)
{
    const bool hasOwner = portraitId != kNoOwner;
    // Both texts receive the name, but at most one shows: the first for the player's own camp, the
    // other for a foreign one, neither when the portrait is -1.
    const bool isOwn = CountryManager::getInstance()->isMyCountryCamp(countryWar().slotInfo.holderCamp);
    setText(txtName, name);
    setText(txtEnemyName, name);
    txtName->setVisible(hasOwner && isOwn);
    txtEnemyName->setVisible(hasOwner && !isOwn);
    imgHead->setVisible(hasOwner);
    if (hasOwner)
        showPortrait(imgHead, portraitId);
    btnHero->ignoreContentAdaptWithSize(true);
    btnHero->setVisible(true);
}
