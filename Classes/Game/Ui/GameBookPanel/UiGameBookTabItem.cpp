/*
 * Builds one tab of the book's tree from a table row, picks its layout by whether it is a header,
 * and passes its clicks to the open book panel. The panel decides what is selected or unfolded;
 * the tab just displays it.
 */
#include "Game/Ui/GameBookPanel/UiGameBookTabItem.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/HelpTables.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/Screen.h"

UiGameBookTabItem* UiGameBookTabItem::create(const GameBookConfig& row)
{
    // Item 0 of a group is its header, and the other items are its entries.
    const bool isHeader = row.itemId == 0;
    auto* tab = make<UiGameBookTabItem>(isHeader ? "ui/gameBook/gameBookTab.csb" : "ui/gameBook/gameBookTabSon.csb");
    tab->setItemType(isHeader ? kHeader : kEntry);
    tab->refreshItemInfo(row.group, row.itemId);
    return tab;
}

void UiGameBookTabItem::onInit()
{
    bind(txtTitle, "txt_title");
    bind(imgNormal, "img_tab_normal");
    bind(imgSelected, "img_tab_select");
    bindTouchArea("touch", [this] {
        onClickTab();
    })->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    if (getRootNode())
        setContentSize(getRootNode()->getContentSize());
    // Heights are cut to whole units, since the panel adds them up as integers to place the tabs.
    setItemHeigh(static_cast<int>(getContentSize().height));
}

void UiGameBookTabItem::refreshItemInfo(int group, int item)
{
    // Without a matching row the title is blank and the config null, which makes the panel ignore
    // clicks on this tab.
    config = findConfig<GameBookConfig>(item, group);
    setText(txtTitle, config ? config->title : "");
}

void UiGameBookTabItem::selectItem(bool isSelected)
{
    static constexpr engine::Color kSelected = kPaleBlue, kIdle { 195, 205, 234 };
    imgSelected->setVisible(isSelected);
    imgNormal->setVisible(!isSelected);
    txtTitle->setTextColor(isSelected ? kSelected : kIdle);
}

void UiGameBookTabItem::onClickTab()
{
    playSound(kClickSound);
    // The panel is looked up at the click, so the tab holds no pointer to it; if none is open,
    // only the sound plays.
    if (auto* book = findOpenPanel<UiGameBookPanel>())
        book->onclickTab(this);
}
