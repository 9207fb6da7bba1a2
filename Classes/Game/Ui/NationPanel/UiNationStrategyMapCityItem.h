#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Cells/CellPictures.h"

extern const PictureTable g_StrategyFlags; // by strategy type
/// The strategy map's size over the world's, for cities and roads.
inline constexpr engine::Vec2 kStrategyMapScale { 0.08703926f, 0.08680555f };

/// A city of the strategy map, with a flag for each slot that aims at it.
class UiNationStrategyMapCityItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStrategyMapCityItem.csb";
    static constexpr int kNoStrategy = -1;

    void onInit() override;
    void setCityId(int id) { cityId = id; }
    int getCityId() const { return cityId; }
    void updateCityItem();
    /// One more flag, for a choice that is not published yet.
    void setStrategy(int type);
    void selectStrategyCity(bool isSelected);

private:
    engine::Text* txtName = nullptr;
    engine::Node* nodeCity = nullptr;
    std::array<engine::ImageView*, 3> flags {};
    int cityId = -1;
};

/// The menu beside a touched city: one button for each type of strategy.
class UiNationStrategyMapCityItemOp : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStrategyMapCityItemOp.csb";

    void onInit() override;
    void onShow() override { playUiAnimation("animation0", false); } // at each city anew
    void setCityId(int id);
    static void setButtonState(engine::Button* button, bool isEnabled);

private:
    std::array<engine::Button*, 3> buttons {};
    int cityId = -1;
};
