/*
 * Builds the item catalogue and shows it as a page. listItemCatalogue() picks and orders the item
 * types; the page feeds it the genre of the current tab and the value of its property filter, and
 * the base page does the selecting. The details and the button that opens the ways to get an item
 * both follow the item shown last.
 */
#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"

#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/ShowBookCells.h"

// Indexed by tab: tab 3 lists genre 3 and tab 4 genre 2, while -1 admits every genre.
static constexpr int kGenreOfTab[] = { -1, 0, 1, 3, 2 }; // books stand before horses

static int propertyTotal(const ItemConfig& item)
{
    int noHero = 0, force = 0, ruse = 0, lead = 0;
    item.addPropAddition(noHero, force, ruse, lead, 1, 1);
    return force + ruse + lead;
}

std::vector<int> listItemCatalogue(int genre, int propertyKind)
{
    std::vector<int> types;
    for (const ItemConfig* item : allConfigs<ItemConfig>())
        if (item->appear != 0 && (genre < 0 || item->genre == genre) && hasPropertyKind(*item, propertyKind))
            types.push_back(item->id);
    // The type comes last in the key, so items that tie on all else still have a fixed order.
    sortBy(types, [](int type) {
        const ItemConfig& item = *findConfig<ItemConfig>(type);
        return std::tuple(
            descending(item.degree), descending(item.vip), item.genre, descending(propertyTotal(item)), type);
    });
    return types;
}

void UiShowBookItemPage::onInit() { bindCatalogue<UiShowBookItemListItem>(); }

void UiShowBookItemPage::bindFilterAndDetails()
{
    propertyKinds = bindFilter({ .button = "btn_property",
        .caption = "txt_proper_tips",
        .popUp = "img_property_select",
        .mark = "img_property_select_flag",
        .entries = kPropertyKindEntries,
        .buttonSound = kClickSound });

    details = keep(make<UiItemDetails>(getBoundNode(), ""));
    bindClick("btn_getway", [this] {
        if (shownType >= 0)
            openPanel(&UiHandBookItemGetWayPanel::setPieceType, shownType);
    });
}

std::vector<int> UiShowBookItemPage::listEntries(int tab) const
{
    return listItemCatalogue(
        tab > 0 && tab < std::ssize(kGenreOfTab) ? kGenreOfTab[tab] : -1, propertyKinds->getValue());
}

void UiShowBookItemPage::showDetails(int type)
{
    // An empty list selects -1, which finds no item; details and shownType then both keep the
    // former one, so the button still matches what is seen.
    const auto* item = findConfig<ItemConfig>(type);
    if (!item)
        return;
    shownType = type;
    details->showItem(*item);
}
