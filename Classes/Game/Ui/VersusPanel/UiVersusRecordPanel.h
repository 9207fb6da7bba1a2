#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiVersusHeroItem;

/// A past event with its ten players.
class UiVersusRecordItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusRecordListItem.csb";

    void onInit() override;
    void setInfoByIndex(int index); // of the handler's challenges

private:
    std::array<UiVersusHeroItem*, 10> badges {};
    engine::Node* ownMark = nullptr;
};

/// The versus events that the player has fought in.
class UiVersusRecordPanel : public UiTemplate {
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene, .hideWhenCovered = false }); }
    void bindMembers() override;
    void onShow() override;
    void refreshList();

    UiList<UiVersusRecordItem>* rows = nullptr;
};
