#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationOfficialOtherListItem;

/// The other countries, the greatest first. Each leads to its officials.
class UiNationOfficialOtherPanel : public UiTemplate {
public:
    void refresh() override;

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;

private:
    std::array<UiNationOfficialOtherListItem*, 7> rows {};
};
