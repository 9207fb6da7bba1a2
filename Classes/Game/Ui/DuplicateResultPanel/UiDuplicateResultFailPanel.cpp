/*
 * Shows a lost stage with up to three tips, each of which opens a screen where the player can grow
 * stronger. updateFail picks the tips from the advice table, showAdvice binds each one to
 * checkJump, and checkJump looks for the hero or item concerned before it opens the screen. A
 * followed tip is remembered in hasJumped, which changes what the next onShow does.
 */
#include "Game/Ui/DuplicateResultPanel/UiDuplicateResultFailPanel.h"

#include "Game/Data/ItemTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/UiBuildingColleagePanel.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDuplicateResultFailPanel> kRegistration(kUiDuplicateResultFailPanel);

static constexpr int kDefeatSound = 1108;

void UiDuplicateResultFailPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .sheets = { kResultEffectSheet } });
}

void UiDuplicateResultFailPanel::bindMembers()
{
    hasJumped = false;
    bindClick("button_gohome", [] { leaveBattleFor(backToPreviousStage()); });
    bindClick("button_retry", [] {
        // If the stage may not be entered, no request goes out and no wait begins, so the player
        // stays on this panel.
        if (!campaign().checkDupSweepable(campaign().currentChapter, campaign().currentStage))
            return;
        campaign().requestEnterDuplicate();
        beginWait();
    });
    bindPart<UiBindComponent>("btns", "ui/duplicateResult/duplicateFailBtnEffect.csb")
        ->gotoFrameAndPause(buttonStripFrame());
    bindAll(tips, "tip_%d");
    // showAdvice makes a tip visible when it fills it, so with an empty table all of them stay
    // hidden.
    setAllVisible(tips, false);
    // Cleared first because "part1" may be missing, and onShow would then use the pointer of an
    // earlier binding.
    banner = nullptr;
    if (findWidget("part1"))
        bindPart(banner, "part1", "ui/duplicateResult/duplicateFailResultPart1.csb");
    if (findWidget("part2"))
        updateFail();
}

void UiDuplicateResultFailPanel::onShow()
{
    // The player comes back from a screen that a tip has opened, so the battle is left at once
    // instead of showing the defeat again.
    if (hasJumped) {
        leaveBattleFor(backToPreviousStage());
    } else {
        playUiAnimation("animation0", false);
        if (banner)
            banner->playUiAnimation("animation0", false);
    }
    playSound(kDefeatSound);
}

// The answer is the manor wherever the battle was started from.
int UiDuplicateResultFailPanel::backToPreviousStage() { return kManorStage; }

/// Where too little advice applies, the table's first fills the gaps.
void UiDuplicateResultFailPanel::updateFail()
{
    const FailJumpConfig* first = nullptr;
    auto tip = tips.begin();
    // Ids count from 1, and the table's order is the priority: if 2, 5, 7 and 9 apply, the tips
    // show 2, 5 and 7. An id without an entry is skipped.
    for (int id = 1; id <= allConfigs<FailJumpConfig>().size() && tip != tips.end(); ++id) {
        const auto* advice = findConfig<FailJumpConfig>(id);
        // Taken before the test below, so the filler may be an advice that does not apply itself.
        if (!first)
            first = advice;
        if (advice && isAdviceDue(advice->category))
            showAdvice(*tip++, *advice);
    }
    // If two advices apply, the third tip shows the table's first, even when that repeats one
    // already shown. An empty table leaves first null and ends the loop at once.
    while (first && tip != tips.end())
        showAdvice(*tip++, *first);
}

void UiDuplicateResultFailPanel::showAdvice(engine::Widget* tip, const FailJumpConfig& advice)
{
    if (auto* title = tip->find<engine::BitmapText>("txt_tip"))
        setText(title, advice.title);
    if (auto* picture = tip->find<engine::ImageView>("img_head")) {
        picture->ignoreContentAdaptWithSize(true);
        showFrame(picture, advice.icon);
    }
    tip->setTag(advice.category);
    tip->setVisible(true);
    // The category is copied into the handler, as the click comes long after this call has
    // returned.
    bindClick(tip, [this, category = advice.category] { checkJump(category); }, kNoSound);
}

