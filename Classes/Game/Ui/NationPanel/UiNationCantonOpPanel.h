/*
 * Pairs a list panel with its row: the panel keeps copies of the cities and gives one to each row,
 * which then refreshes its own timer every second.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/NationPanel/CantonRow.h"

class UiNationCantonOpListItem : public CantonRow {
public:
    static constexpr const char* kLayout = "ui/nation/nationCantonOpListItem.csb";

    void onInit() override;
    void refreshUi(int type, const CountryCity& seat);

private:
    void showPeerage(UiPlayerItemCircle* portrait, int peerage) override;
    void refreshTimer();

    engine::Text* txtHeldFor = nullptr;
    engine::LoadingBar* barHeldFor = nullptr;
};

/// The canton seats that the nation holds: either those that are cantons, or those that are not yet.
class UiNationCantonOpPanel : public UiTemplate {
public:
    // 0 and 1 are compared directly with a city's isCanton, so these numbers must stay. kNoType
    // matches neither and keeps refreshPanel from filling the list.
    enum Type { kNoType = -1, kClosedCantons = 0, kOpenCantons = 1 };
    void setType(int type);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override { seats.clear(); }

private:
    void refreshPanel();
    void onCantonOpenSuccess(const int& cityId);

    UiList<UiNationCantonOpListItem>* rows = nullptr;
    std::vector<CountryCity> seats;
    int listType = kNoType;
};
