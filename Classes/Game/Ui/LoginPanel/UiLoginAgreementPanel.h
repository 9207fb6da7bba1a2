#pragma once

#include "Game/Framework/UiTemplate.h"

/// A long text to read: the user agreement, or the notice of the game's age rating.
class UiLoginAgreementPanel : public UiTemplate {
public:
    static constexpr int kAgeRating = 1;
    void showType(int type);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onClickClose() { closeWithAniamtionIfPosssible(); }

private:
    engine::Node* views[2][2] {}; // title and text of the agreement, of the age rating
};
