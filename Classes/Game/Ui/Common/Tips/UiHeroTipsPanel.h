/*
 * Declares the tip panel for one hero, shown as the hero itself or as the pieces for one, as the
 * asSoul flag of setHeroType and refreshHeroInfo says. The private steps each take the hero's
 * table row by reference, so a row must have been found before they are called. showPassives
 * returns an int, and fitBox takes a number of passives.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiHeroItem.h"

class RichTextEx;
struct HeroConfig;

/// Explains a hero, or the pieces that make one: attributes, skill and passives. The next touch closes it.
class UiHeroTipsPanel : public UiTemplate {
public:
    void setHeroType(int heroType, bool asSoul);
    void refreshHeroInfo(bool asSoul);
    void renameHero(const char* name);
    void clear();
    void setTipsPosition(const engine::Node* touched);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

private:
    void showSouls(const HeroConfig& hero);
    void showAttributes(const HeroConfig& hero);
    int showPassives(const HeroConfig& hero);
    void fitBox(int passives);

    engine::Text* txtName = nullptr;
    engine::Text* txtGenre = nullptr;
    engine::Text* txtCamp = nullptr;
    engine::Text* txtStrength = nullptr;
    engine::Text* txtWise = nullptr;
    engine::Text* txtArmy = nullptr;
    engine::Text* txtFight = nullptr;
    engine::Text* txtSkillKind = nullptr;
    engine::Text* txtSkillCost = nullptr;
    engine::Text* txtSkillDesc = nullptr;
    engine::Text* txtSoulCount = nullptr;
    engine::BitmapText* fntSkill = nullptr;
    engine::ImageView* imgBox = nullptr;
    engine::Layout* skillPanel = nullptr;
    engine::Layout* passivePanel = nullptr;
    // Four places for passives; each stays null until it is bound.
    RichTextEx* txtPassives[4] = {};
    UiHeroItem* heroItem = nullptr;
    UiSoulItem* soulItem = nullptr;
    // -1 until a hero is set.
    int heroType = -1;
};
