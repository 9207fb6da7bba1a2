#pragma once

#include "Game/Framework/UiComponent.h"

class UiRankingLine;

/// One place of a ranking. A tap tells more about its player or guild.
class UiRankingItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/rankingPanel/rankingListItem.csb";

    void onInit() override;
    virtual int getPlayerIndex() const { return playerIndex; }
    virtual void setPlayerIndex(int index) { playerIndex = index; }
    void setRank(int index); // from 0
    void refresh(int kind);

private:
    void showPlayerRankItem(int kind);
    void showGuildRankFightingItem();
    void onClicked();

    UiRankingLine* line = nullptr;
    engine::BitmapText* txtRank = nullptr;
    std::array<engine::Node*, 3> medals {};
    std::array<engine::Node*, 4> backgrounds {}; // the last for all without a medal

    int playerIndex = -1;
    int targetId = 0; // of the player or the guild
    bool isPlayerRow = true;
};
