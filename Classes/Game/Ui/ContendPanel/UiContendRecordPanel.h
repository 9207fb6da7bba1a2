#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiPlayerHeroDeloyItem;
class UiPlayerItemContend;

/// A fight of the contest: the winner on the left.
class UiContendRecordListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/contend/contendRecordListItem.csb";

    void onInit() override;
    void refreshUi(int index); // of the handler's records

private:
    std::array<UiPlayerItemContend*, 2> players {};
    std::array<engine::Node*, 2> imgSelf {};
    std::array<std::array<UiPlayerHeroDeloyItem*, 5>, 2> teams {};
};

/// The last fights of the contest: all, or the player's own.
class UiContendRecordPanel : public UiTemplate {
public:
    enum contend_challenge_type { kAllChallenges = 0, kOwnChallenges = 1 };

    void setPanelType(int type);

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onRecvContendChallengeList();

    UiList<UiContendRecordListItem>* rows = nullptr;
};

/// Only a layout: no screen opens it.
class UiContendChallengeRecordPanel : public UiTemplate {
    void loadUiTypeConfiguration() override;
};
