#pragma once

#include "Game/Framework/UiComponent.h"

class UiAwardItem;
class UiBindComponent;
struct IntegrationAwardConfig;

/// An award of the points activity. While it can be claimed a tap does that; otherwise its cell explains it.
class UiInteralAwardItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/integralAward/interalAwardItem.csb";

    void onInit() override;
    void loadData(const IntegrationAwardConfig& award);
    void onClickedItem() const;

private:
    int getClaimState() const;

    UiAwardItem* cell = nullptr;
    UiBindComponent* claimEffect = nullptr;
    engine::ImageView* imgBackground = nullptr;
    int awardId = -1;
    int claimSlot = -1;
};
