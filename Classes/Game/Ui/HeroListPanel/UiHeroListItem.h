#pragma once

#include "Game/Framework/UiComponent.h"

class UiHeroCardFace;
struct HeroEntry;

/// What a tap on a card of the roster does: it opens the hero, or marks him.
enum HeroOperateMode { kBrowseHeroes = 0, kMarkToSell = 1, kMarkToLock = 2 };

/// A hero's card in the roster. It follows the changes of its hero by itself.
class UiHeroListSingleItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroListPanel/heroListSingleItem.csb";

    void onInit() override;
    void onShow() override;
    void onClose() override;
    virtual int getHeroID() const { return heroId; }
    virtual bool getSelected() const { return isSelected; }
    void setHeroID(int id);
    void setSelected(bool selected);
    void setOperateMode(int mode);

private:
    void refreshHero();
    void showBadges(const HeroEntry& hero);
    void selectByMode();
    void onLockResult();
    void onRefreshHero(const HeroEntry& hero);
    void onClicked();
    void onTouched(engine::TouchPhase phase);

    UiHeroCardFace* face = nullptr;
    engine::Node* base = nullptr;
    engine::Sprite* portrait = nullptr;
    engine::Node* imgTeam = nullptr;
    engine::Text* txtTeam = nullptr;
    engine::Node* imgDeployed = nullptr;
    engine::Node* imgLock = nullptr;
    engine::Node* imgNew = nullptr;
    engine::Node* imgTips = nullptr;
    engine::ImageView* imgFollower = nullptr;

    int heroId = -100;
    bool isSelected = false;
    int operateMode = kBrowseHeroes;
};

/// A row of the roster.
class UiHeroListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroListPanel/heroListItem.csb";
    static constexpr int kCards = 6;

    void onInit() override;
    /// A negative id hides the card.
    void refreshItem(int position, int heroId);
    UiHeroListSingleItem* getItem(int position) const; // null outside the row

private:
    std::array<UiHeroListSingleItem*, kCards> cards {};
};
