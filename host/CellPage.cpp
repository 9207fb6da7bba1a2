/*
 * Shows a gallery of the game's cells and small parts, filled with sample data, above the running
 * scene. showCells loads the configs, fills the player's bags, loads the layout and binds a
 * CellPage to its root. The page then binds the cells by their names in the layout and sets each
 * one up, many of them by the ids that fillBags handed out, so the bags must be filled first. A
 * button switches between the two frames that hold the cells.
 */
#include "host/CellPage.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Cells/UiAwardItemComponent.h"
#include "Game/Ui/Common/Cells/UiEquipItem.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"
#include "Game/Ui/Common/Cells/UiHeroItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiMagicItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/Common/Drag/UiEnemyDeployItem.h"
#include "Game/Ui/Common/Drag/UiHeroDeployItem.h"
#include "Game/Ui/Common/Parts/UiCitySoldierInfoComponent.h"
#include "Game/Ui/Common/Parts/UiPageIndicator.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "Game/Ui/Common/Resources/UiFixedWidthDynamicResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/Common/Resources/UiResourceItemWithProgress.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarPlayerListItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/TaskPanel/UiTaskAwardItem.h"
#include "engine/layout/LayoutFile.h"
#include "engine/loop/Director.h"

#include <span>

namespace {

/// What the player owns here: heroes of every rarity, items of every kind.
void fillBags()
{
    // The show methods refer to these heroes by heroId, often as a loop index plus an offset, so
    // the ids have to stay 1 to 8 without gaps. Changing one hero alters several cells: hero 5
    // appears among the hero cells twice, as a choice, in a slot and in a war cell.
    static constexpr HeroEntry kHeroes[] = {
        { .heroId = 1, .heroType = 921, .grade = 1, .level = 1 },
        { .heroId = 2, .heroType = 204, .grade = 3, .level = 12 },
        { .heroId = 3,
            .heroType = 203,
            .grade = 5,
            .level = 34,
            .armyCapacity = 900,
            .soldiers = 300,
            .cityId = 101,
            .actionForce = 10,
            .tactic = 2 },
        { .heroId = 4, .heroType = 202, .grade = 8, .level = 56, .isLocked = 1, .totalFighting = 23456 },
        { .heroId = 5,
            .heroType = 101,
            .grade = 11,
            .level = 78,
            .armyCapacity = 900,
            .soldiers = 800,
            .actionForce = 6,
            .tactic = 5 },
        { .heroId = 6, .heroType = 201, .grade = 14, .level = 100, .tactic = 1, .isLocked = 1, .totalFighting = 98765 },
        { .heroId = 7, .heroType = 301, .grade = 9, .level = 60, .supportId = 1, .totalFighting = 20480 },
        { .heroId = 8, .heroType = 102, .grade = 1, .level = 1 },
    };
    // Only item 4 names hero 6, whose four equipment slots showItems asks for, so this bag has a
    // piece for at most one of them.
    static constexpr ItemEntry kItems[] = {
        { .itemId = 1, .itemType = 101, .grade = 1, .level = 1 },
        { .itemId = 2, .itemType = 204, .grade = 3, .level = 20, .heroId = 4 },
        { .itemId = 3, .itemType = 306, .grade = 6, .level = 50, .isLocked = 1 },
        { .itemId = 4, .itemType = 110, .grade = 10, .level = 80, .heroId = 6, .isLocked = 1 },
    };
    // The attributes are replaced as a whole, and a field not named here falls back to its
    // default. The heroes, items and props below are appended to what their lists already hold.
    PlayerProcessor::sharedPlayerProcessor()->attributes = {
        .level = 20, .gold = 2'480, .coin = 1'234'567, .wood = 8'200, .token = 120, .forage = 20'000'000, .warCoin = 36
    };
    for (const HeroEntry& hero : kHeroes)
        HeroProcessor::sharedHeroProcessor()->heroList.append(hero);
    for (const ItemEntry& item : kItems)
        ItemProcessor::sharedItemProcessor()->items.append(item);
    // The uids 1 and 2 are the numbers that showOthers gives to its two prop cells.
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 1, .propType = 1001, .count = 12 });
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 2, .propType = 1002, .count = 1 });
}

