/*
 * Turns award records into lists without empty slots and shows them in rows of cells. The
 * awardsOf() forms all end in the one that takes three spans, and each cell is set by showAward(),
 * whose type test also decides whether it is visible. Names are written afterwards, since they are
 * read from the cells.
 */
#include "Game/Ui/Common/Cells/AwardRow.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "engine/widget/Text.h"

std::vector<AwardTriple> awardsOf(std::span<const int> types, std::span<const int> ids, std::span<const int> counts)
{
    std::vector<AwardTriple> awards;
    // types sets the length, so ids and counts must have at least as many entries.
    for (size_t slot = 0; slot < types.size(); ++slot) {
        if (types[slot] > 0)
            awards.push_back({ types[slot], ids[slot], counts[slot] });
    }
    return awards;
}

std::vector<AwardTriple> awardsOf(const AwardSlots& slots) { return awardsOf(slots.types, slots.ids, slots.counts); }

std::vector<AwardTriple> awardsOfRow(int awardId)
{
    const auto* row = findConfig<AwardConfig>(awardId);
    return row ? awardsOf(row->type, row->param, row->count) : std::vector<AwardTriple>();
}

int showAwards(std::span<UiAwardItem* const> cells, std::span<const AwardTriple> awards)
{
    size_t filled = 0;
    for (const AwardTriple& award : awards) {
        // Types 3, 0, 5 in four cells fill cells 0 and 1, and the loop below hides 2 and 3. Awards
        // beyond the last cell are dropped.
        if (award.type > 0 && filled < cells.size())
            showAward(cells[filled++], award);
    }
    for (UiAwardItem* cell : cells.subspan(filled))
        showAward(cell, {});
    return static_cast<int>(filled);
}

int showAwards(
    std::span<UiAwardItem* const> cells, std::span<engine::Text* const> names, std::span<const AwardTriple> awards)
{
    const int filled = showAwards(cells, awards);
    showAwardNames(cells, names);
    return filled;
}

void showAwardNames(std::span<UiAwardItem* const> cells, std::span<engine::Text* const> names)
{
    for (size_t i = 0; i < std::min(cells.size(), names.size()); ++i) {
        if (!names[i])
            continue;
        names[i]->setVisible(cells[i]->getShow());
        names[i]->setString(cells[i]->getShow() ? cells[i]->getAwardName() : "");
    }
}

engine::Text* findAwardName(const UiAwardItem* cell)
{
    return cell->getBoundNode()->find<engine::Text>("txt_award_name");
}

void showAward(UiAwardItem* cell, const AwardTriple& award)
{
    // Cleared first, so that neither a hidden cell nor a new award starts from the earlier one.
    cell->clear();
    if (award.type <= 0)
        return cell->hide();
    cell->setAward(award.type, award.awardId, award.count);
    cell->show();
}
