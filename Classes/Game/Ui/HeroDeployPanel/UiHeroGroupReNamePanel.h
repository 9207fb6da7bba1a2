/*
 * Takes a new name for one saved group, sends it on confirmation and closes itself once the
 * renaming is reported.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

/// Gives a saved group another name.
class UiHeroGroupReNamePanel : public UiTemplate {
public:
    void setGroupId(int id); // 1 to 16

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;
    void rename();
    void onRecvReNameResult() { closeWithAniamtionIfPosssible(); }

    engine::EditBox* editName = nullptr;
    // Stays -1 until setGroupId().
    int groupId = -1;
};
