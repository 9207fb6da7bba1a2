/*
 * Holds two pages, switched by tabs, and a countdown. The item page is handed out so that a tapped
 * cell, which finds the open panel, can pass on its type.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiShopWarcoinHeroPage;
class UiShopWarcoinItemPage;
struct S2CHeroEntry;

/// Heroes for war coins, and the catalogue of items.
class UiShopWarcoinPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("node_RC"); }
    void onShow() override;

    UiShopWarcoinItemPage* getItemPage() const { return itemPage; }

private:
    // The values double as tab numbers, so their order must match the button names given to
    // bindTabs.
    enum Tab { kHeroTab, kItemTab };
    void onSelTabBtn(int tab);
    void refreshTimer();
    static void onProcessDrawCardSingleResult(const S2CHeroEntry& added);

    UiTabs* tabs = nullptr;
    UiShopWarcoinHeroPage* heroPage = nullptr;
    UiShopWarcoinItemPage* itemPage = nullptr;
    engine::Text* txtTime = nullptr;
    int nextSeasonStart = 0;
};
