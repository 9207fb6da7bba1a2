/*
 * Declares a panel built around one stored technology entry. The buttons and the switch only send
 * requests, while the protected and private handlers bring the answers back into the entry and
 * redraw it. The widget pointers are null until bindMembers has run.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/GuildRecords.h"

class UiNationRecommendSwitchItem;
struct GuildTechEntryConfig;
struct GuildTechLevelConfig;

/// One technology: what it does, two ways to donate to it, and the officials' switch that recommends it.
class UiNationTechDonatePanel : public UiTemplate {
public:
    // Stores the entry in any case, but draws it only if the layout's root node exists.
    void bindData(const GuildTechEntry& entry);
    void handleBtnDonate1Click() { donate(0); }
    void handleBtnDonate2Click() { donate(1); }
    static void handleBtnResearchClick();
    /// True when it has asked the server.
    bool handleRecommendSwitchClick() const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    void refreshUi();
    void showEffects(const GuildTechEntryConfig& row, const GuildTechLevelConfig& level, bool canRise);
    void showDonations(const GuildTechLevelConfig& level);
    // The kind is 0 or 1 and also indexes the price and chance arrays below.
    void donate(int kind) const;
    void takeFromList();
    void onTechListResponse();
    void onTechDonate(const S2CCommonResult* answer);
    void onTechRecommend() { takeFromList(); }
    void onTechResearch() { takeFromList(); }
    void onPlayerAttributeChange() { refreshUi(); }
    void onRefreshTimer();

    engine::BitmapText* fntName = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtPoints = nullptr;
    engine::Text* txtEffect = nullptr;
    engine::Text* txtNextEffect = nullptr;
    engine::Text* txtMerit = nullptr;
    engine::Text* txtPrestige = nullptr;
    engine::Text* txtCountdown = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::LoadingBar* barPoints = nullptr;
    engine::Node* imgRecommended = nullptr;
    engine::Node* markTopLevel = nullptr;
    // Hidden and shown together by showEffects, as the opposite of markTopLevel.
    std::array<engine::Node*, 3> belowTopLevel {}; // what a technology shows while it can rise
    // By kind of donation
    std::array<engine::ImageView*, 2> imgCurrencies {};
    std::array<engine::Text*, 2> txtPrices {};
    std::array<engine::Text*, 2> txtChances {};
    UiNationRecommendSwitchItem* recommendSwitch = nullptr;
    // The panel's own copy, replaced by bindData and takeFromList.
    GuildTechEntry tech {};
    // True from the timer's request until a list arrives, which keeps the timer from asking every
    // second.
    bool isListRequested = false;
};
