/*
 * Fills a row with one camping troop and offers the action that suits it. setItemInfo keeps a copy
 * of the record, since the buttons read it when they are clicked, long after the call. Attacking
 * leads through the deploy panel, while joining or watching a battle sends a request at once.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarTocampItem.h"

#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"

void UiCountryWarTocampItem::onInit()
{
    bind(imgCamp, "img_camp");
    bind(imgHead, "img_head");
    bind(imgHeadRed, "img_head_red");
    bind(txtName, "txt_name");
    bind(txtNameRed, "txt_name__red");
    bind(txtPower, "txt_zhanli");
    bind(fntNumber, "BitmapFontLabel_1");
    bindClick(btnAttack, "btn_cancel", [this] { attack(); });
    bindClick(btnFight, "btn_accept", [this] { battle().requestEncampRobProtect(info.encampId); });
    bindClick(btnWatch, "btn_receive", [this] { countryWar().requestWatcherEnterEcanmpBattle(info.encampId); });
    bindParts(heroes, "heroDeployItem_%d");
    autoToRootSize();
}

void UiCountryWarTocampItem::setItemInfo(const CountryEncampInfo& encamp)
{
    info = encamp;
    showFrame(imgCamp, g_CommonCampFlagsSmall[info.ownerCamp]);
    showSquarePortrait(imgHead, info.ownerPortrait);
    setText(txtPower, info.fighting);
    showButtons();
    war::showHeroes(heroes, info.heroes, info.heroCount, war::kHideSpareCells);
    const bool isRed = info.groupMode == war::kOpenMode;
    // Two labels share the name's place. The other one is emptied, or an earlier troop's name
    // would stay beside the new one.
    setText(isRed ? txtNameRed : txtName, info.ownerName);
    setText(isRed ? txtName : txtNameRed, "");
    imgHeadRed->setVisible(isRed);
    if (engine::Node* badge = fntNumber->getParent())
        badge->setVisible(info.shownNumber > 0);
    setText(fntNumber, info.shownNumber);
}

void UiCountryWarTocampItem::showButtons()
{
    // During a battle its two sides may fight and everybody else may watch. Without one, only a
    // troop of another camp can be attacked, so a peaceful troop of the player's own side shows no
    // button.
    const bool takesPart = war::isPlayer(info.ownerId) || war::isPlayer(info.opponentId);
    btnAttack->setVisible(!info.fightFlag && info.ownerCamp != player().getStageCampSide());
    btnFight->setVisible(info.fightFlag && takesPart);
    btnWatch->setVisible(info.fightFlag && !takesPart);
}

void UiCountryWarTocampItem::attack() const
{
    // An attack needs one of the player's groups encamped in this same city. A group there in
    // another state doesn't count.
    const auto campsHere = [this](const CountryEncampInfo& own) {
        return own.cityId == info.cityId && own.encampState == war::kEncamped;
    };
    if (std::ranges::none_of(countryWar().ownTroopGroups, campsHere))
        return showMessageWarn(kEncampFirstText);
    if (auto* deploy = openPanel<UiHeroDeployPanel>(kUiHeroDeployPanel)) {
        deploy->setActionButtonMode(UiHeroDeployPanel::kFightMode);
        deploy->bindData(kAttackMission, kEncampBattle, info.cityId, 0, info.encampId, -1, -1);
        deploy->refresh();
    }
}
