#pragma once

#include "Game/Framework/UiTemplate.h"

/// The window around the nation's three strategy slots.
class UiNationStrategyPanel : public UiTemplate {
public:
    static void onClickedBtn(int button); // 0 closes

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    static void kickedOutFromGuild();
};
