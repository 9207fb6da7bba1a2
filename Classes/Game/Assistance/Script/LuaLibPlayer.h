#pragma once

#include "Game/Assistance/Script/KLuaLib.h"

#include <utility>

/// What a script may ask about the player, his heroes, and the panels that show them.
class LuaLibPlayer : public KLuaLib {
public:
    void registerLib(KLuaScript* script) override;

private:
    static int getPlayerLevel();
    static int getPlayerPeerage();
    static int getPeerageTaskProgress();
    static int getMissionHeroCount();

    // Among the first heroes of the roster. A pair is a hero and a genre of equipment.
    static int getAdvancableHeroId();
    static std::pair<int, int> getHeroItemAdancableInfo();
    static std::pair<int, int> getHeroItemEquipableInfo();

    // Texts are node paths within the panel.
    static std::pair<bool, std::string> findHeroInHeroListPanelById(int heroId);
    static bool isHeroOperatePanelTabSelected(int tab);
    static bool isHeroOperatePanelEquipStrengthenTipsVisible();
    static std::string getSelectedActivityTypeName();
    static std::string getSelectedTaskTypeName();
    static std::string getNationTaskRecieveAbleListItemName() { return {}; }
    static std::string getSignAwardRecieveAbleItemName();
};
