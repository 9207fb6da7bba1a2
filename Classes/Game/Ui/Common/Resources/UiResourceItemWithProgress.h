#pragma once

#include "Game/Framework/UiBindComponent.h"

/// How much of a resource the player has, and how full its stores are. A touch opens the ways to get more.
class UiResourceItemWithProgress : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/ResourceItemWithProgress.csb";

    void onInit() override;
    /// Type 2: 0 forage, 1 soldiers; type 1: 3 wood, 4 stone, 5 iron.
    void setEconomyType(int economyType, int economyParam);
    void refreshUi() { setEconomyType(type, param); }
    void handleClick();

    engine::ImageView* getImageIcon() const { return imgIcon; }
    engine::Text* getTextValue() const { return txtValue; }
    engine::Button* getButtonAdd() const { return btnAdd; }
    engine::Layout* getLayoutTouch() const { return layoutTouch; }
    int getType() const { return type; }
    int getParam() const { return param; }

private:
    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtValue = nullptr;
    engine::Button* btnAdd = nullptr;
    engine::Layout* layoutTouch = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    int type = 0;
    int param = -1;
};
