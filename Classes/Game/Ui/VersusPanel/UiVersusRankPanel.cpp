/*
 * Builds a ladder with one column for each rank, lets the player claim awards from it, and draws
 * his score as a bar across the columns. bindMembers() makes and names the columns, and later
 * refreshes find them again by name. A column reads the rank's row, the player's score and the
 * counters anew each time it is drawn, and keeps only its level. claim() notes the level in the
 * versus handler before it sends the request, and the next change of the player's attributes
 * redraws that column.
 */
#include "Game/Ui/VersusPanel/UiVersusRankPanel.h"

#include "Game/Data/VersusTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/UiTaskAwardItem.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/Ui/VersusPanel/VersusRules.h"

static const RegisterUi<UiVersusRankPanel> kRegistration(kUiVersusRankPanel);

static int countRanks()
{
    // The callers use 0 to this size less 1 as the ids of the ranks.
    return ConfigManager::sharedConfigManager()->getConfigSizeByGenre(DungeonRankConfig::kGenre);
}
static bool hasReached(const DungeonRankConfig& rank) { return player().attributes.versusScore >= rank.score; }
// The weekly slot needs this besides the rank itself.
static bool hasWeeklyAwards() { return player().getCounter(kCounterVersusWeekAward) >= 1; }
// Both the making and the finding of a column go through this, so the names agree.
static std::string columnName(int level) { return formatted("awardItem_%d", level); }

// --- A column

void UiVersusRankItem::onInit()
{
    bindParts(awards, "item_%d");
    bindAll(ticks, "Sprite_ok_%d");
    for (int slot = 0; slot < kSlots; ++slot) {
        // Slots start empty and hidden, as refreshItemInfo() shows just those whose award type is
        // not 0.
        awards[slot]->clear();
        awards[slot]->hide();
        bindTouchArea(touchAreas[slot], formatted("layout_touch_%d", slot), [this, slot] { claim(slot); }, kClickSound);
    }
}

void UiVersusRankItem::updateItemIndex(int rankLevel)
{
    level = rankLevel;
    refreshItemInfo();
}

void UiVersusRankItem::refreshItemInfo()
{
    static constexpr engine::Color kOutOfReach { 123, 123, 123, 255 };
    const auto* rank = findConfig<DungeonRankConfig>(level);
    showBanners(rank && hasReached(*rank));
    // Cleared before the early return and the skipped slots below, so that neither keeps a tick or
    // a touch area from an earlier drawing.
    setAllVisible(ticks, false);
    setAllVisible(touchAreas, false);
    if (!rank)
        return;
    setText(getWidget<engine::BitmapText>("fnt_Rank_name"), rank->name);
    setText(getWidget<engine::Text>("score"), rank->score);
    for (int slot = 0; slot < kSlots; ++slot) {
        const bool isWeekly = slot == kWeeklySlot;
        // The first three slots share counter1, which holds the slot taken plus 1; the weekly slot
        // has counter2. With counter1 at 2, slot 1 gets the tick and slots 0 to 2 can't be
        // touched, since taken is no longer 0.
        const int taken = player().getCounter(isWeekly ? rank->counter2 : rank->counter1); // the choice, from 1
        ticks[slot]->setVisible(taken == (isWeekly ? 1 : slot + 1));
        if (rank->awardType[slot] == 0)
            continue;
        // An award out of reach is still shown, but grey and without its touch area.
        const bool isEarned = hasReached(*rank) && (!isWeekly || hasWeeklyAwards());
        awards[slot]->setAward(rank->awardType[slot], rank->awardParam[slot], rank->awardCount[slot]);
        awards[slot]->show();
        awards[slot]->getBoundNode()->setColor(isEarned ? kPureWhite : kOutOfReach);
        awards[slot]->setMaskImgColor(isEarned ? kPureWhite : kOutOfReach);
        touchAreas[slot]->setVisible(isEarned && taken == 0);
    }
}

