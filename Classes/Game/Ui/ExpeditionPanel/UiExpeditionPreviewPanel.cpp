/*
 * Fills the window for one expedition stage from two sources: the stage texts come from the config
 * tables, by the chapter and stage ids that campaign() holds, and the enemy cells from the record
 * handed to setAwardData. The panel keeps that record and redraws only if the layout is loaded, so
 * the record may also come earlier. The fight button leads to the formation window, with a
 * question in between when the hero bag is full.
 */
#include "Game/Ui/ExpeditionPanel/UiExpeditionPreviewPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Tips/UiItemTipsPanel.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiExpeditionPreviewPanel> kRegistration(kUiExpeditionPreviewPanel);

static void openFormation()
{
    if (auto* formation = openPanel<UiHeroDeployPanel>(kUiHeroDeployPanel)) {
        formation->bindData(kExpeditionMission, -1, 0, 0, -1, -1, -1);
        formation->setActionButtonMode(UiHeroDeployPanel::kFightMode);
    }
}

static void askToFight()
{
    static constexpr int kFullHeroBag = 300, kBagFullText = 1577;
    // 299 heroes open the formation at once, 300 ask first. The full bag doesn't forbid the fight,
    // as openFormation is what the confirmation is given to run.
    if (heroBag().getHeroCount() < kFullHeroBag)
        openFormation();
    else
        confirm(kBagFullText, &openFormation);
}

void UiExpeditionPreviewPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur }); }

void UiExpeditionPreviewPanel::bindMembers()
{
    bindClose();
    bindClick("btn_fighting", &askToFight);
    bindParts(cells, "node_enemy_%d");
}

/// The home city opens the panel again after the battle, but its stage is fought.
void UiExpeditionPreviewPanel::onShow()
{
    playUiAnimation("animation0", true);
    observe(kStageStarted, &popPanel);
}

void UiExpeditionPreviewPanel::setExpedition(int chapterId, int stageId)
{
    for (const SpecialStageConfig* stage : expeditionStagesOf(chapterId)) {
        // Without a root node there are no widgets to write to, so each stage is passed over. A
        // stage id that the chapter lacks leaves the texts as they were.
        if (stage->stageId != stageId || !getRootNode())
            continue;
        const auto* hero = findConfig<HeroConfig>(stage->heroType);
        setText(getWidget<engine::BitmapText>("fnt_title"), stage->stageName);
        setText(getWidget<engine::Text>("txt_desc"), stage->desc);
        // A hero type without a config empties the line, so that the name from an earlier stage
        // doesn't stay.
        setText(getWidget<engine::Text>("txt_confirm_drop"), hero ? hero->name : "");
        return;
    }
}

void UiExpeditionPreviewPanel::setAwardData(const S2CSpecialEnemyHeros& record)
{
    enemies = record;
    if (getRootNode())
        refresh();
}

void UiExpeditionPreviewPanel::refresh()
{
    setExpedition(campaign().specialChapterId, campaign().specialStageId);
    for (int i = 0; i < std::ssize(cells); ++i) {
        // The entry is referenced before count is checked, so heroes needs a slot for each of the
        // five cells. With a count of 3 the cells 3 and 4 are hidden, and so is a cell whose hero
        // type is 0.
        const SpecialEnemyHero& enemy = enemies.heroes[i];
        const bool isThere = i < enemies.count && enemy.heroType > 0;
        cells[i]->setVisible(isThere);
        if (isThere)
            cells[i]->updateItem(enemy.heroType, enemy.grade, enemy.level);
    }
}

// --- An enemy

void UiExpeditionEnemyItem::updateItem(int type, int grade, int level)
{
    if (const HeroConfig* hero = showHero(type, grade, level))
        setText(getWidget<engine::Text>("txt_name"), hero->name);
}

void UiExpeditionEnemyItem::explain(const HeroConfig& hero)
{
    auto* tips = openPanel(&UiItemTipsPanel::setAward, kAwardHero, hero.id, 0);
    if (!tips)
        return;
    tips->setTitle(hero.name);
    tips->setDesc(hero.clientDesc);
    // The line counts from 0 and the argument after it from 1: power goes in as 0 and 1, intel as
    // 1 and 2, milit as 2 and 3.
    for (int line = 0; const int value : { hero.power, hero.intel, hero.milit }) {
        tips->setProperty(line, line + 1, value);
        ++line;
    }
    tips->setTipsPosition(layoutTouch);
}
