/*
 * Draws a battle with its two sides and takes the player to it on the map. A table maps each kind
 * of battle to a picture, a way to name its place and a way to go there. refreshUi picks the
 * battle by index, and updateListItemInfo draws it and keeps its id. showSide draws one side and
 * tells how close it is to the player, which decides which of the three buttons is seen. A click
 * looks the battle up again by the kept id before it acts.
 */
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskBattleListItem.h"

#include "Game/Protocol/BattleRecords.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"

namespace {

constexpr int kDevelopBattle = 9; // others fight it: the player has no way into one

/// What a kind of battle is fought for; the functions take its target's id.
struct Kind {
    int battleKind;
    const char* picture;
    // Null where the kind has no place to name; the text then stays blank.
    std::string (*namePlace)(int);
    // Null where there is nothing to go to; a click then only closes the panels.
    void (*goThere)(int);
};

// Goes from the resource to its point, and from the point's position to the city. If one of these
// is unknown, the name is blank.
std::string nameResourcePoint(int resourceId)
{
    const ResourcePoint* point = countryWar().getResourcePoint(resourceId);
    const auto* place = point ? findConfig<ResourcePosConfig>(point->pointId) : nullptr;
    return place ? war::cityName(place->cityID) : "";
}

void goToResourcePoint(int resourceId)
{
    if (const ResourcePoint* point = countryWar().getResourcePoint(resourceId))
        focusResourcePoint(point->pointId);
}

std::string nameBandits(int banditId)
{
    const BanditPoint* point = countryWar().banditPoints.getById(banditId);
    const auto* type = point ? findConfig<BanditTypeConfig>(point->banditType) : nullptr;
    return type ? type->name : "";
}

void goToBandits(int banditId)
{
    const BanditPoint* point = countryWar().banditPoints.getById(banditId);
    // Both the bandits and the place of their point have to be known, or the map does not move.
    if (const auto place = point ? findPlace<BanditPosConfig>(point->pointId) : std::nullopt)
        war::map().setFastMove(*place);
}

// Searched by battleKind, so the order of the entries is free, but a kind listed twice would only
// ever use its first entry.
constexpr Kind kKinds[] = {
    { kCaptureBattle, "countryWar/Countrywar_Btn_Jingongchengchi.png", war::cityName, focusCityBattle },
    { kDevelopBattle, "countryWar/Countrywar_Btn_Dajiejianshe.png", war::cityName, focusCityBattle },
    { kConvoyBattle, "countryWar/Countrywar_Btn_Dajiepaoshang.png", nullptr, focusConvoy },
    { kTransferBattle, "countryWar/Countrywar_Btn_Dajiezizhong.png", nullptr, nullptr },
    { kEncampBattle, "countryWar/Countrywar_Btn_Dajiezizhong.png", nullptr, focusEncampment },
    { kGatherBattle, "countryWar/Countrywar_Btn_Dajiecaiji.png", nameResourcePoint, goToResourcePoint },
    { kBanditBattle, "countryWar/Countrywar_Btn_Jingongdaofei.png", nameBandits, goToBandits },
};

// Null for a kind that the table lacks: the row then shows no place, and a click is answered as if
// the battle were over.
const Kind* findKind(const CountryBattleEntry& battle)
{
    const Kind* kind = std::ranges::find(kKinds, battle.battleKind, &Kind::battleKind);
    return kind == std::end(kKinds) ? nullptr : kind;
}

} // namespace

void UiCountryWarMainTaskBattleListItem::onInit()
{
    bind(txtPlace, "txt_city_name");
    bind(fntNumber, "fnt_id");
    bind(imgKind, "img_battle_type");
    // All three buttons do the same; which one is visible only tells the player's part in the
    // battle.
    bindClicks(buttons, "btn_forward%d", [this](int) { onClickedBtn(); }, 1);
    bindAll(fntPowers, "fnt_fighting_%d");
    bindAll(txtNames, "txt_name_%d");
    bindAll(imgCamps, "img_camp_%d");
    bindAll(imgOwnCamps, "img_own_camp_%d");
    bindAll(imgOwnBacks, "img_bg_own_%d");
    bindAll(imgEnemyBacks, "img_bg_enemy_%d");
    bindAll(imgOwns, "img_own_%d");
    bindParts(portraits, "node_player_%d");
    for (UiPlayerItemCircle* portrait : portraits)
        portrait->setLevel(-1); // a battle tells none
    autoToRootSize();
}

void UiCountryWarMainTaskBattleListItem::refreshUi(int index)
{
    updateListItemInfo(countryWar().battles.getByIndex(index));
}

void UiCountryWarMainTaskBattleListItem::updateListItemInfo(const CountryBattleEntry* battle)
{
    // Without a battle the id is reset and the whole row hidden; the widgets keep their old
    // contents until the next battle.
    battleId = battle ? battle->battleId : 0;
    getRootNode()->setVisible(battle);
    if (!battle)
        return;
    setText(fntNumber, getItemIndex() + 1);
    const Kind* kind = findKind(*battle);
    setText(txtPlace, kind && kind->namePlace ? kind->namePlace(battle->targetId) : "");
    showFrame(imgKind, kind ? kind->picture : "");
    // The smaller value is the closer interest: a side of others (2) against one of the player's
    // own camp (1) shows button 1, and the player's own side (0) wins over both.
    showOneOf(buttons, std::min({ showSide(*battle, 0), showSide(*battle, 1) }));
}

auto UiCountryWarMainTaskBattleListItem::showSide(const CountryBattleEntry& battle, int side) -> Interest
{
    const bool isOwnCamp = battle.camps[side] == player().role.camp;
    // The player is tested first, because the player's own side normally belongs to the own camp
    // too and would be marked as merely that.
    const Interest interest = war::isPlayer(battle.playerIds[side]) ? kOwn : isOwnCamp ? kOwnCamp : kOthers;
    imgOwns[side]->setVisible(interest == kOwn);
    imgOwnCamps[side]->setVisible(interest == kOwnCamp);
    imgOwnBacks[side]->setVisible(interest != kOthers);
    imgEnemyBacks[side]->setVisible(interest == kOthers);
    setText(fntPowers[side], battle.fightings[side]);
    // Only side 1 can be the bandits. They get their own flag, and their camp value is not used as
    // an index into the camp flags.
    const bool isBandit = side == 1 && battle.battleKind == kBanditBattle;
    showFrame(imgCamps[side],
        isBandit ? "countryWar/CountryWar_Bandit_Flag.png" : g_CountryCampFlagMidRes[battle.camps[side]]);
    setText(txtNames[side], battle.names[side]);
    portraits[side]->setPortrait(battle.portraits[side]);
    return interest;
}

void UiCountryWarMainTaskBattleListItem::onClickedBtn() const
{
    static constexpr int kBattleOverText = 1147;
    const CountryBattleEntry* battle = countryWar().battles.getById(battleId);
    const Kind* kind = battle ? findKind(*battle) : nullptr;
    // The battle may have ended since the row was drawn. The list is then updated if its panel is
    // open, and the player gets a warning while the panels stay.
    if (!kind) {
        if (auto* panel = findOpenPanel<UiCountryWarMainTaskPanel>())
            panel->updateBattleList();
        return showMessageWarn(kBattleOverText);
    }
    if (kind->goThere)
        kind->goThere(battle->targetId);
    UiManager::getInstance()->closeNormalPanels();
}
