#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationTechDonateListItem;

/// The nation's technologies, under the level that they make together.
class UiNationTechDonateMainPanel : public UiTemplate {
public:
    /// Unless an answer is still to come.
    void requestGuildTechList();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onGuildTechListResponse();
    void refreshUi();
    void refreshBaseInfo();

    UiList<UiNationTechDonateListItem>* rows = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtProgress = nullptr;
    engine::Text* txtRecommended = nullptr;
    engine::Text* txtPrestige = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    bool isRequestPending = false;
};
