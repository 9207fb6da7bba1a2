/*
 * The hand book's page of heroes whose souls the player holds, with a filter by soldier kind and
 * the details of the chosen hero. The shared page drives it through the overrides here: listTypes
 * says what to show, recipeOf what composing takes, and requestCompose sends the order. When the
 * server answers, onSoulComposed shows the new hero's card and then lets the shared page finish.
 */
#include "Game/Ui/HandBookPanel/UiHandBookHeroPage.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/UiHeroDetails.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "Game/Ui/HandBookPanel/HandBookCells.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kTooFewSoulsText = 26;

static constexpr float kRelationHeights[] = { 58, 58, 86, 114, 142, 170 };
static constexpr UiHeroDetails::Style kDetailsStyle { "btn_help_1", "unionPanel", "passtivePanel", kRelationHeights,
    69 };

/// A server may name the new hero by his id or by his type.
static int composedHeroId(int idOrType)
{
    // The id is tried first, so a number that fits both a hero's id and a type is taken as the id.
    if (heroBag().getHeroEntryById(idOrType))
        return idOrType;
    // Among heroes of the type, the highest id is taken as the newest: ids 12 and 40 give 40. If
    // none is in the bag, the number goes back unchanged.
    int newest = 0;
    for (const HeroEntry& hero : heroBag().heroList)
        if (hero.heroType == idOrType)
            newest = std::max(newest, hero.heroId);
    return newest > 0 ? newest : idOrType;
}

void UiHandBookHeroPage::onInit()
{
    const auto fill = [this](UiHandBookHeroSingleItem* cell, int index) {
        cell->setHeroPieceId(shownTypes[index]);
        // Selection is set on every fill, on or off, so a cell that is filled again for another
        // hero doesn't keep the old glow.
        cell->setSelected(shownTypes[index] == selectedType);
    };
    bindGrid(grid, "list_items", fill, { .gradual = true });
    // The order of the filter buttons matters: listTypes takes 0 as all heroes and the numbers
    // after it as soldier kinds.
    bindPage({ .filters = { "btn_all", "btn_jia", "btn_ge", "btn_qi", "btn_gong" },
                 .noneAtAll = "txt_no_soul",
                 .noneOfFilter = "txt_no_soul_special",
                 .effect = "animation_hero_hc",
                 .changedMessage = kSoulsChanged,
                 .fullText = kHeroesFullText,
                 .tooFewText = kTooFewSoulsText },
        grid);
    details = keep(UiHeroDetails::create(getBoundNode(), kDetailsStyle));
}

void UiHandBookHeroPage::onShow()
{
    observeAnswer(kSoulComposed, &UiHandBookHeroPage::onSoulComposed);
    UiHandBookPage::onShow();
}

// --- Souls

std::vector<int> UiHandBookHeroPage::listTypes(int filter) const
{
    std::vector<int> listed; // indexes of the bag, then their types
    for (int index = 0; index < heroBag().getSoulCount(); ++index) {
        const auto* hero = findConfig<HeroConfig>(heroBag().getSoulEntryByIndex(index)->heroType);
        // Filter 1 means kind 0, filter 2 kind 1, and so on; 0 or less lets every kind through.
        // Souls whose hero the table doesn't know are left out.
        if (hero && (filter <= 0 || hero->kind == filter - 1))
            listed.push_back(index);
    }
    // Sorting works on indexes of the bag, so it must come before they are replaced by types.
    heroBag().sortSoulBag(listed);
    // Each index is read before its place is overwritten, so one vector serves for both.
    for (int& entry : listed)
        entry = heroBag().getSoulEntryByIndex(entry)->heroType;
    return listed;
}

std::optional<UiHandBookPage::Recipe> UiHandBookHeroPage::recipeOf(int type) const
{
    const auto* hero = findConfig<HeroConfig>(type);
    if (!hero)
        return std::nullopt;
    const SoulEntry* held = heroBag().getSoulEntryByHeroType(type);
    // With no souls held, the recipe has entry -1 and count 0 but still names the souls and coins
    // needed.
    return Recipe { held ? held->soulId : -1, held ? held->count : 0, hero->soul, hero->composeCoin };
}

bool UiHandBookHeroPage::isStoreFull() const { return heroBag().isHeroFull(); }

void UiHandBookHeroPage::requestCompose(int entryId) { heroBag().requestComposeSoul(entryId); }

void UiHandBookHeroPage::openWaysToGet(int type) { openWaysToSouls(type); }

void UiHandBookHeroPage::onSoulComposed(const int& hero)
{
    // The panel may fail to open; the page is still brought up to date below.
    if (auto* card = openPanel<UiChangeCardSingleResultPanel>(kUiChangeCardSingleResultPanel))
        card->showSingleCard(composedHeroId(hero), 0);
    onComposed();
}

// --- The hero

void UiHandBookHeroPage::showDetails(int type) { details->showHero(*findConfig<HeroConfig>(type)); }