// Each cell is found by name, so a name here and its node in the layout have to change together.
// The show methods fill separate cells, but some also read or write the shared processors.
class CellPage : public UiBindComponent {
public:
    void onInit() override
    {
        showAwards();
        showHeroes();
        showItems();
        showOthers();
        showResources();
        showSlots();
        showSmallCards();
        showWarCells();
        // Flips between 0 and 1, which is why showPage should be given no other number.
        bindClick("btn_page", [this] { showPage(1 - page); });
    }
    void showPage(int number)
    {
        page = number;
        // The page number is the frame number of the layout's timeline: each page is one paused
        // frame.
        gotoFrameAndPause(page);
    }

private:
    template <class Cell> Cell* add(const std::string& name) { return bindPart<Cell>(name); }
    // Binds a numbered family of cells at once. The names are a pattern with %d for the index, and
    // N is chosen by the caller, so it has to agree with the layout.
    template <class Cell, size_t N> std::array<Cell*, N> addAll(const char* names)
    {
        // Starts as null pointers, which bindParts then fills in.
        std::array<Cell*, N> all {};
        bindParts(all, names);
        return all;
    }

    void showAwards()
    {
        // The place in this table is the number in the cell's name: the twelve entries go to
        // award_0 to award_11, and a thirteenth would need an award_12 in the layout.
        static constexpr AwardTriple kAwards[] = { { kAwardMoney, 1, 50 }, { kAwardMoney, 2, 12'345 },
            { kAwardTroops, 0, 1'234'567 }, { kAwardHero, 204, 1 }, { kAwardHero, 101, 1 }, { kAwardSoul, 203, 7 },
            { kAwardSoul, 201, 1'234 }, { kAwardItem, 103, 1 }, { kAwardItem, 110, 1 }, { kAwardPiece, 206, 12 },
            { kAwardProp, 1001, 3 }, { kAwardBox, 3, 1 } };
        for (int i = 0; i < std::ssize(kAwards); ++i)
            add<UiAwardItem>("award_" + std::to_string(i))
                ->setAward(kAwards[i].type, kAwards[i].awardId, kAwards[i].count);
    }

    void showHeroes()
    {
        // Cells 0 to 6 show the owned heroes 1 to 7, so hero_2 shows hero 3. The cells after them
        // show the other states, and from 8 on they need no owned hero.
        const auto cell = [this](int index) { return add<UiHeroRectangeItem>("hero_" + std::to_string(index)); };
        for (int i = 0; i < 7; ++i)
            cell(i)->setHeroID(i + 1);
        UiHeroRectangeItem* grey = cell(7);
        // Cell 4 shows the same hero in its normal colours, so the two can be compared.
        grey->setHeroID(5);
        grey->setGray(true);
        cell(8)->setRequiredHeroType(302);
        cell(9)->setRequiredHeroStarAndGrade(7, 2);
        cell(10)->setStarAndGradeLevel(4, 10, 30);
        cell(11)->setHegemonyHero(401);
    }

    void showItems()
    {
        // Items 1 to 4 fill the first four cells. Items 1 and 4 then return in cells 4 and 5, one
        // selected with a red dot and the other grey, so that only the state differs.
        const auto cell = [this](int index) { return add<UiGoodsItem>("goods_" + std::to_string(index)); };
        for (int i = 0; i < 4; ++i)
            cell(i)->setItemID(i + 1);
        UiGoodsItem* chosen = cell(4);
        chosen->setItemID(1);
        chosen->setSelected(true);
        chosen->showRedDotTips(true);
        UiGoodsItem* grey = cell(5);
        grey->setItemID(4);
        grey->setGray(true);
        UiGoodsItem* counted = cell(6);
        // Set by type instead of by id: no item of type 208 is in the bag.
        counted->setItemType(208, 1, 1);
        counted->setNumProgress(3, 10);
        cell(7)->setRequiredItemTypeAndGrade(309, 3);
        for (int slot = 0; slot < 4; ++slot) {
            auto* equipment = add<UiEquipItem>("equip_" + std::to_string(slot));
            equipment->setHeroID(6);
            equipment->setEquipSlotID(slot);
        }
    }

    void showOthers()
    {
        add<UiHeroCardItem>("card_0")->setHeroID(6);
        // Takes its values directly, while card_0 looks up an owned hero by id.
        add<UiHeroCardItem>("card_1")->refreshWithType(202, 45, 6);
        add<UiMagicItem>("prop_0")->setPropID(1);
        add<UiMagicItem>("prop_1")->setPropID(2);
        add<UiHeroItem>("small_hero")->setHeroType(101);
        add<UiSoulItem>("soul")->setSoulType(202);
        auto* self = add<UiPlayerItemCircle>("player_0");
        self->setPortrait(1);
        self->setName("Aurelia", { 255, 255, 255, 255 });
        self->setLevel(45);
        self->setPeerage(3);
        self->showSelfIcon();
        auto* leader = add<UiPlayerItemCircle>("player_1");
        leader->setPortrait(2);
        leader->setName("Bo", { 255, 217, 122, 255 });
        leader->setLevel(9);
        leader->showLeaderIcon();
        // Type 402 belongs to none of the player's heroes, so this cell lives on its parameters
        // alone.
        add<UiPlayerHeroDeloyItem>("team_hero")->setHeroWithParams(402, 33, 7);
        add<UiHeroSelectItem>("choice_0")->setHeroID(3);
        auto* chosen = add<UiHeroSelectItem>("choice_1");
        chosen->setHeroID(5);
        chosen->setSelected(true);
        add<UiSegmentProgressBar>("segments_15")->apply(3, 10, kSegmentGreen);
        add<UiSegmentProgressBar>("segments_18")->apply2(5, kSegmentBlue, 6, kSegmentYellow, 20);
        auto* pages = add<UiPageIndicator>("pages");
        pages->setCap(25);
        pages->setNumPages(5);
        pages->setSelectedPage(1);
        add<UiCitySoldierInfoComponent>("soldiers");
        // This part is created in code and hung on an empty place of the layout, unlike the cells
        // that are bound by name. Its anchor at (0, 0) puts its corner, not its middle, on that
        // place.
        auto* named = UiAwardItemComponent::create();
        named->setAnchorPoint({ 0, 0 });
        named->setHeroItem(0, kAwardHero, 601, 2);
        findWidget<engine::Node>("named_award")->addChild(named);
        auto* genres = UiHeroGenreTipsItem::create(findWidget<engine::Node>("genres"));
        genres->bindData(202);
        // The item is made from a node of the layout and not added to the tree here, so the page
        // keeps hold of it.
        keep(genres);
    }

    void showResources()
    {
        auto* strip = add<UiResourceItemNode>("strip");
        strip->setResType(0, kAwardMoney, kGold, true);
        strip->setResType(1, kAwardMoney, kCoins, true);
        strip->setResType(2, kAwardMoney, kTokens, true);
        strip->setResType(3, kAwardMoney, kWarCoins, false);
        // The bag holds no prop 1004, so this place shows a prop the player has none of.
        strip->setResType(4, kAwardProp, 1004, false);
        add<UiResourceItemWithProgress>("stores")->setEconomyType(kAwardTroops, 0);
        const auto needs = addAll<UiDynamicResourceItem, 4>("need_%d");
        needs[0]->setEconomy(kAwardMoney, 2, 1'200, false);
        needs[1]->setEconomy(kAwardMoney, 3, 45'000, false);
        needs[2]->setAlignLeft(true);
        // The same kind and amount as the line before it, so that alignment and the last argument
        // make the difference.
        needs[2]->setEconomy(kAwardMoney, 3, 45'000, true);
        needs[3]->setEconomy(kAwardMoney, 2, -1, true);
        const auto fixed = addAll<UiFixedWidthDynamicResourceItem, 2>("fixed_%d");
        // Both lines get the same values; only the second is then limited to a width of 100, which
        // shows what the limit does.
        for (auto* line : fixed) {
            line->setAlignLeft(true);
            line->setValuesWithCustomLeftColor(123'456, 654'321, UiDynamicResourceItem::GOLDEN);
        }
        fixed[1]->setMaxWidth(100);
    }

    void showSlots()
    {
        const auto slots = addAll<UiHeroDeployItem, 6>("slot_%d");
        // The mission is stored before the slots are filled, so that it is in place for whatever
        // they read of it. Its count matches the two hero ids, and hero 5 is also the one in slot
        // 0.
        User::sharedUser()->flushMission(0, { .heroIds = { 5, 8 }, .count = 2 });
        slots[0]->setHeroID(5);
        slots[0]->showForce(true, true);
        slots[0]->showMorale(true);
        slots[0]->refreshRelations(false);
        slots[1]->setHeroID(3);
        slots[1]->showForce(false, true);
        // Built from parameters, while slots 0, 1 and 3 take owned heroes. Slot 4 gets only its
        // enter state, and slot 5 stays as it was bound.
        slots[2]->setHeroWithParams(204, 60, 5, 0);
        slots[2]->showContendType(true);
        slots[3]->setHeroID(4);
        slots[3]->showBlackMask(true);
        slots[4]->onShowEnter(true);

        // A reference to the processor's own list, so these enemies stay there after this method.
        // Their ids are separate from the player's: enemy 1 is of type 301, the player's hero 1 of
        // type 921.
        DeployHeroList& side = HeroProcessor::sharedHeroProcessor()->enemyDeployList;
        side.placeCells(0);
        side.store({ .heroId = 1, .heroType = 301, .grade = 7, .level = 40, .tactic = 3, .column = 0 });
        side.store({ .heroId = 2, .heroType = 402, .grade = 2, .level = 9, .maskId = 1, .column = 1 });
        side.store({ .heroId = 3, .heroType = 201, .grade = 13, .level = 88, .column = 2 });
        const auto enemies = addAll<UiEnemyDeployItem, 3>("enemy_%d");
        // The cells get a row and a column but no hero, so these must match the entries stored
        // above: enemies[1] stands for column 1, the hero of type 402.
        for (int i = 0; i < std::ssize(enemies); ++i) {
            enemies[i]->setRow(0);
            enemies[i]->setCol(i);
        }
        enemies[0]->showBlood(true);
        enemies[0]->setBlood(60);
        enemies[2]->playRestainEffect(true);
        enemies[2]->playSoldierKindEffect(true);
    }

    void showSmallCards()
    {
        const auto cards = addAll<UiHeroOperateSmallCard, 4>("small_card_%d");
        // The first two cards look up owned heroes, the other two are given a type and their
        // numbers directly.
        cards[0]->setHeroID(6);
        cards[1]->setHeroID(7);
        cards[2]->setHeroTypeParam(203, 4'321, 34, 5, 2);
        cards[3]->setHeroTypeParam(921, 96, 1, 1, 0);
        const auto awards = addAll<UiTaskAwardItem, 4>("task_award_%d");
        awards[0]->setAward(kAwardMoney, 10, 200);
        awards[1]->setAward(kAwardHero, 204, 1);
        awards[2]->setAward(kAwardSoul, 203, 5);
        // Only this award is tinted, to a half-dark grey.
        awards[2]->setMaskImgColor({ 120, 120, 120, 255 });
        awards[3]->setAward(kAwardProp, 1001, 3);
    }

    void showWarCells()
    {
        const auto own = addAll<UiCountryWarSetHeroItem, 4>("war_hero_%d");
        for (int i = 0; i < std::ssize(own); ++i) {
            // The cells take heroes 3 to 6. The first two get 1 as their type and the last two -1,
            // so i = 1 gives hero 4 with 1, and i = 2 gives hero 5 with -1.
            own[i]->setHeroID(i + 3);
            own[i]->setHeroType(i < 2 ? 1 : -1);
            own[i]->refresh();
            own[i]->showBlood(true);
        }
        // Done after the loop, when the last cell has its hero and its blood bar.
        own[3]->duplicateUi();
        const auto troop = addAll<UiCountryWarSlotHeroItem, 3>("troop_hero_%d");
        // These cells are given a plain record and need nothing from the player's bags. The third
        // is cleared, to show a slot without data.
        troop[0]->setSlotData(CountrySlotHero { 302, 6, 41, 4, 0.7f });
        troop[1]->setSlotData(CountrySlotHero { 601, 12, 77, 0, 1 });
        troop[1]->setBloodVisible(false);
        troop[2]->clear();
        const auto owners = addAll<UiCountryWarPlayerListItem, 2>("war_player_%d");
        owners[0]->bindData(0, 0, 2, "Aurelia");
        owners[1]->bindData(0, 0, -1, "");
    }

    int page = 0;
};

} // namespace

// Needs a running scene to hang the page on, and a number of 0 or 1.
void showCells(int number)
{
    static constexpr const char* kLayout = "ui/cells.csb";
    static constexpr int kAboveAll = 100;
    // The configs come first and the bags second, so that both are ready before any cell is set
    // up.
    GameManager::getInstance()->loadConfigs();
    fillBags();
    engine::Node* root = engine::loadLayout(kLayout);
    engine::Director::getInstance()->getRunningScene()->addChild(root, kAboveAll);
    auto* page = UiBindComponent::make<CellPage>(root, kLayout);
    // The page hangs on the root as its user object, so giving the root another one would part
    // them.
    root->setUserObject(page);
    page->showPage(number);
}
