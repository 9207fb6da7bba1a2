#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
struct S2CCommonAwardResult;

/// The player has risen: the old and the new rank, what that opens and what he got. A tap leads to the new chapter.
class UiNationPeerageLevelUp : public UiTemplate {
public:
    void refreshPanel(const S2CCommonAwardResult* rise);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    void onRefreshPanel(const S2CCommonAwardResult& rise);

    engine::Text* txtOpens = nullptr;
    std::array<engine::BitmapText*, 2> fntRanks {}; // the old, the new
    std::array<UiAwardItem*, 5> awards {};
};
