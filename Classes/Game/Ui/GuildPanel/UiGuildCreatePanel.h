#pragma once

#include "Game/Ui/GuildPanel/GuildFormPanel.h"
#include "engine/widget/TextInputs.h"

struct S2CCommonResult;

/// Founds a guild. Only its name and flag travel: the rules for joining are set afterwards.
class UiGuildCreatePanel : public GuildFormPanel, public engine::EditBox::Delegate {
protected:
    void bindMembers() override;
    void onShow() override;

private:
    void editBoxReturn(engine::EditBox* box) override;
    void editBoxEditingDidEnd(engine::EditBox* box) override;
    void stepLevel(int step);
    void found();
    void onRecvCreate(const S2CCommonResult& answer);

    engine::EditBox* editName = nullptr;
    engine::EditBox* editLevel = nullptr;
};
