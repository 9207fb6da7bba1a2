#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationPeerageRankingLookupListItem;

/// The players of one rank. It shows itself with the server's answer.
class UiNationPeerageRankingLookupPanel : public UiTemplate {
public:
    virtual int getPeerageLevel() const { return peerageLevel; }
    virtual void setPeerageLevel(int level) { peerageLevel = level; }
    /// Asks the server for the players of this rank.
    void lookUp(int level);
    void onClickedBtn(int button); // 0 closes
    void refresh() override;

    /// As the server has counted them last.
    static int playersOfRank(int level);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    void onRevPlayers();

    UiList<UiNationPeerageRankingLookupListItem>* rows = nullptr;
    engine::Text* txtRank = nullptr;
    engine::Text* txtTotal = nullptr;
    int peerageLevel = -1;
    bool hasPlayers = false;
};
