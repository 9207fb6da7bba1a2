#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerPortrait.h"

struct ConvoyAwardDto;

/// What a convoy of the player's has brought, or a robbery.
class UiConvoyGroupAwardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyGroupAwardListItem.csb";

    void onInit() override;
    void updateItemIndex(int index); // of the handler's awards

private:
    void refreshItemInfo(const ConvoyAwardDto& award);
    void showRobbed(const ConvoyAwardDto& award);
    void showYield(const ConvoyAwardDto& award);
    void receive();

    int awardId = 0;
    int convoyId = 0;
    ConvoyPortraits portraits {};
    std::array<engine::Text*, 5> txtRobbedNames {};
    std::array<engine::ImageView*, 2> imgYields {};
};

/// The awards of convoys and robberies that wait for the player.
class UiConvoyGroupAwardListPanel : public UiTemplate {
public:
    /// The top row, or null: the auto-play presses its button.
    UiConvoyGroupAwardListItem* getReceivableListItem() const;

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void refreshPanel();

    UiList<UiConvoyGroupAwardListItem>* rows = nullptr;
};
