#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Resources/Speedups.h"

struct PropAccelConfig;

/// A prop in the speed-up panel: one is used, several are, or one is bought and used.
class UiBuildingSpeedupListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingSpeedupListItem.csb";
    /// The kind of a prop's row is this and its buildingSpeedupType; the rows below offer other ways than props.
    static constexpr int kFirstPropKind = 6;

    void onInit() override;
    void setSpeedupType(int workTarget, int kind);
    void updatePropInfo(const PropAccelConfig* prop);
    void refreshItem();
    int getPropId() const { return propId; }

private:
    buildingSpeedupType getWork() const { return static_cast<buildingSpeedupType>(itemKind - kFirstPropKind); }
    /// What the requests name the work by; -1 when there is none to speed up.
    int getWorkId() const;
    void useOne();
    void useSeveral();
    void buyAndUse();

    engine::Widget* btnSingle = nullptr;
    engine::Widget* btnMulti = nullptr;
    engine::Widget* btnBuy = nullptr;
    float singleX = 0; // in the layout

    int target = -1;
    int itemKind = 0;
    int propId = -1;
};
