/*
 * Puts the texts and pictures of an item into widgets, with the wording taken from the item rules.
 * PropertyLine is the shared piece: showBase() draws a property as the table has it, and show()
 * builds on that for an item the player holds. UiItemDetails needs just a table row, while
 * UiItemBigShow looks up a held item by its id and adds level, grade and effects.
 */
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Ui/Screen.h"

static constexpr int kWearerFormat = 24;
static constexpr const char* g_ItemPropertyIcon[]
    = { "", "KPCZ_Picture_LiLiang.png", "KPCZ_Picture_MouLue.png", "KPCZ_Picture_TongShuai.png" };

bool PropertyLine::showBase(const ItemConfig& config, int number) const
{
    const ItemProperty property = propertyOf(config, number);
    if (!property.isShown())
        return false;
    if (name)
        setText(name, nameOfProperty(property.type));
    if (icon)
        showFrame(icon, PictureTable(g_ItemPropertyIcon)[property.type]);
    if (value)
        setText(value, property.base);
    return true;
}

// showBase() decides whether the property exists and fills name and icon; the base value it wrote
// is then replaced by the one for the item's level. The item must be a found one, as both its
// pointers are followed unchecked.
bool PropertyLine::show(const HeldItem& item, int number) const
{
    if (!showBase(*item.config, number))
        return false;
    if (value)
        setText(value, AttributeUtils::calcItemLevelAttribute(*item.entry, item.entry->level, number));
    return true;
}

void showMasters(RichTextEx* label, const ItemConfig& config)
{
    const std::string text = masterText(config);
    label->setVisible(!text.empty());
    label->setMultiLineMode(true);
    label->setWrapMode(engine::RichText::Wrap::PerWord);
    label->setText(text);
}

void showWearer(engine::Node* icon, engine::Text* label, const ItemEntry& item)
{
    icon->setVisible(item.heroId > 0);
    if (item.heroId > 0)
        setText(label, formatText(kWearerFormat, nameOfWearer(item)));
}

void UiItemDetails::onInit()
{
    bind(imgIcon, "img_item_head");
    bind(imgRarity, "img_item_degree");
    bind(txtName, "txt_item");
    bind(txtDesc, "txt_desc");
    bindRichText(txtMasters, "txt_special");
    // The number goes up inside the last bind of each round, so all three widgets of a line share
    // it: txt_p1, txt_v1 and img_property_icon_p1, then the same with 2.
    for (int number = 1; PropertyLine & line : properties) {
        bind(line.name, formatted("txt_p%d", number));
        bind(line.value, formatted("txt_v%d", number));
        bind(line.icon, formatted("img_property_icon_p%d", number++));
    }
}

void UiItemDetails::showItem(const ItemConfig& item)
{
    setText(txtName, item.name);
    setText(txtDesc, item.desc);
    properties[0].showBase(item, 1);
    const PropertyLine& second = properties[1];
    // showBase() leaves the widgets untouched when it returns false, so they are hidden here;
    // otherwise they would keep the second property of the item shown before.
    setAllVisible({ second.name, second.value, second.icon }, second.showBase(item, 2));
    showMasters(txtMasters, item);
    showFile(imgIcon, item.icon);
    // Degrees count from 1 and the pictures from 0, so a degree of 3 takes entry 2. The row must
    // have a degree of at least 1.
    showFrame(imgRarity, g_ItemRarityRes[item.degree - 1]);
}

void UiItemBigShow::onInit()
{
    bind(imgItem, "img_item");
    bind(imgGrade, "img_quality");
    bind(imgDegree, "img_degree");
    bind(txtLevel, "txt_level");
    bindPart(effect, "lvlupeffect", "ui/common/levelUpAndAdavnceEffect.csb");
    effect->hide();
}

// The id is stored before the lookup, so getItemID() returns the one asked for even if no such
// item is found. That is how clear() resets the id with -1 while the picture stays.
void UiItemBigShow::setItemID(int id)
{
    itemId = id;
    const auto [entry, config] = findHeldItem(id);
    if (!config)
        return;
    showFile(imgItem, config->icon);
    setText(txtLevel, entry->level);
    showFrame(imgGrade, g_ItemQualityTextRes[entry->grade - 1]);
    showFrame(imgDegree, g_ItemRarityRes[config->degree - 1]);
}

void UiItemBigShow::playEffect(const char* animation)
{
    // The effect is hidden from onInit() on and again after each run, so it has to be shown before
    // it plays.
    effect->show();
    effect->playUiAnimationOnceThenHide(animation);
}
