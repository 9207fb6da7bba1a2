/*
 * Fills the blocks that battle reports share: two sides with troops and heroes, awards, outcome
 * marks and the queues of a city. A panel first calls a block's bind method, which looks up the
 * widgets and hides cells and marks, and then its show method, which reveals what the data fills.
 * The two halves meet in the member arrays, and the label table chosen in bindSides serves both
 * showSides and the soldiers' hint.
 */
#include "Game/Ui/DuplicateResultPanel/BattleReportPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/UiCaptureResultHeroItem.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

static constexpr int kStreakFormat = 408;

// --- The two sides

void BattleReportPanel::bindSides(const TroopLabels& labels)
{
    // Keeps the address and not a copy, so the label table must live as long as the panel.
    troopLabels = &labels;
    bindParts(ownHeroes, "self_hero_%d");
    bindParts(enemyHeroes, "enemy_hero_%d");
    setAllVisible(ownHeroes, false);
    setAllVisible(enemyHeroes, false);
    if (engine::Timeline* animation = getTimeline()) {
        animation->setFrameEventCallback([this](const std::string& event) {
            // The call is virtual and reaches the derived panel's override; the base version does
            // nothing.
            if (event == "doLoadingBarAnimation")
                refreshBattleStatistics(false);
        });
    }
}

static std::span<const BattleHeroStat::Hero> heroesOf(const BattleHeroStat& side)
{
    return std::span(side.heroes, side.count);
}

static void showHeroes(std::span<UiCaptureResultHeroItem* const> rows, const BattleHeroStat& side)
{
    // Needs at least side.count rows, since the row moves on with each hero. Rows past the count
    // keep the state they had.
    for (auto row = rows.begin(); const BattleHeroStat::Hero& hero : heroesOf(side)) {
        (*row)->loadData(hero.heroType, hero.grade, hero.level, hero.tactic, hero.maxLife, hero.life);
        (*row++)->show();
    }
}

void BattleReportPanel::showSides(const BattleOutcome& outcome, int sideFlag)
{
    // A flag of 1 makes own 1 and enemy 0. The local array then has the own side first, in the
    // order of the label table.
    const int own = sideFlag != 0 ? 1 : 0, enemy = 1 - own;
    BattleOutcome::Troops troops[] = { outcome.troops[own], outcome.troops[enemy] };
    if (lastBattleType() == kMercenaryBattle) { // they bring their own soldiers
        troops[0].deployed = 0;
        // Changes the local copy and not the record: heroes with a maxLife of 1200, 800 and 1000
        // show 3000 deployed.
        for (const BattleHeroStat::Hero& hero : heroesOf(outcome.heroes[own]))
            troops[0].deployed += hero.maxLife;
    }
    showNumber("fnt_self_fighting", outcome.fightings[own]);
    showNumber("fnt_enemy_fighting", outcome.fightings[enemy]);
    for (int side = 0; side < 2; ++side) {
        const auto& [deployed, injured, third] = (*troopLabels)[side];
        showNumber(deployed, troops[side].deployed);
        showNumber(injured, troops[side].injured);
        showNumber(third, troops[side].dead);
    }
    showHeroes(ownHeroes, outcome.heroes[own]);
    showHeroes(enemyHeroes, outcome.heroes[enemy]);
}

/// The watcher's layout has plain texts where the others have bitmap ones.
void BattleReportPanel::showNumber(const char* label, int number)
{
    if (auto* plain = findWidget<engine::Text>(label))
        setText(plain, number);
    else
        setText(getWidget<engine::BitmapText>(label), number);
}

void BattleReportPanel::showSystemSoldiersHint()
{
    static constexpr float kGap = 10;
    const int type = lastBattleType();
    const engine::Node* number = getWidget((*troopLabels)[0][0]);
    engine::Node* hint = getWidget("fnt_tips_system_soldiers");
    hint->setVisible(type == kBarbarianBattle || type == kTransferBattle || type == kGatherBattle);
    // Reads the number's present width, so the number has to be set before. A width of 85 at scale
    // 0.5 and a position of 100.6 give 42 + 100 + 10 = 152.
    hint->setPositionX(
        std::trunc(number->getContentSize().width * number->getScaleX()) + std::trunc(number->getPositionX()) + kGap);
}

// --- Awards

void BattleReportPanel::bindAwards(AwardNames place)
{
    bindParts(awards, "award_%d");
    if (place == AwardNames::Beside)
        bindAll(txtAwardNames, "txt_name_%d");
    for (size_t i = 0; place == AwardNames::Inside && i < awards.size(); ++i)
        hold(txtAwardNames[i], findAwardName(awards[i]));
    setAllVisible(awards, false);
    showAwardNames(awards, txtAwardNames);
}

