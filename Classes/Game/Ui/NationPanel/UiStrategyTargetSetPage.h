#pragma once

#include "Game/Framework/UiBindComponent.h"

struct S2CCommonResult;
struct StrategyUnit;

/// One of the nation's three strategy slots: its target, who set it and when, and the buttons to set and to cancel.
class UiNationStrategyTargetSetItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStrategyTargetSetItem.csb";

    void onInit() override;
    int getItemIndex() const { return slot; }
    void setItemIndex(int index) { slot = index; }
    void refresh();

private:
    const StrategyUnit* findTarget() const; // null while the slot has none
    void refreshTimer();
    void chooseTarget() const;
    void cancelTarget() const;

    engine::Text* txtType = nullptr;
    engine::Text* txtCity = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtPublisher = nullptr;
    engine::Text* txtPost = nullptr;
    engine::Text* txtEffect = nullptr;
    engine::ImageView* imgType = nullptr;
    int slot = -1;
};

/// The three slots. It asks for them when it is bound, and shows itself with the answer.
class UiStrategyTargetSetPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStrategyTargetSetPage.csb";

    void onInit() override;
    void onHide() override;
    void refresh();

private:
    void onRecvUnits() { refresh(); }
    void onRecvCancel(const S2CCommonResult& answer);
    void onRecvPublish(const S2CCommonResult& answer);

    std::array<UiNationStrategyTargetSetItem*, 3> slots {};
};
