#pragma once

#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"

/// The line of two amounts, shrunk as a whole where it would be wider than its place.
class UiFixedWidthDynamicResourceItem : public UiDynamicResourceItem {
public:
    static constexpr const char* kLayout = "ui/common/fixedWidthDynamicResourceItem.csb";

    void onInit() override;
    void setValues(int left, int right, bool colorLeft) override;
    /// The other side gets the colour of the slash.
    void setValuesWithCustomLeftColor(int left, int right, engine::Color color);
    void setValuesWithCustomRightColor(int left, int right, engine::Color color);

    void setMaxWidth(int width); // at first that of the layout
    void fixWidth();
    float getTxtsContentWidth() const;

private:
    engine::Node* line = nullptr;
    int maxWidth = 0;
};
