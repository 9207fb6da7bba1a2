/*
 * Shows the heroes of one march and counts down its remaining time. refreshPanel copies the heroes
 * out of the march's record, but the record itself is looked up again by id on each tick, so no
 * pointer to it is kept. When the lookup fails, the tick closes the panel.
 */
#include "Game/Ui/CountryWarPanel/MarchPanel.h"

#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopListItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

void MarchPanel::bindMembers()
{
    movementId = 0;
    heroes.clear();
    bindClose();
    bind(txtHeroCount, "txt_hero_count");
    bind(txtTime, "txt_time_des");
    bindList(rows, "list_items", [this](UiCountryWarMoveTroopListItem* row, int) { row->bindData(heroes); },
        { .gradual = true });
}

void MarchPanel::onShow() { observe(kSecondTick, &MarchPanel::onTimerRefresh); }

const MovementGroup* MarchPanel::findMarch() const { return countryWar().getMovementGroupById(movementId); }

void MarchPanel::refreshPanel(int newMovementId)
{
    movementId = newMovementId;
    // Emptied before the lookup, so an unknown march leaves no heroes of the previous one behind.
    heroes.clear();
    if (const MovementGroup* march = findMarch()) {
        // The count in the record is held to the size of its array, so a negative or too large one
        // can't read outside it.
        heroes.assign(march->heroes, march->heroes + std::clamp<int>(march->heroCount, 0, std::size(march->heroes)));
        refreshUi();
    }
}

void MarchPanel::refreshUi()
{
    if (!getRootNode())
        return;
    refreshBaseInfo();
    refreshHeroList();
}

void MarchPanel::refreshHeroList()
{
    setText(txtHeroCount, static_cast<int>(heroes.size()));
    rows->setCount(heroes.empty() ? 0 : 1); // a march has no more heroes than a row has cells
}

int MarchPanel::secondsLeft(const MovementGroup& march)
{
    // Widened to 64 bits before adding, so the sum of start and duration can't overflow an int.
    // The result is negative once the march is overdue.
    return static_cast<int>(int64_t { march.startTime } + march.duration - serverNow());
}

void MarchPanel::showTime(const MovementGroup& march) { setText(txtTime, TimeUtils::formatTime(secondsLeft(march))); }

void MarchPanel::onTimerRefresh()
{
    if (const MovementGroup* march = findMarch())
        showTime(*march);
    else
        popPanel();
}
