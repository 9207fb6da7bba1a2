#pragma once

#include "Game/Framework/UiBindComponent.h"

/// What the change of a hero or an item costs, beside what the player has, and the ticket that it takes or gives back.
/// A card's kind is an AwardType.
class UiChangeVipPropComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/changeCard/changeVipPropComponent.csb";

    void onInit() override;
    void onShow() override;
    /// Without a target there is no ticket. Rebirth and high change pay the table's second cost.
    void refreshInfo(int kind, int sourceType, int targetType, int useSecond);
    void refreshGoldConsume(int kind, int sourceType);
    /// The price of a change into a new hero. It is only shown: checkErr() does not judge it.
    void refreshGoldConsumeNew(int heroType);
    /// True, with a tip, when the player cannot pay.
    bool checkErr() const;

private:
    void showTicket(int kind, int sourceVip, int targetVip);
    void hideTicket();
    void showCost();
    int getHolding() const;

    engine::Text* txtCost = nullptr;
    engine::Node* txtSeparator = nullptr;
    engine::Text* txtHolding = nullptr;
    engine::ImageView* imgCost = nullptr;
    engine::Text* txtTicket = nullptr;
    engine::ImageView* imgTicket = nullptr;

    struct {
        int kind = 0;
        int sourceType = 0;
        int targetType = 0;
    } shown; // drawn again when the player gets or spends something
    bool usesSecondCost = false;
    int costParam = -1; // gold, copper, or else a prop
    int costCount = 0;
};
