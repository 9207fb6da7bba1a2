/*
 * Draws one row of a material list: picture, name, masters, two properties, genre and lock of an
 * item the player holds. The list that owns the row sets its source and item id; a tap then posts
 * the row's index under the message that belongs to that source. The row only reports the tap and
 * leaves its own selected flag alone.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperateRefineListItem.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/Screen.h"

static constexpr const char* g_ItemGenreRes[] = { "commonHero/TY_Icon_Wuqi.png", "commonHero/TY_Icon_Fangju.png",
    "commonHero/TY_Icon_Zuoqi.png", "commonHero/TY_Icon_Bingshu.png" };

void UiItemOperateRefineListItem::onInit()
{
    bindPart(cell, "goodItem");
    cell->setToucheEnable(false); // a row that is freed under the finger would keep its pressed look
    bind(txtName, "txt_name");
    bindRichText(txtMasters, "txt_desc");
    bindAll(txtProperties, "txt_property_%d", 1);
    bindAll(imgProperties, "img_property_%d");
    bind(imgGenre, "img_genre");
    bind(lockMask, "lock_mask");
    lockMask->setVisible(false);
    bindTouchArea("layout_touch", [this] { onClicked(); });
    autoToRootSize();
}

// The flag must not outlive the row's use, or the next item shown in it would count as selected.
void UiItemOperateRefineListItem::onClose() { selected = false; }

void UiItemOperateRefineListItem::setItemID(int id)
{
    const HeldItem item = findHeldItem(id);
    // An id that is not held hides the row and leaves its old contents; the next valid id shows it
    // again through this same line.
    getRootNode()->setVisible(static_cast<bool>(item));
    if (!item)
        return;
    cell->setItemID(id);
    setText(txtName, item.config->name);
    // Properties are numbered from 1 and the arrays from 0, so property 2 uses label and icon 1.
    for (const int number : { 1, 2 }) {
        engine::Text* label = txtProperties[number - 1];
        label->setVisible(PropertyLine { .icon = imgProperties[number - 1] }.show(item, number));
        setText(label,
            formatted("%s %d", nameOfProperty(propertyOf(*item.config, number).type),
                AttributeUtils::calcItemLevelAttribute(*item.entry, item.entry->level, number)));
    }
    showMasters(txtMasters, *item.config);
    showFrame(imgGenre, PictureTable(g_ItemGenreRes)[item.config->genre]);
    lockMask->setVisible(item.entry->isLocked == 1);
}

void UiItemOperateRefineListItem::onClicked()
{
    const int index = getItemIndex();
    // With the initial source of -1 a tap makes the sound but posts nothing.
    if (source == kLevelUpList || source == kAdvanceList)
        post(source == kLevelUpList ? kItemLevelMaterialChosen : kItemAdvanceMaterialChosen, &index);
    playSound(kClickSound);
}
