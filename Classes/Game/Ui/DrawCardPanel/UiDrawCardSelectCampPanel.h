#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

/// The flag of a hero camp: one to choose, or the badge of the draw panel.
class UiDrawCardSelectCampListSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/drawCardPanel/drawCardSelectCampSingleItem.csb";

    void onInit() override;
    void setCampType(int number); // 0 is the flag of no camp
    int getCampType() const { return camp; }
    void clear();
    void setSelected(bool on);
    bool getSelected() const { return selected; }
    bool isSelected() const { return sprSelected->isVisible(); }
    void reset();
    void setOnSelectedEvent(std::function<void(int camp)> callback) { onSelected = std::move(callback); }
    virtual int getItemIndex() const { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }

private:
    void toggle();

    engine::ImageView* imgFlag = nullptr;
    engine::Node* sprSelected = nullptr;
    engine::Text* txtCamp = nullptr; // where the picture doesn't tell the name
    int camp = -1;
    int itemIndex = -1;
    bool selected = false;
    std::function<void(int camp)> onSelected;
};

class UiDrawCardSelectCampListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/drawCardPanel/drawCardSelectCampListItem.csb";

    void onInit() override { bindParts(cells, "item_%d"); }
    void onClose() override;
    void setItemIndex(int row) override;
    UiDrawCardSelectCampListSingleItem* getItem(int index) const
    {
        return index >= 0 && index < std::ssize(cells) ? cells[index] : nullptr;
    }

    std::array<UiDrawCardSelectCampListSingleItem*, 6> cells {};
};

/// The choice of the camp that draws favour. The server keeps it.
class UiDrawCardSelectCampPanel : public UiTemplate {
public:
    void setSelectedCamp(int camp); // -1 for none
    void setConfirmEvent(std::function<void(int camp)> callback) { onConfirm = std::move(callback); }
    void clearAllSelection();
    void refreshCampList();
    void onClickedBtn(int button); // 0 closes, 1 confirms

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override { refreshCampList(); }

private:
    UiList<UiDrawCardSelectCampListItem>* rows = nullptr;
    int selectedCamp = -1;
    std::function<void(int camp)> onConfirm;
};
