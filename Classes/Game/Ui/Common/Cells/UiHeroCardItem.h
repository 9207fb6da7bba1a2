#pragma once

#include "Game/Framework/UiBindComponent.h"

struct HeroConfig;

/// The large card of a hero. It keeps one portrait loaded at a time.
class UiHeroCardItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/heroCardItem.csb";

    ~UiHeroCardItem() override;
    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id); // one of the player's
    virtual bool getIsSmallCard() const { return isSmallCard; }
    virtual void setIsSmallCard(bool on) { isSmallCard = on; }
    void refreshWithType(int heroType, int level, int grade); // any

private:
    void drawHero(const HeroConfig& hero, int level, int fighting);
    void drawGrade(const HeroConfig& hero, int grade);
    void showPassive(int slot, int passiveId);
    void keepPortrait(const std::string& path);

    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgInDeploy = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::ImageView* imgLock = nullptr;
    engine::ImageView* imgCountry = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgGrade = nullptr;
    engine::ImageView* imgTactic = nullptr;
    engine::ImageView* imgRanks[4] = {}; // each with the marks of its rank
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtFight = nullptr;
    engine::Text* txtStrength = nullptr;
    engine::Text* txtWise = nullptr;
    engine::Text* txtArmy = nullptr;
    engine::BitmapText* txtPassives[4] = {};
    engine::Node* sprPassives[4] = {};

    int heroId = -1;
    bool isSmallCard = false;
    std::string portraitPath;
};
