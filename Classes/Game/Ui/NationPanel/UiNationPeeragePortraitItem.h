#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A badge with a rank's number and name, under the rank's icon or a portrait.
class UiNationPeeragePortraitItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeeragePortraitItem.csb";

    void onInit() override;
    void loadByPeerageLevel(int level); // hidden for a rank that does not exist
    // These two show the player's own rank.
    void loadPlayerPortrait();
    void refreshUi(int portraitId);

private:
    void showRank(int level);

    engine::ImageView* imgIcon = nullptr;
    engine::BitmapText* fntLevel = nullptr;
    engine::BitmapText* fntName = nullptr;
};
