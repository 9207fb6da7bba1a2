/*
 * Holds the list, the two bulk buttons and the explanation that a tap shows or hides; the gifts
 * themselves stay with the guild data.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationGiftListItem;

/// The gifts that the nation shares out to its members.
class UiNationGiftPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .adaptIPhoneX = true }); }
    void bindMembers() override;
    void onShow() override;

private:
    void bindExplanation();
    void refreshGuildBaseInfo();
    void refreshUi();

    UiList<UiNationGiftListItem>* rows = nullptr;
    engine::Widget* btnReceiveAll = nullptr;
    engine::Widget* btnClearAll = nullptr;
    engine::Node* explanation = nullptr;
};
