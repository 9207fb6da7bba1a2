#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerPortrait.h"

struct ConvoyRobDto;

/// A group of robbers, and what it took.
class UiConvoyGroupRobberListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyGroupRobberListItem.csb";

    void onInit() override;
    void updateItemIndex(int index); // of the handler's robbers

private:
    void refreshItemInfo(const ConvoyRobDto& robbery);

    ConvoyPortraits portraits {};
};

/// Who has tried to rob a convoy.
class UiConvoyGroupRoberListPanel : public UiTemplate {
public:
    void updatePanelByConvoyId(int convoyId);

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void refreshPanel();

    UiList<UiConvoyGroupRobberListItem>* rows = nullptr;
};
