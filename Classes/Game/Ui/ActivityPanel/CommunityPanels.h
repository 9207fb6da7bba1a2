#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
struct S2CCommonAwardResult;

/// Three awards for something that the player does outside the game.
class CommunityAwardPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

    std::array<UiAwardItem*, 3> awards {};
};

/// For a comment on the game.
class UiActivityCommentPanel : public CommunityAwardPanel {
protected:
    void bindMembers() override;
    void onShow() override;

private:
    void comment() const;
    void newActivityAwardReceive(const S2CCommonAwardResult* result);

    int activityId = 0; // 0 when the table has no such award
};

/// For joining the game's group.
class UiActivityQQPanel : public CommunityAwardPanel {
protected:
    void bindMembers() override;
    void onShow() override;
};
