#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiFixedWidthDynamicResourceItem;

/// How much of one resource a carry takes along.
class UiHeroCarrayItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroDeployPanel/heroCarryItem.csb";

    void onInit() override;
    void setResType(int type, int city);
    /// All of it is chosen at first.
    void setStock(int stock);
    void setValueChangedEvent(std::function<void()> callback) { onValueChanged = std::move(callback); }
    int getResCount() const { return count; }

    void tryAddValue();
    void tryMinusValue();
    /// Whole steps; a wish within the last, partial step takes all.
    int limitCount(int wanted) const;
    void refreshItem();

private:
    void stepTo(int wanted);
    void updateSliderBarPosition();
    void onRecvCityResourceUpdated();

    engine::Text* txtName = nullptr;
    engine::ImageView* imgIcon = nullptr;
    UiFixedWidthDynamicResourceItem* amounts = nullptr;
    engine::Widget* btnAdd = nullptr;
    engine::Widget* btnMinus = nullptr;
    engine::Slider* slider = nullptr;

    int resType = -1;
    int cityId = -1;
    int count = 0;
    int maximum = 0;
    int step = 100;
    std::function<void()> onValueChanged;
};

/// The forage and soldiers that the formation takes from one city to another, and what that leaves in both.
class UiHeroCarrayComponent : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroDeployPanel/heroCarrayComponent.csb";

    void onInit() override;
    void bindData(int source, int destination);
    void refreshUi();
    void setSrcCityID(int cityId);
    int getSrcCityId() const { return srcCityId; }
    int getDstCityId() const { return dstCityId; }
    void sliderValueChanged();
    void requestTransfer();

private:
    std::array<UiHeroCarrayItem*, 2> items {}; // by resource, like the labels
    std::array<engine::Text*, 2> txtLeftBehind {};
    std::array<engine::Text*, 2> txtArriving {};
    engine::Node* txtTotalPrice = nullptr;
    engine::Text* txtProps = nullptr;
    engine::BitmapText* fntSource = nullptr;
    engine::BitmapText* fntDestination = nullptr;
    int srcCityId = -1;
    int dstCityId = -1;
};
