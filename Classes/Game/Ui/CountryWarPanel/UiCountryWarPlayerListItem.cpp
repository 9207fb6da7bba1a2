#include "Game/Ui/CountryWarPanel/UiCountryWarPlayerListItem.h"

#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"

static constexpr int kNoOwner = -1;

/// Whether the city that the player looked at last is his country's.
static bool isOwnSide()
{
    const auto* city = UiManager::getInstance()->getUi<UiCountryWarCityPanel>(kUiCountryWarCityPanel);
    const int camp = city ? city->getCityCamp() : -1;
    return camp >= 0 && CountryManager::getInstance()->isMyCountryCamp(camp);
}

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
    const bool isOwn = isOwnSide();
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
