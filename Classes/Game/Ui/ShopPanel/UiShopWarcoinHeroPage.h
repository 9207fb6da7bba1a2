/*
 * Lists the heroes of the support pool four to a row and shows one of them in detail, with widgets
 * for buying, selling and raising him. The page keeps its heroes in two vectors, pool and listed,
 * next to a copy of the chosen one, and two filters, for country and grade, narrow the list. A
 * cell holds its own record and hands itself to a callback, so it needs to know nothing of the
 * page.
 */
#pragma once

#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Ui/Common/Cells/UiCellRow.h"

class UiHeroDetails;
class UiHeroRectangeItem;
class UiShowBookFilter;
struct HeroConfig;

/// A hero of the pool: lit when the player has bought him.
class UiShopWarcoinHeroSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinHeroItem.csb";
    using ClickCallback = std::function<void(UiShopWarcoinHeroSingleItem* cell)>;

    void onInit() override;
    void setSupportData(const SupportHero& record);
    const SupportHero& getSupportData() const { return hero; }
    // The mark's visibility is the selection itself: getSelected reads it back, so there is no
    // flag to fall out of step. Both need imgChosen, which starts null.
    void setSelected(bool selected) { imgChosen->setVisible(selected); }
    bool getSelected() const { return imgChosen->isVisible(); }
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }

private:
    UiHeroRectangeItem* portrait = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    std::array<engine::Node*, 2> unownedLook {};
    engine::Node* imgOwned = nullptr;
    engine::Node* imgChosen = nullptr;
    SupportHero hero {};
    ClickCallback onClick;
};

class UiShopWarcoinHeroListItem : public UiCellRow<UiShopWarcoinHeroSingleItem, 4> {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinHeroListItem.csb";

private:
    const char* cellNames() const override { return "hero_%d"; }
};

/// The heroes of the support pool, whom war coins buy and raise. In a record of the pool, level and grade are the
/// highest that a bought hero may reach.
class UiShopWarcoinHeroPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinHeroPage.csb";

    void onInit() override;
    void onShow() override;
    void onHide() override;

    void refreshPage();
    void setHeroType(int heroType);
    void setHeroCountryKind(int country, bool showsTitle);
    void setHeroGradeKind(int grade, bool showsTitle);

private:
    /// Raising the level, or the grade.
    struct Growth {
        void show(int price, bool isBelowCap, bool isOwned) const;

        engine::Widget* button = nullptr;
        engine::Node* nodePrice = nullptr;
        engine::Text* txtPrice = nullptr;
        engine::Text* txtCap = nullptr;
        engine::Node* txtAtCap = nullptr;
    };
    void bindPool();
    void bindCard();
    void bindDeeds();
    const SupportHero* findInPool(int heroType) const;
    std::vector<UiShopWarcoinHeroSingleItem*> shownCells() const;

    void showHero();
    void showGrowth(const HeroConfig& hero);
    void showDeeds(bool isOwned);
    void buy() const;
    // One path serves both raises: true stands for the level, false for the grade.
    void raise(bool isLevel) const;

    void onReveiceHero();
    void onRefreshHero();
    void onRaised(const char* animation);
    void onTopTouchEvent(const engine::Vec2& point);
    // Raising the level and raising the grade end alike and differ here only in the animation they
    // name.
    void onLvUp() { onRaised("animation_hero_lvlup"); }
    void onGradeUp() { onRaised("animation_hero_advance"); }

    UiList<UiShopWarcoinHeroListItem>* grid = nullptr;
    UiShowBookFilter* camps = nullptr;
    UiShowBookFilter* degrees = nullptr;
    engine::Text* txtOwned = nullptr;
    UiHeroDetails* details = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtTroops = nullptr;
    engine::ImageView* imgRank = nullptr;
    engine::ImageView* imgPlate = nullptr;
    std::array<engine::Node*, 4> gradeMarks {};
    UiBindComponent* effect = nullptr;
    engine::Widget* btnBuy = nullptr;
    engine::Widget* btnSell = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Text* txtSellValue = nullptr;
    Growth levels;
    Growth grades;

    std::vector<SupportHero> pool;
    std::vector<SupportHero> listed;
    // A copy, not a pointer into pool or listed, so refilling either vector leaves it valid. The
    // -1 stands until a hero is chosen.
    SupportHero selected { .heroType = -1 }; // a filter may take him from the list
};
