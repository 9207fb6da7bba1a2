#pragma once

#include "Game/Framework/UiTemplate.h"

/// Sends the player to the real-name form.
class UiIdCardVerifyPanel : public UiTemplate {
public:
    void onClickedButton(int button);

protected:
    void loadUiTypeConfiguration() override { stackUi = false; }
    void bindMembers() override;
};
