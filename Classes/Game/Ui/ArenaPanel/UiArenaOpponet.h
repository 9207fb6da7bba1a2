#pragma once

#include "Game/Framework/UiBindComponent.h"

struct ArenaAwardConfig;

/// What a rank in the arena brings every day; null below the table's last.
const ArenaAwardConfig* findArenaAward(int rank);

/// One of the three whom the player may challenge.
class UiArenaOpponet : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/arenaPanel/arenaOpponent.csb";

    void onInit() override;
    void setIndex(int place); // 0 to 2
    void refresh();
    void setCanChallenge(bool can);
    /// The cards come one after the other.
    void playEnterAnimation();

private:
    void challenge() const;

    engine::Node* imgBackground = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::BitmapText* fntRank = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtPower = nullptr;
    engine::Text* txtMerit = nullptr;
    engine::Text* txtHonor = nullptr;
    engine::Widget* btnChallenge = nullptr;
    int index = -1;
};
