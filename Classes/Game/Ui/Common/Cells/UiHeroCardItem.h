/*
 * Declares the card that builds on the shared hero face and adds the three attributes, the lock,
 * the deployment mark and up to four passives. It can show an owned hero or a hero type.
 */
#pragma once

#include "Game/Ui/Common/Cells/UiHeroCardFace.h"

/// By the hero's star; the rank from 1 and ".png" follow.
inline constexpr const char* g_HeroCardRankPlates[] = { "commonHero/TY_Ka_Frame_LvBian",
    "commonHero/TY_Ka_Frame_LanBian", "commonHero/TY_Ka_Frame_ZiBian", "commonHero/TY_Ka_Frame_JinBian" };

/// The large card of a hero.
class UiHeroCardItem : public UiHeroCardFace {
public:
    static constexpr const char* kLayout = "ui/common/heroCardItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id); // one of the player's
    virtual bool getIsSmallCard() const { return isSmallCard; }
    // Only setHeroID reads this, and nothing is redrawn here, so set it before the id. It changes
    // the frame picture, not the layout.
    virtual void setIsSmallCard(bool on) { isSmallCard = on; }
    void refreshWithType(int heroType, int level, int grade); // any

private:
    void drawHero(const HeroConfig& hero, int fighting, int level, int grade, int tactic);
    void showPassive(int slot, int passiveId);

    engine::ImageView* imgInDeploy = nullptr;
    engine::ImageView* imgLock = nullptr;
    engine::Text* txtStrength = nullptr;
    engine::Text* txtWise = nullptr;
    engine::Text* txtArmy = nullptr;
    // Texts and labels go in pairs by index; showPassive hides the label when there is no passive.
    std::array<engine::BitmapText*, 4> txtPassives {};
    std::array<engine::Node*, 4> sprPassives {};

    int heroId = -1;
    bool isSmallCard = false;
};
