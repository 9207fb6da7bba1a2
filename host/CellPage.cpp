#include "host/CellPage.h"

#include "Game/Framework/GameManager.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Cells/UiAwardItemComponent.h"
#include "Game/Ui/Common/Cells/UiEquipItem.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"
#include "Game/Ui/Common/Cells/UiHeroItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiMagicItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/Common/Parts/UiCitySoldierInfoComponent.h"
#include "Game/Ui/Common/Parts/UiPageIndicator.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "engine/layout/LayoutFile.h"
#include "engine/loop/Director.h"

#include <span>

namespace {

/// What the player owns here: heroes of every rarity, items of every kind.
void fillBags()
{
    static constexpr HeroEntry kHeroes[] = {
        { .heroId = 1, .heroType = 921, .grade = 1, .level = 1 },
        { .heroId = 2, .heroType = 204, .grade = 3, .level = 12 },
        { .heroId = 3, .heroType = 203, .grade = 5, .level = 34, .tactic = 2 },
        { .heroId = 4, .heroType = 202, .grade = 8, .level = 56, .isLocked = 1, .totalFighting = 23456 },
        { .heroId = 5, .heroType = 101, .grade = 11, .level = 78, .tactic = 5 },
        { .heroId = 6, .heroType = 201, .grade = 14, .level = 100, .tactic = 1, .isLocked = 1, .totalFighting = 98765 },
        { .heroId = 7, .heroType = 301, .grade = 9, .level = 60, .supportId = 1 },
    };
    static constexpr ItemEntry kItems[] = {
        { .itemId = 1, .itemType = 101, .grade = 1, .level = 1 },
        { .itemId = 2, .itemType = 204, .grade = 3, .level = 20, .heroId = 4 },
        { .itemId = 3, .itemType = 306, .grade = 6, .level = 50, .isLocked = 1 },
        { .itemId = 4, .itemType = 110, .grade = 10, .level = 80, .heroId = 6, .isLocked = 1 },
    };
    for (const HeroEntry& hero : kHeroes)
        HeroProcessor::sharedHeroProcessor()->heroes.append(hero);
    for (const ItemEntry& item : kItems)
        ItemProcessor::sharedItemProcessor()->items.append(item);
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 1, .propType = 1001, .count = 12 });
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 2, .propType = 1002, .count = 1 });
}

class CellPage : public UiBindComponent {
public:
    void onInit() override
    {
        showAwards();
        showHeroes();
        showItems();
        showOthers();
    }

private:
    template <class Cell> Cell* add(const std::string& name)
    {
        Cell* cell = bindPart<Cell>(name);
        cells.emplace_back(cell);
        return cell;
    }

    void showAwards()
    {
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
        const auto cell = [this](int index) { return add<UiHeroRectangeItem>("hero_" + std::to_string(index)); };
        for (int i = 0; i < 7; ++i)
            cell(i)->setHeroID(i + 1);
        UiHeroRectangeItem* grey = cell(7);
        grey->setHeroID(5);
        grey->setGray(true);
        cell(8)->setRequiredHeroType(302);
        cell(9)->setRequiredHeroStarAndGrade(7, 2);
        cell(10)->setStarAndGradeLevel(4, 10, 30);
        cell(11)->setHegemonyHero(401);
    }

    void showItems()
    {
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
        auto* named = UiAwardItemComponent::create();
        named->setAnchorPoint({ 0, 0 });
        named->setHeroItem(0, kAwardHero, 601, 2);
        findWidget<engine::Node>("named_award")->addChild(named);
        auto* genres = UiHeroGenreTipsItem::create(findWidget<engine::Node>("genres"));
        genres->bindData(202);
        cells.emplace_back(genres);
    }

    std::vector<engine::RefPtr<UiBindComponent>> cells;
};

} // namespace

void showCells()
{
    static constexpr int kAboveAll = 100;
    GameManager::getInstance()->loadConfigs();
    fillBags();
    engine::Node* page = engine::loadLayout("ui/cells.csb");
    engine::Director::getInstance()->getRunningScene()->addChild(page, kAboveAll);
    page->setUserObject(UiBindComponent::make<CellPage>(page, ""));
}
