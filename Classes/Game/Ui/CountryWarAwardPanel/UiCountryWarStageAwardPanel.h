#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"

/// Lists what the country war pays by post, by place or by the camp's stage. It is empty until its opener says which.
class UiCountryWarStageAwardPanel : public UiTemplate {
public:
    void SetStageAwardType(int type); // a StageAwardType; each call adds its rows

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;

    engine::BitmapText* fntTitle = nullptr;
    engine::ListView* list = nullptr;
};
