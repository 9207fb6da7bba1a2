#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"

/// What lies in a bag of props. Any touch closes it.
class UiPropTipsPanel : public UiTemplate {
public:
    void setProp(int propId);
    void setTipsPosition(const engine::Node* touched);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onTopTouchEvent() { close(); }

    engine::Text* txtNames[5] = {};
    engine::Text* txtTitle = nullptr;
    engine::Node* imgBox = nullptr;
    std::array<UiAwardItem*, 5> awards {};
};
