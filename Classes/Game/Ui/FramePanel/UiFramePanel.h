/*
 * Declares the panel that gives each slot its index and lends them all one tip, which a slot shows
 * and hides through the public methods.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiFrameItem;
struct S2CCommonAwardResult;

/// The hall of fame: who leads in ten things. Admiring it pays once a day.
class UiFramePanel : public UiTemplate {
public:
    // Slots run from 0 to 9, and their configuration rows from 1 to 10.
    static constexpr int kSlots = 10;

    void showTip(int slotIndex, engine::Vec2 worldPoint);
    void hideTip();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    void refreshButton();
    void placeTip(engine::Vec2 worldPoint);
    void onRecieveReward(const S2CCommonAwardResult& answer);
    void onRecieveList() { refresh(); }

    std::array<UiFrameItem*, kSlots> slots {};
    engine::Widget* btnAdmire = nullptr;
    engine::Node* tip = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtRank = nullptr;
};