// --- Following an advice

enum HeroPage { kLevelPage = 1, kAdvancePage = 2, kEquipmentPage = 4 };

static UiHeroDeployPanel* openFormation()
{
    auto* formation = openPanel<UiHeroDeployPanel>(kUiHeroDeployPanel);
    if (formation)
        formation->bindData(user().getMissionType(), lastBattleType(), 0, 0, -1, -1, -1);
    return formation;
}

static UiHeroOperatePanel* openHeroes(HeroPage page)
{
    auto* panel = openPanel<UiHeroOperatePanel>(kUiHeroOperatePanel);
    if (panel) {
        panel->setUiType(page);
        panel->resetHeroListTabs();
    }
    return panel;
}

static void openHero(int heroId, HeroPage page)
{
    // A hero id of 0 means that no hero was found, and then the panel is not even opened.
    if (UiHeroOperatePanel* panel = heroId > 0 ? openHeroes(page) : nullptr) {
        panel->setHeroID(heroId, 0);
        page == kLevelPage ? panel->showHeroLvlup() : panel->showHeroAdvance();
    }
}

static void openEquipment(int heroId, int itemId, bool onlyItsSlot)
{
    static constexpr int kAllSlots = 4;
    UiHeroOperatePanel* panel = openHeroes(kEquipmentPage);
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    // The heroes' panel is already open by now. Without the item or its config it stays on the
    // equipment page, with no hero chosen here.
    if (const auto* config = panel && item ? findConfig<ItemConfig>(item->itemType) : nullptr) {
        panel->setHeroID(heroId, 0);
        // The item's genre selects its slot; an advice about an empty slot shows all of them
        // instead.
        panel->showEquipments(onlyItsSlot ? config->genre : kAllSlots);
    }
}

void UiDuplicateResultFailPanel::checkJump(int category)
{
    static constexpr int kCollegeType = 2;
    // Set before the switch, so it holds for whichever case follows.
    hasJumped = true;
    // The finders fill these by reference. Their return values are not used here, as an id that is
    // still 0 already says that nothing was found.
    int heroId = 0, itemId = 0;
    switch (category) {
    case kFillTeam:
        if (UiHeroDeployPanel* formation = openFormation())
            formation->setActionButtonMode(UiHeroDeployPanel::kFightMode);
        break;
    case kStrongerTeam:
    case kStrongestTeam:
        openFormation();
        break;
    case kHeroLevel:
        checkJumpHeroLevelUpPanel(heroId);
        openHero(heroId, kLevelPage);
        break;
    case kHeroAdvance:
        checkJumpHeroAdvancePanel(heroId);
        openHero(heroId, kAdvancePage);
        break;
    case kResearch:
        if (auto* college = openPanel<UiBuildingColleagePanel>(kUiBuildingColleagePanel))
            college->setBuildingType(kCollegeType);
        break;
    case kEmptySlot:
        checkJumpEquipNull(heroId, itemId);
        openEquipment(heroId, itemId, false);
        break;
    case kBetterItem:
        checkJumpEquipChange(heroId, itemId);
        openEquipment(heroId, itemId, true);
        break;
    case kItemAdvance:
        checkJumpEquipAdvancePanel(itemId);
        if (auto* forge = openPanel<UiItemLevelUpPanel>(kUiItemLevelUpPanel)) {
            forge->setItemID(itemId);
            forge->showAdvancePage();
        }
        break;
    case kFortune:
        // Tested again on the click: a tip that merely filled a gap was never tested, and the
        // state may have changed since the tips were chosen.
        if (isAdviceDue(kFortune))
            openPanel(kUiFortunePanel);
        break;
    case kDraw:
        openPanel(kUiDrawCardMainPanel);
        break;
    default:
        break;
    }
}
