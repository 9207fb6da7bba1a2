#pragma once

#include "Game/Ui/NationPanel/CantonRow.h"

/// A capital or a canton's seat in the administration, where it is made a canton or given up.
class UiNationAdministrationListItem : public CantonRow {
public:
    static constexpr const char* kLayout = "ui/nation/nationAdministrationListItem.csb";

    void onInit() override;
    void refreshUi(const CountryCity& seat);

private:
    void showPeerage(UiPlayerItemCircle* portrait, int peerage) override;
    void showLevel();
    void openOfficials() const;
    void askToOpen() const;
    void askToGiveUp() const;

    engine::Text* txtLevel = nullptr;
    engine::Text* txtNeededLevel = nullptr;
    engine::Widget* btnOpen = nullptr;
};
