#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
class UiNationPeerageRankingItem;
struct S2CCommonAwardResult;

/// The ladder of the peerage, with the player's portrait and the daily salary of his rank.
class UiNationPeeragePanel : public UiTemplate {
public:
    enum Button { kClose, kReceiveSalary, kChangePortrait };
    void onClickedBtn(int button);
    void refresh() override;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshPeerageSalary();
    void refreshSalaryButton();
    void onRecvSalaryAward(const S2CCommonAwardResult* answer);

    UiList<UiNationPeerageRankingItem>* ladder = nullptr;
    std::array<UiAwardItem*, 5> salary {};
    engine::Button* btnReward = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::Text* txtRank = nullptr;
    bool isJumpPending = false; // to the player's rank, once for each opening
};
