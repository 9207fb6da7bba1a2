#pragma once

#include "Game/Framework/UiComponent.h"

class UiCountryWarSetHeroItem;

/// One team with its five heroes: the campaign's, or a saved group and where it is on the world map.
class UiBattleArrayListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/school/schoolDeployListItem.csb";

    void onInit() override;
    void refreshUi(int index); // of the saved groups, from 0
    void refreshUiByDuplicate();

private:
    static constexpr int kCampaignTeam = -1;

    void showHeroes(const int32_t (&heroIds)[5], int count);
    void edit() const;
    void rename() const;

    std::array<UiCountryWarSetHeroItem*, 5> cells {};
    engine::Text* txtTitle = nullptr;
    engine::Text* txtCity = nullptr;
    engine::Node* btnRename = nullptr;
    engine::Widget* layoutRename = nullptr;
    int groupIndex = kCampaignTeam;
};
