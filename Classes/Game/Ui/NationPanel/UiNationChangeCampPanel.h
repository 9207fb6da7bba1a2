/*
 * Extends the camp map with a fee, a confirm button and the checks made before the player's move
 * is requested.
 */
#pragma once

#include "Game/Protocol/CampRecords.h"
#include "Game/Ui/CreatePlayerPanel/CampMapPanel.h"

/// The player leaves his country for another.
class UiNationChangeCampPanel : public CampMapPanel {
protected:
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onShow() override;

private:
    void choose(int camp);
    void refreshCountry();
    void showPrice();
    void showForceTalk();
    /// Tells the player why not.
    bool canChangeCamp() const;
    void changeCampFeeResult(const S2CCampChangeFees& answer);
    void changeCampResult(const S2CCampChanged& answer);

    engine::Widget* btnConfirm = nullptr;
    engine::Node* price = nullptr;
    // Indexed by camp minus one, and all zero until the server's answer arrives.
    S2CCampChangeFees fees {};
    int chosenCamp = 0;
};
