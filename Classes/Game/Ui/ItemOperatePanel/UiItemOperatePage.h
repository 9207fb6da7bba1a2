#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiItemOperateInroduce;
class UiItemOperateItemBag;

/// The bag's filters, over its grid and the description of one item.
class UiItemOperatePage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperatePage.csb";

    void onInit() override;
    void onShow() override;
    void setItemID(int itemId);
    void setItemPropertyKind(int kind, bool showName);

private:
    void chooseGenre(int tab);
    void showBagOrNote();
    void onTopTouchEvent(const engine::Vec2& location);

    UiItemOperateItemBag* bag = nullptr;
    UiItemOperateInroduce* introduce = nullptr;
    UiTabs* tabs = nullptr;
    engine::Node* filterBar = nullptr;
    engine::Node* dropDown = nullptr;
    engine::Node* imgChosenKind = nullptr;
    engine::BitmapText* txtChosenKind = nullptr;
    std::array<engine::Text*, 6> txtKinds {};
    engine::Node* imgEmpty = nullptr;
    std::array<engine::Node*, 2> txtEmpty {}; // nothing at all, nothing of this genre
    bool wasDropDownOpen = false; // when the finger came down
};
