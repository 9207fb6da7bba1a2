/*
 * Fills the rows of the sweep panel: one for each battle, one for a hero's gain, and a summary
 * with the total awards and experience. The cells start hidden or empty, and the caller fills them
 * by index. In the summary, setTotalHeroExp passes the squad to the hero rows and then starts the
 * level-up effects for all of them together.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepItem.h"

#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/Screen.h"

void UiDuplicateSweepItem::onInit()
{
    bind(txtTitle, "txt_title");
    bind(txtExp, "txt_exp");
    bindParts(awards, "node_reward_%d");
    setAllVisible(awards, false);
    playUiAnimation("animation0", false);
}

void UiDuplicateSweepItem::setTimes(int battle)
{
    static constexpr int kFirstBattleText = 560, kNamedBattles = 20;
    // The titles of the first 20 battles are consecutive texts: battle 1 uses 560 and battle 20
    // uses 579. From 21 on, or below 1, the bare number is shown.
    if (battle >= 1 && battle <= kNamedBattles)
        setText(txtTitle, gameText(kFirstBattleText + battle - 1));
    else
        setText(txtTitle, battle);
}

void UiDuplicateSweepItem::showRoleExperience(int experience) { setText(txtExp, experience); }

// Writes to the same label as showRoleExperience, so the later call of the two decides what is
// seen.
void UiDuplicateSweepItem::setExp(int experience)
{
    static constexpr int kExperienceFormat = 35;
    setText(txtExp, formatText(kExperienceFormat, experience));
}

UiAwardItem* UiDuplicateSweepItem::getAwardItem(int index) const
{
    // An index outside the row gives null, which updateAwardItem takes as nothing to do.
    return index >= 0 && index < std::ssize(awards) ? awards[index] : nullptr;
}

void UiDuplicateSweepItem::updateAwardItem(int index, int type, int id, int count)
{
    UiAwardItem* cell = getAwardItem(index);
    if (!cell)
        return;
    showAward(cell, { type, id, count });
    // The name label is optional, so an award is shown even where the cell has none.
    if (engine::Text* name = findAwardName(cell))
        setText(name, cell->getAwardName());
}

// --- A hero's gain

void UiDuplicateSweepHeroExpItem::onInit()
{
    bind(bar, "bar_progress");
    bind(txtExp, "txt_exp");
    bindPart(hero, "heroRectangeItem");
    hero->setShowGruopInfo(false);
}

void UiDuplicateSweepHeroExpItem::setHeroID(int heroId) { hero->setHeroID(heroId); }
int UiDuplicateSweepHeroExpItem::getHeroID() const { return hero->getHeroID(); }
void UiDuplicateSweepHeroExpItem::setExpProgress(float percent) { bar->setPercent(percent); }
float UiDuplicateSweepHeroExpItem::getExp() const { return bar->getPercent(); }
void UiDuplicateSweepHeroExpItem::playLevelupEffect() { hero->playLevelUpEffect(); }

void UiDuplicateSweepHeroExpItem::setTotalExpValue(int experience)
{
    setText(txtExp, formatted("+%d", experience));
    // The bar is worked out for the hero in the cell, so setHeroID must come before this call.
    showExperienceGain(bar, getHeroID(), experience);
}

// --- The summary

void UiDuplicateSweepFinishItem::onInit()
{
    bind(txtExp, "txt_exp");
    bindParts(awards, "award_%d");
    bindAll(txtNames, "txt_name_%d");
    showAwards(awards, txtNames, {});
    bindParts(heroes, "node_hero_%d");
    setAllVisible(heroes, false);
    playUiAnimation("animation0", false);
}

void UiDuplicateSweepFinishItem::setAward(int index, int type, int id, int count)
{
    // A type below 1 means no award, and the cell then stays as it was.
    if (index < 0 || index >= kCells || type < 1)
        return;
    showAward(awards[index], { type, id, count });
    // The spans of length 1 limit the call to this award and its name, leaving the neighbours
    // alone.
    showAwardNames(std::span(awards).subspan(index, 1), std::span(txtNames).subspan(index, 1));
}

void UiDuplicateSweepFinishItem::setTotalRoleExp(int experience) { setText(txtExp, formatted("+%d", experience)); }

void UiDuplicateSweepFinishItem::setTotalHeroExp(int experience)
{
    std::vector<UiHeroRectangeItem*> portraits;
    for (const DeployCell& place : getOwnSquad()) {
        // The number of portraits so far is also the index of the next free row: the first hero
        // takes row 0, the second row 1.
        UiDuplicateSweepHeroExpItem* hero = heroes[portraits.size()];
        hero->show();
        hero->setHeroID(place.item.heroId);
        // Each hero is given the full amount; it is not split among the squad.
        hero->setTotalExpValue(experience);
        portraits.push_back(hero->getHeroCell());
    }
    // The effects start after the loop, when the portraits of the whole squad are set and
    // collected.
    playLevelUpEffects(this, portraits, experience);
}
