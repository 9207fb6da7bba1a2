#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/Forward.h"

/// A place of the city where a resource building can stand. The main house's level unlocks it.
class ManorBuildField : public UiBindComponent {
public:
    void onInit() override;
    void onHide() override { } // a covered field still counts as shown

    /// 1 to 32, the station id of the building on it.
    void setFieldId(int id);
    void setLocked(bool lock);
    bool isLocked() const { return locked; }
    engine::Widget* getLayoutTouch() const { return imgBuildField; }

private:
    void onRecvOperateResult(int buildingType);
    void onClicked();
    int getMissingLevel() const; // that the main house needs; 0 when it has it, or nobody knows

    engine::Widget* imgBuildField = nullptr;
    engine::Node* imgLock = nullptr;
    engine::Text* txtLock = nullptr;
    int fieldId = -1;
    bool locked = true;
};