void UiVersusRankItem::showBanners(bool isReached)
{
    showFrame(getWidget<engine::ImageView>("Image_top"),
        isReached ? "task/Task_everyday_common.png" : "task/Task_everyday_common_normal.png");
    showFrame(getWidget<engine::ImageView>("Image_bto"),
        isReached ? "task/Task_everyday_moon.png" : "task/Task_everyday_moon_normal.png");
}

void UiVersusRankItem::claim(int slot)
{
    // The row and the score are looked up again at the time of the click, as they may differ from
    // those last drawn.
    const auto* rank = findConfig<DungeonRankConfig>(level);
    if (!rank || !hasReached(*rank))
        return;
    ticks[slot]->setVisible(true);
    const bool isWeekly = slot == kWeeklySlot;
    // One claim uses up all three ordinary slots, because they read the same counter.
    if ((isWeekly && !hasWeeklyAwards()) || player().getCounter(isWeekly ? rank->counter2 : rank->counter1) > 0)
        return;
    beginWait();
    // refreshOneItem() reads this to know which column to redraw. An ordinary claim also sends
    // slot + 1, so slot 0 goes out as 1, the same numbering that counter1 is compared with.
    versus().chosenRankAward = level;
    if (isWeekly)
        versus().requestRecvDungeonRankAwardWeek(level);
    else
        versus().requestRecvDungeonRankAward(level, slot + 1);
}

// --- The ladder

void UiVersusRankPanel::loadUiTypeConfiguration()
{
    setStyle({ .adaptIPhoneX = true, .sheets = { "ui/task/task.plist" } });
}

void UiVersusRankPanel::bindMembers()
{
    static constexpr float kColumnWidth = 180, kHeight = 674;
    bindClose();
    bind(ladder, "scrollview");
    setText(getWidget<engine::BitmapText>("fnt_Rank"), nameOfRow<DungeonRankConfig>(player().attributes.dungeonLevel));
    setText(getWidget<engine::Text>("txt_No."), player().attributes.versusScore);

    // The bar runs from the middle of the first column to that of the last.
    const float width = static_cast<float>(countRanks()) * kColumnWidth;
    auto* bar = getWidget<engine::LoadingBar>("bar_progress_receive");
    // With 10 ranks the width is 1800, the bar 1620 and its background 1614. With none, width less
    // a column would be negative, hence the 0.
    getWidget("bar_progress_bg")->setContentSize({ std::max(width - kColumnWidth - 6, 0.f), 20 });
    bar->setContentSize({ std::max(width - kColumnWidth, 0.f), 16 });
    // The columns are equally wide whatever their scores, so the percentage has to count rungs and
    // not points.
    bar->setPercent(static_cast<float>(calcDungeonRankProgressPercent()));

    ladder->setInnerContainerSize({ width, kHeight });
    for (int level = 0; level < countRanks(); ++level) {
        auto* column = makeComponent<UiVersusRankItem>();
        // refresh() and refreshOneItem() depend on this name.
        column->setName(columnName(level));
        column->setPositionX(static_cast<float>(level) * kColumnWidth);
        ladder->addChild(column);
        column->updateItemIndex(level);
    }
}

void UiVersusRankPanel::onShow() { observe(kPlayerAttributesChanged, &UiVersusRankPanel::refreshOneItem); }

void UiVersusRankPanel::refresh()
{
    // Relies on bindMembers() having made a column for each of these levels.
    for (int level = 0; level < countRanks(); ++level)
        ladder->find<UiVersusRankItem>(columnName(level))->refreshItemInfo();
}

void UiVersusRankPanel::refreshOneItem()
{
    // A chosen level without a column redraws nothing.
    if (auto* column = ladder->find<UiVersusRankItem>(columnName(versus().chosenRankAward)))
        column->refreshItemInfo();
}

int UiVersusRankPanel::calcDungeonRankProgressPercent()
{
    std::vector<int> rungs;
    // Ids without a row add no rung. The order doesn't matter, as ladderPercent() sorts.
    for (int level = 0; level < countRanks(); ++level)
        if (const auto* rank = findConfig<DungeonRankConfig>(level))
            rungs.push_back(rank->score);
    return ladderPercent(std::move(rungs), player().attributes.versusScore);
}
