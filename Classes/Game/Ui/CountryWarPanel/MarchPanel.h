#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CountryTroopRecords.h"

class UiCountryWarMoveTroopListItem;

/// What the panels of one march share: its heroes and the time that is left. They close when it is gone.
class MarchPanel : public UiTemplate {
public:
    void refreshPanel(int newMovementId);
    void refreshUi();

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    virtual void refreshBaseInfo() = 0;
    virtual void onTimerRefresh();

    int getMovementId() const { return movementId; }
    const MovementGroup* findMarch() const;
    static int secondsLeft(const MovementGroup& march);
    void showTime(const MovementGroup& march);

private:
    void refreshHeroList();

    UiList<UiCountryWarMoveTroopListItem>* rows = nullptr;
    engine::Text* txtHeroCount = nullptr;
    engine::Text* txtTime = nullptr;
    int movementId = 0;
    std::vector<CountrySlotHero> heroes;
};
