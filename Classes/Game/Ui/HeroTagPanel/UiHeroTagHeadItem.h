#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroRectangeItem;
struct HeroTagConfig;

/// A hero whom a tag names: the player's best of that family, or else the plain type.
class UiHeroTagHeadItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroTagPanel/heroTagHeroItem.csb";

    void onInit() override;
    virtual int getHeroType() const { return heroType; }
    virtual void setHeroType(int type);
    /// Fills the portrait, and returns the type that it shows.
    int UpdateItemInfo(int originType);
    void setGray(bool gray);
    void clear() { setGray(false); }
    engine::Node* getTipsAnchor() const { return tipsAnchor; }

private:
    UiHeroRectangeItem* portrait = nullptr;
    engine::Text* txtName = nullptr;
    engine::Node* tipsAnchor = nullptr;
    int heroType = -1;
};

/// One of a tag's two extra heroes, and the four bonuses that his grades light.
class UiHeroTagSpecialBar : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroTagPanel/heroTagHeroSpecialBar.csb";

    void onInit() override;
    void setData(int tagId, int which); // 0 the first extra hero, 1 the second
    void setLock(bool isLocked) { head->setGray(isLocked); }
    int getHeroType() const { return head->getHeroType(); }

private:
    static constexpr int kStages = 4;

    void updateTrainInfo(const HeroTagConfig& tag, int heroType, bool second);

    UiHeroTagHeadItem* head = nullptr;
    engine::Node* imgLock = nullptr;
    std::array<engine::Node*, kStages> stages {};
    std::array<engine::Node*, kStages - 1> arrows {}; // between them
    std::array<engine::Text*, kStages> firstBonuses {};
    std::array<engine::Text*, kStages> secondBonuses {};
};
