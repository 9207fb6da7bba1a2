#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiMagicItem;
class UiMagicItemOperateInroduce;
struct S2CCommonAwardResult;

// Props are known by the id of their stack.

/// Five props of the grid.
class UiMagicItemOperateListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/propOperatePanel/magicItemOperateListItem.csb";
    static constexpr int kCells = 5;

    void onInit() override;
    void onClose() override;
    void setItemName(int index, std::string_view name);

    std::array<UiMagicItem*, kCells> cells {};

private:
    std::array<engine::Text*, kCells> names {};
};

/// The props of the bag's tab, one of them selected.
class UiMagicItemOperateItemBag : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/propOperatePanel/magicItemOperateItemBag.csb";

    void onInit() override;
    /// `keepPlace`: the list stays scrolled, and the selection stays or moves to its neighbour.
    void refreshPage(bool keepPlace);
    void setPropID(int uid);
    void refreshNextPropID(int uid);
    void onRefreshPropList() { refreshPage(true); }
    /// Hears which prop the player or the list has chosen; below 1 for none.
    void setChosenEvent(std::function<void(int uid)> callback) { onChosen = std::move(callback); }

private:
    void fillRow(UiMagicItemOperateListItem* row, int index);

    UiList<UiMagicItemOperateListItem>* rows = nullptr;
    std::function<void(int)> onChosen;
    std::vector<int> propUids;
    int selectedUid = 0;
    int nextUid = -1; // takes the selection when the selected stack is gone
};

/// The page of the bag's four tabs of props: the grid, and the details of the selected one.
class UiMagicItemOperatePage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/propOperatePanel/magicItemOperatePage.csb";

    void onInit() override;
    void onShow() override;
    void refreshPage();
    void checkHaveProp();
    void setPropID(int uid);

private:
    void onRefreshList();
    void onItemAward(const S2CCommonAwardResult& answer);

    engine::Node* imgNone = nullptr;
    UiMagicItemOperateInroduce* details = nullptr;
    UiMagicItemOperateItemBag* bag = nullptr;
    int shownTab = -1;
};
