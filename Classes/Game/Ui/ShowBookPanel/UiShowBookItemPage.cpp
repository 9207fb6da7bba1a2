#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"

#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/ShowBookCells.h"

static constexpr int kGenreOfTab[] = { -1, 0, 1, 3, 2 }; // books stand before horses
static constexpr const char* kPropertyEntries[] = { "txt_property_strength", "txt_property_ruse", "txt_country_mility",
    "txt_property_strength_mility", "txt_country_rose_mility", "txt_property_all" };

static int propertyTotal(const ItemConfig& item)
{
    int noHero = 0, force = 0, ruse = 0, lead = 0;
    item.addPropAddition(noHero, force, ruse, lead, 1, 1);
    return force + ruse + lead;
}

void UiShowBookItemPage::onInit()
{
    bindPage<UiShowBookItemListItem>({ "btn_all", "btn_wu", "btn_kai", "btn_shu", "btn_ma" });
    propertyKinds = bindFilter({ .button = "btn_property",
        .caption = "txt_proper_tips",
        .popUp = "img_property_select",
        .mark = "img_property_select_flag",
        .entries = kPropertyEntries,
        .buttonSound = kClickSound });

    bind(txtName, "txt_item");
    bind(txtDescription, "txt_desc");
    bindRichText(txtMasters, "txt_special");
    bind(imgItem, "img_item_head");
    bind(imgRarity, "img_item_degree");
    for (int number = 1; PropertyLine & line : properties) {
        bind(line.name, formatted("txt_p%d", number));
        bind(line.value, formatted("txt_v%d", number));
        bind(line.icon, formatted("img_property_icon_p%d", number++));
    }
    bindClick("btn_getway", [this] {
        if (auto* ways = openPanel<UiHandBookItemGetWayPanel>(kUiHandBookItemGetWayPanel))
            ways->setPieceType(shownType);
    });
}

std::vector<int> UiShowBookItemPage::listEntries(int tab) const
{
    const int genre = tab > 0 && tab < std::ssize(kGenreOfTab) ? kGenreOfTab[tab] : -1;
    std::vector<int> types;
    for (const ItemConfig* item : allConfigs<ItemConfig>())
        if (item->appear != 0 && (genre < 0 || item->genre == genre)
            && hasPropertyKind(*item, propertyKinds->getValue()))
            types.push_back(item->id);
    sortBy(types, [](int type) {
        const ItemConfig& item = *findConfig<ItemConfig>(type);
        return std::tuple(
            descending(item.degree), descending(item.vip), item.genre, descending(propertyTotal(item)), type);
    });
    return types;
}

void UiShowBookItemPage::showDetails(int type)
{
    const auto* item = findConfig<ItemConfig>(type);
    if (!item)
        return;
    shownType = type;
    setText(txtName, item->name);
    setText(txtDescription, item->desc);
    properties[0].showBase(*item, 1);
    const PropertyLine& second = properties[1];
    setAllVisible({ second.name, second.value, second.icon }, second.showBase(*item, 2));
    showMasters(txtMasters, *item);
    showFile(imgItem, item->icon);
    showFrame(imgRarity, g_ItemRarityRes[item->degree - 1]);
}
