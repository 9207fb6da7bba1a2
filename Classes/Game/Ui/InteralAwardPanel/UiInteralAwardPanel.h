#pragma once

#include "Game/Framework/UiTemplate.h"

/// The awards of the points activity, from left to right along a bar.
class UiInteralAwardPanel : public UiTemplate {
public:
    /// Scrolls this place of the row into the middle.
    void centerPosition(int x, bool immediately);

protected:
    void bindMembers() override;
    void onShow() override;

private:
    void refreshIntegrationInfo();
    void updateUi();
    void showBar(int awards, int reached);
    void showDates();

    engine::ScrollView* scroll = nullptr;
    bool isLaidOut = false;
};
