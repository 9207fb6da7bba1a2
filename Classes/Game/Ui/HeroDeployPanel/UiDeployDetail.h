#pragma once

#include "Game/Framework/UiBindComponent.h"

class RollNumberAction;
class UiHeroOperateSmallCard;
struct Fighter;
struct Formation;
struct HeroConfig;

/// The hero whom the player touched last in the formation panel: his card, skill, values, relations and passives.
class UiDeployDetail : public UiBindComponent {
public:
    void onInit() override;
    void reset();
    int getSelected() const { return selected; } // -1 for nobody

    /// False when there is nothing new to show.
    bool showHero(const Formation& formation, int id);
    /// And his values, with what the active ones add.
    void showRelations(const Formation& formation);
    /// His soldiers, on missions that need them.
    void checkSelectHero(const Formation& formation);
    void hideForceTip();

private:
    void showCard(const Formation& formation, const Fighter& fighter);
    void showValues(const Formation& formation, const Fighter& fighter, const HeroConfig& hero);
    void showPassives(const HeroConfig& hero);
    std::array<int, 3> listRelations(const Formation& formation, const Fighter* fighter);

    engine::ListView* scroll = nullptr;
    UiHeroOperateSmallCard* card = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtKind = nullptr;
    engine::BitmapText* fntSkill = nullptr;
    engine::Text* txtSkillCost = nullptr;
    engine::Text* txtSkillKind = nullptr;
    engine::Text* txtSkillDesc = nullptr;
    engine::Text* txtSoldiers = nullptr;
    engine::Text* txtActionForce = nullptr;
    engine::Node* imgForceTip = nullptr;
    RollNumberAction* fighting = nullptr;
    std::array<RollNumberAction*, 3> attributes {};

    engine::Node* relationPanel = nullptr;
    std::array<RichTextEx*, 6> relationRows {};
    engine::Node* txtNoRelation = nullptr;
    engine::Node* passivePanel = nullptr;
    std::array<RichTextEx*, 4> passiveRows {};
    engine::Node* txtNoPassive = nullptr;

    int selected = -1;
};
