#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A player of the contest: portrait, name, peerage and the badge of his contest level.
class UiPlayerItemContend : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/contend/playerItemContend.csb";

    void onInit() override;
    /// Without a player id the place is empty.
    void bindData(int playerId, std::string_view name, int portrait, int peerageLevel, int contendLevel);

private:
    engine::Text* txtName = nullptr;
    engine::BitmapText* fntPeerage = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgBadge = nullptr;
    engine::Node* imgNameBg = nullptr;
    engine::Node* sprPeerageBg = nullptr;
};
