/*
 * Raises a hero by one grade in exchange for other heroes and copper. refresh draws the hero,
 * stores in needs what the step takes and fits the slots to it; from there every change of the
 * slots runs through onSlotsChanged, which lists the candidates anew and decides whether the
 * button is enabled. A tap on a candidate arrives as kAdvanceMaterialChosen with its row. The
 * button leads through requireConditions to advance, which sends the heroes in the slots, perhaps
 * after a question. The answer comes back as kHeroAdvanced, empties the slots and draws the page
 * again.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroAdvancePage.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroAdvanceDescPanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroListItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/HeroOperatePanel/UiHeroSummary.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kLevelTooLowFormat = 47;
static constexpr int kHighestGradeText = 640;
static constexpr int kOnlyMaterialText = 741;
static constexpr int kAllyText = 1485;
static constexpr int kMaterialOrder = 2; // of the handler

// Used both for the label and for the check before the advance, so that the two cannot disagree.
static int followerLevelFor(int grade) { return neededFollowerLevel(grade, &FollowerLevelConfig::heroGrade); }

/// Null without the hero, or without a row for his grade.
static const HeroGradeConfig* stepOf(const HeldHero& hero)
{
    return hero ? findConfig<HeroGradeConfig>(hero.entry->grade) : nullptr;
}

static void openHeroTags()
{
    if (!GameManager::getInstance()->isInStage(kBattleStage)) // there, the way home lies below
        UiManager::getInstance()->closeNormalPanels();
    if (auto* tags = openPanel<UiHeroTagPanel>(); tags && !tags->hasTag())
        tags->updateTagSelected(); // it would be blank at its first opening
}

void UiHeroOperateHeroAdvancePage::onInit()
{
    bindMaterialPage(UiHeroOperateHeroListItem::kAdvanceList, "txt_empty");
    bind(nodeBlank, "node_blank");
    bind(txtCost, "txt_coin");
    bind(txtLevelNeed, "txt_lv_need");
    bind(txtFollowerNeed, "txt_follower_need");
    bind(txtGrade, "txt_grade_now");
    bind(txtNextGrade, "txt_grade_next");
    bindAll(nextGradeNotes, { "txt_lv_need_tips", "txt_consume_tips" });
    bindAll(highestGradeNotes, { "txt_grade_max", "txt_reach_max_grade" });
    bindAll(advanceOrNote, { "node_cangrade", "txt_material_grade_item" });
    bindAll(txtSlotTypes, "txt_requred_heroName_%d");
    bindAll(txtSlotGrades, "txt_requred_grade_%d");
    bindAll(imgSlotDegrees, "img_degree_%d", 1);
    bindAll(hints, "spr_put_%d", 1);
    // No hero is set yet, and with no candidates no hint blinks.
    showSlotHints(0, 0);
    bindClick("btn_quick_put", [this] { onClickedBtn(kListAdvances); });
    bindClick(btnAdvance, "btn_advance", [this] { onClickedBtn(kAdvance); });
    bindClick("layout_to_follower", openHeroTags, kNoSound);
    observe(kHeroAdvanced, &UiHeroOperateHeroAdvancePage::onAdvanceHeroResult);
    observe(kAdvanceMaterialChosen, &UiHeroOperateHeroAdvancePage::onClickedHero);
    observe(kEconomyChanged, &UiHeroOperateHeroAdvancePage::onEconomyChange);
}

void UiHeroOperateHeroAdvancePage::onShow()
{
    UiHeroMaterialPage::onShow();
    // Stays off until onSlotsChanged finds every needed slot filled.
    btnAdvance->setEnabled(false);
}

// --- Drawing ---

void UiHeroOperateHeroAdvancePage::refresh()
{
    const HeldHero hero = findHeldHero(heroId);
    if (!hero)
        return;
    const int grade = hero.entry->grade;
    const bool canRise = grade < kHighestHeroGrade;
    gotoFrameAndPause(canRise ? 0 : kHighestFrame);
    showGrades(grade);
    // At the highest grade there is no next one to compare with, so his present grade is passed
    // instead.
    showHero(hero, hero.entry->level, canRise ? grade + 1 : grade);
    if (const HeroGradeConfig* step = stepOf(hero))
        showConditions(hero, *step);
    // Has to come before onSlotsChanged, which reads needs to tell which slots count and which
    // heroes fit them.
    prepareSlots(advanceNeeds(*hero.config, grade));
    showOneOf(advanceOrNote, hero.config->breed == kMaterialBreed ? 1 : 0);
    onSlotsChanged();
}

void UiHeroOperateHeroAdvancePage::showGrades(int grade)
{
    // The notes follow the table: without a row for grade + 1 those of the highest grade are
    // shown.
    const bool hasNext = findConfig<HeroGradeConfig>(grade + 1);
    setText(txtGrade, nameOfGrade(grade));
    setText(txtNextGrade, nameOfGrade(grade + 1));
    setAllVisible(nextGradeNotes, hasNext);
    setAllVisible(highestGradeNotes, !hasNext);
}

void UiHeroOperateHeroAdvancePage::showConditions(const HeldHero& hero, const HeroGradeConfig& step)
{
    setText(txtLevelNeed, formatText(kNeedsLevelFormat, step.level));
    markShortage(txtLevelNeed, hero.entry->level < step.level);
    showFollowerNeed(txtFollowerNeed, followerLevelFor(hero.entry->grade));
    const int cost = advanceCost(*hero.config, step);
    setText(txtCost, cost);
    markShortage(txtCost, ownCopper() < cost);
}

/// What the player has put in stays while it can be used and the hero wants the same.
void UiHeroOperateHeroAdvancePage::prepareSlots(const AdvanceNeeds& wanted)
{
    // The new needs are stored and the old ones compared in one step. If they differ, no material
    // is looked up and the loop clears each cell; if they are the same, a cell is cleared only
    // when its hero is gone or is now refused.
    const bool isSame = std::exchange(needs, wanted) == wanted;
    for (int slot = 0; slot < kMaterialSlots; ++slot) {
        UiHeroRectangeItem* cell = slots[slot];
        const HeroEntry* material = isSame ? heroBag().getHeroEntryById(cell->getHeroID()) : nullptr;
        // The slots for a quality come first and the one for his own type follows them. With
        // qualitySlots 1 and an ownType, slot 0 takes the quality and slot 1 the type.
        const bool isQualitySlot = slot < needs.qualitySlots;
        // A cell keeps what it required, so each is told all of it.
        cell->setRequiredHeroDegreeAndGrade(isQualitySlot ? needs.grade : -1, isQualitySlot ? needs.degree : -1);
        cell->setRequiredHeroType(needs.isTypeSlot(slot) ? needs.ownType : 0);
        if (material && materialRefusal(*material) == 0)
            cell->setHeroID(material->heroId);
        else
            cell->clear();
        cell->setVisible(slot < needs.countSlots());
    }
}

bool UiHeroOperateHeroAdvancePage::isEmpty(int slot) const { return slots[slot]->getHeroID() < 1; }

// False for a count of 0, so a caller who must not take "no slots" for "all filled" has to test
// the count too, as onSlotsChanged does.
bool UiHeroOperateHeroAdvancePage::hasEmptySlot(int count) const
{
    return std::any_of(
        slots.begin(), slots.begin() + count, [](const UiHeroRectangeItem* slot) { return slot->getHeroID() < 1; });
}

void UiHeroOperateHeroAdvancePage::refreshHeroList()
{
    if (heroId < 0)
        return;
    const HeldHero advancing = findHeldHero(heroId);
    const bool canAdvance = advancing && advancing.config->breed != kMaterialBreed;
    // ownType is tested before the slot: without a type slot, qualitySlots may be an index that no
    // slot has.
    const bool isTypeSlotOpen = canAdvance && needs.ownType > 0 && isEmpty(needs.qualitySlots);
    const bool isQualitySlotOpen = canAdvance && hasEmptySlot(needs.qualitySlots);
    int typeCandidates = 0;
    int qualityCandidates = 0;
    // The filter also counts. A hero of his own type who has the wanted quality as well adds to
    // both counts while both kinds of slot are open, yet he is listed once. When the slots of a
    // kind are full, its heroes drop out of the list.
    showMaterials(listHeroes(kMaterialOrder, [&](const HeroEntry& hero) {
        const bool fitsType = isTypeSlotOpen && hero.heroType == needs.ownType && isAvailable(hero);
        const bool fitsQuality = isQualitySlotOpen && needs.fitsQuality(hero) && isAvailable(hero);
        typeCandidates += fitsType;
        qualityCandidates += fitsQuality;
        return fitsType || fitsQuality;
    }));
    nodeBlank->setVisible(materialIds.empty());
    showSlotHints(typeCandidates, qualityCandidates);
}

/// An empty slot says what it takes, and only as many blink as there are heroes for them.
void UiHeroOperateHeroAdvancePage::showSlotHints(int typeCandidates, int qualityCandidates)
{
    const auto* ownType = findConfig<HeroConfig>(needs.ownType);
    for (int slot = 0; slot < kMaterialSlots; ++slot) {
        const bool wantsType = ownType && needs.isTypeSlot(slot) && isEmpty(slot);
        const bool wantsQuality = slot < needs.qualitySlots && isEmpty(slot);
        txtSlotTypes[slot]->setVisible(wantsType);
        txtSlotGrades[slot]->setVisible(wantsQuality);
        setText(txtSlotTypes[slot], nameOfHeroType(needs.ownType));
        setText(txtSlotGrades[slot], nameOfGrade(needs.grade));
        // wantsType is true only with a config, so ownType is not null where its degree is read.
        showFrame(imgSlotDegrees[slot],
            g_HeroRarityResSmall[wantsType ? ownType->degree
                    : wantsQuality         ? needs.degree
                                           : -1]);
        // The count goes down only at an empty quality slot. With two such slots and one
        // candidate, the first sees 1 and blinks, the second sees 0 and stays still.
        blinkHint(hints[slot], wantsType ? typeCandidates > 0 : wantsQuality && qualityCandidates-- > 0);
    }
}

// --- What the player does ---

void UiHeroOperateHeroAdvancePage::onClickedHero(const int& row)
{
    if (const HeroEntry* hero = heroBag().getHeroEntryById(heroId); hero && hero->grade >= kHighestHeroGrade)
        return showMessageWarn(kHighestGradeText);
    const HeroEntry* material = takeFromRow(row);
    if (!material)
        return;
    // The type slot is served first, even if the hero would also suit a quality slot, because
    // nobody but a hero of that type can fill it. Once it is taken, he goes among the quality
    // slots.
    if (needs.ownType > 0 && material->heroType == needs.ownType && isEmpty(needs.qualitySlots))
        slots[needs.qualitySlots]->setHeroID(material->heroId);
    else
        putIntoSlot(material->heroId, needs.qualitySlots);
    onSlotsChanged();
}

void UiHeroOperateHeroAdvancePage::onSlotsChanged()
{
    refreshHeroList();
    btnAdvance->setEnabled(needs.countSlots() > 0 && !hasEmptySlot(needs.countSlots()));
}

void UiHeroOperateHeroAdvancePage::onClickedBtn(int action)
{
    const HeldHero hero = findHeldHero(heroId);
    if (hero && action == kListAdvances)
        openPanel(&UiHeroOperateHeroAdvanceDescPanel::setHeroType, hero.config->id);
    else if (hero && action == kAdvance && requireConditions(hero))
        advance(hero.config->id);
}

// The first condition that fails ends the chain, so the player is not told of several at once.
// Level, follower level and copper come from the table row of his grade; without a row they are
// not asked for. Copper is looked at only when the follower level suffices.
bool UiHeroOperateHeroAdvancePage::requireConditions(const HeldHero& hero) const
{
    const HeroEntry& entry = *hero.entry;
    const HeroGradeConfig* step = stepOf(hero);
    if (entry.supportId >= 1)
        showMessageWarn(kAllyText);
    else if (entry.grade >= kHighestHeroGrade)
        showMessageWarn(kHighestGradeText);
    else if (hero.config->breed == kMaterialBreed)
        showMessageWarn(kOnlyMaterialText);
    else if (step && entry.level < step->level)
        showMessageWarnFormat(kLevelTooLowFormat, step->level);
    else
        return !step
            || (requireFollowerLevel(followerLevelFor(entry.grade)) && requireCopper(advanceCost(*hero.config, *step)));
    return false;
}

void UiHeroOperateHeroAdvancePage::advance(int heroType)
{
    if (hasEmptySlot(needs.countSlots()))
        return showMessageWarn(kSlotEmptyText);
    GradeOfferingsList list {};
    list.count = packIds(getSlotIds(), list.heroIds, -1);
    // Holds copies of the hero's id and the list, since confirm may call it after this method has
    // returned and its locals are gone. It also keeps the request to the hero who was asked about
    // if the page has moved on to another.
    const auto send = [id = heroId, list] {
        beginWait();
        heroBag().requestAdvanceHero(id, &list);
    };
    // The first material that raises a question stops the loop, and agreeing to that one question
    // sends the whole list. Without a question the request goes out below.
    for (int slot = 0; slot < needs.countSlots(); ++slot) {
        const HeroEntry* material = heroBag().getHeroEntryById(slots[slot]->getHeroID());
        if (const std::string question = material ? advanceQuestion(needs, slot, heroType, *material) : "";
            !question.empty())
            return confirm(question, send);
    }
    if (list.count > 0)
        send();
}

// --- Answers ---

void UiHeroOperateHeroAdvancePage::onAdvanceHeroResult()
{
    endWait();
    playSound(kAdvanceSound);
    clearSlots(); // he may want the same again
    refresh();
    summary->getCard()->playadvanceEffect();
    post(kHeroDotsChanged);
}

// Marks only the price anew, so the slots and the list stay as the player left them. stepOf
// answers null for a missing hero, which guards the use of his config.
void UiHeroOperateHeroAdvancePage::onEconomyChange()
{
    const HeldHero hero = findHeldHero(heroId);
    if (const HeroGradeConfig* step = stepOf(hero))
        markShortage(txtCost, ownCopper() < advanceCost(*hero.config, *step));
}