/// What has no name is not shown, and uses up no cell.
int BattleReportPanel::fillAwardCells(std::span<const AwardExtEntry> entries)
{
    static constexpr int kLastAwardType = 22;
    size_t filled = 0;
    for (const AwardExtEntry& entry : entries) {
        if (entry.type < 1 || entry.type > kLastAwardType || filled == awards.size())
            continue;
        // The cell is filled first because the name is read from it. An entry without a name
        // leaves filled unchanged and the next one overwrites it: of three entries with the second
        // unnamed, cells 0 and 1 stay shown and 2 is returned.
        showAward(awards[filled], { entry.type, entry.awardId, entry.count });
        if (!awards[filled]->getAwardName().empty())
            ++filled;
    }
    // This also hides a cell that a final unnamed entry has filled.
    setAllVisible(std::span(awards).subspan(filled), false);
    return static_cast<int>(filled);
}

int BattleReportPanel::showAwardRow(std::span<const AwardExtEntry> entries)
{
    const int filled = fillAwardCells(entries);
    showAwardNames(awards, txtAwardNames);
    return filled;
}

void BattleReportPanel::showRewardCells() { fillAwardCells(battle().reward.awards); }

void BattleReportPanel::centreAwards(int count)
{
    engine::Node* row = findWidget("node_awards");
    if (!row || count >= std::ssize(awards))
        return;
    const engine::Node* first = awards[0]->getBoundNode();
    const float width = first->getContentSize().width;
    const float gap = awards[1]->getBoundNode()->getPositionX() - first->getPositionX() - width;
    // Half the root's width is taken as a world position and brought into the space of the row's
    // parent. The y comes from the row itself, so its height stays.
    const engine::Vec2 centre
        = row->getParent()->toNodeSpace({ getRootNode()->getContentSize().width / 2, row->toWorldSpace({}).y });
    const auto cells = static_cast<float>(count);
    // Cells 100 wide with gaps of 20 make three of them take 340, so the row starts 170 left of
    // the centre.
    row->setPosition(centre.x - (width * cells + gap * (cells - 1)) / 2, centre.y);
}

// --- The outcome

void BattleReportPanel::bindOutcomeMarks()
{
    bindAll(outcomeMarks, { "img_enemy_withdraw", "img_enemy_offline", "img_enemy_cityfall" });
    setAllVisible(outcomeMarks, false);
    if (engine::Node* hint = findWidget("txt_lose_side_retreat_hint"))
        hint->setVisible(false);
}

void BattleReportPanel::showOutcomeMarks(int result, int end)
{
    // The first mark belongs to kEnemyWithdrew and the following ends take the next ones in order.
    // Another result or an earlier end gives -1, which is no mark's index.
    showOneOf(outcomeMarks, result == 0 && end >= kEnemyWithdrew ? end - kEnemyWithdrew : -1);
}

void BattleReportPanel::showWinOrLoss(int streak)
{
    const bool isWon = isLastBattleWon();
    getWidget("node_win_info")->setVisible(isWon);
    getWidget("node_lose_info")->setVisible(!isWon);
    if (isWon) {
        // The count appears from the second win in a row; a streak of 1 or less gets the plain
        // text.
        setText(getWidget<engine::BitmapText>("fnt_win_times"),
            streak > 1 ? formatText(kStreakFormat, streak) : gameText(kWonText));
    }
}

// --- The city that is fought for

void BattleReportPanel::bindCityQueues()
{
    bindPart(guardBar, "node_guard_queue_progress_bar");
    bindPart(stationBar, "node_station_queue_progress_bar");
}

bool BattleReportPanel::showCityQueues(int guards, int quartered)
{
    CountryWarProcessor& war = countryWar();
    const S2CCountryCityInfo* info = war.getCountryCityInfoByCityId(war.currentCityId);
    if (!info)
        return false;
    const auto* city = findConfig<CityConfig>(war.currentCityId);
    if (const auto* slot = city ? findConfig<SlotConfig>(city->cityType, war.currentSlot) : nullptr)
        setText(getWidget<engine::BitmapText>("fnt_attack_info"), formatted("%s-%s", city->name, slot->slotName));
    setText(getWidget<engine::Text>("txt_city_camp"), campName(info->holderCamp));
    // Without a config for this kind and level, the queue labels and bars keep their old content,
    // and the answer is still true.
    if (const auto* level = findConfig<CityLevelConfig>(info->cityKind, info->level)) {
        const auto showQueue = [this](const char* label, UiSegmentProgressBar* bar, int count, int limit) {
            setText(getWidget<engine::Text>(label), formatted("%d/%d", count, limit));
            bar->apply(count, limit, kSegmentBlue);
        };
        showQueue("txt_guard_queue_count_progress", guardBar, guards, level->garrisonLimit);
        showQueue("txt_station_queue_count_progress", stationBar, quartered, level->quarterLimit);
    }
    return true;
}
