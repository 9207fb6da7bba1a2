#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
struct ContendRankingConfig;

/// Each of the band's awards has its own cell, which hides without it. The band may be null.
void showBandAwards(const std::array<UiAwardItem*, 3>& cells, const ContendRankingConfig* band);

/// A band of places and its awards.
class UiContendRankingAwardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/contend/contendRankingAwardListItem.csb";

    void onInit() override;
    void refreshUi(int index);

private:
    std::array<UiAwardItem*, 3> awards {};
};

/// What the places of the contest's ranking bring.
class UiContendRankingAwardPanel : public UiTemplate {
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

    UiList<UiContendRankingAwardListItem>* rows = nullptr;
};
