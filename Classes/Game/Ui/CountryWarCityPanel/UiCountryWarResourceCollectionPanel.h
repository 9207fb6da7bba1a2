#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCountryWarCityHeroItem;
class UiCountryWarSlotHeroItem;
struct S2CCommonResult;
struct S2CResourcePoint;

/// The resource point that the player looks at: what it holds, who gathers there and how far he has come.
class UiCountryWarResourceCollectionPanel : public UiTemplate {
public:
    void refresh() override;

private:
    struct Progress {
        engine::Node* frame = nullptr;
        engine::LoadingBar* bar = nullptr;
        engine::Text* label = nullptr;
        engine::Node* idleNote = nullptr;
    };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onTriggerTaskGuide() override { } // only for the point that the guide leads to

    void refreshBaseInfo();
    void showGatherer();
    void refreshTimerInfo();

    static void onResourcePointUpdate(const S2CResourcePoint& news);
    static void onResourceGatherTreat(const S2CCommonResult* answer);
    static void onResourcePointRemoved(const int& pointId);

    static void handleBtnCollectionClick();
    static void handleBtnWithdrawClick();
    static void handleBtnAttackClick();
    static void handleBtnWatchClick();
    static void handleBtnAcceptClick();
    void onResourceInfoResponseReceived() { refresh(); }

    engine::BitmapText* fntTitle = nullptr;
    engine::ImageView* imgPoint = nullptr;
    std::array<engine::ImageView*, 2> imgIcons {};
    engine::Text* txtCity = nullptr;
    engine::Text* txtAmount = nullptr;
    engine::Text* txtLifetime = nullptr;
    std::array<engine::Text*, 2> txtSpeeds {}; // of the point, of its gatherer
    engine::Text* txtGatherer = nullptr;
    engine::Text* txtPower = nullptr;
    engine::Text* txtLoot = nullptr;
    std::array<Progress, 2> progress; // amount, time
    engine::Node* nodeGatherer = nullptr;
    engine::Node* nodeNobody = nullptr;
    UiCountryWarCityHeroItem* badge = nullptr;
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    std::array<engine::Widget*, 5> buttons {};
};
