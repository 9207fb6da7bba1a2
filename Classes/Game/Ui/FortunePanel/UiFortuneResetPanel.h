#pragma once

#include "Game/Framework/UiTemplate.h"

/// Takes back all levels of the fortune tree, for gold.
class UiFortuneResetPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    void onRecvFortuneTreeReset() { close(); }
};
