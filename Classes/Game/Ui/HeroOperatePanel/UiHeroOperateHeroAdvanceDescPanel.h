#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiHeroRectangeItem;

/// The heroes that one advance takes. Row 0 is that from grade 1 to grade 2.
class UiHeroOperateHeroAdvanceDescListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateAdvanceDescListItem.csb";

    void onInit() override;
    void setHeroType(int heroType);

private:
    void clear();

    UiHeroRectangeItem* result = nullptr;
    engine::Text* txtResult = nullptr;
    // Heroes of a quality, then the one of his own type
    std::array<UiHeroRectangeItem*, 2> materials {};
    std::array<engine::Text*, 2> txtMaterials {};
    std::array<engine::Text*, 2> txtGrades {};
};

/// What every advance of a hero type takes.
class UiHeroOperateHeroAdvanceDescPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void refresh() override;
    void setHeroType(int type);
    void onClickedBtn(int button); // 0 closes

private:
    UiList<UiHeroOperateHeroAdvanceDescListItem>* rows = nullptr;
    int heroType = -1;
};
