#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

#include <span>

struct CountryAwardEntry;
class UiAwardItem;

/// The page of one award of the country war, with the button that receives it.
class WarAwardPage : public UiComponent {
public:
    void loadData(const CountryAwardEntry& entry);
    void refreshUi(); // nothing changes when the award has gone
    int getAwardID() const { return awardId; }
    void setAwardID(int id) { awardId = id; }

protected:
    void bindReceiveButton(int sound);
    void receive() const;
    CountryAwardEntry* findEntry() const;
    /// For the pages with four cells; their layouts make room for the fourth in frame 5.
    void showFirstAwards(std::span<UiAwardItem* const> cells, const CountryAwardEntry& entry);

    virtual void showEntry(CountryAwardEntry& entry) = 0;
    virtual bool isEarned(const CountryAwardEntry&) const { return true; }

private:
    engine::Widget* btnReceive = nullptr;
    engine::Text* txtReceive = nullptr;
    int awardId = -1;
};

/// Up to five awards in a row. It is its timeline that shows the cells.
class UiCountrywarAwardAwardComp : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardAwardComp.csb";

    void onInit() override;
    void loadData(const CountryAwardEntry& entry);

private:
    std::array<UiAwardItem*, 5> cells {};
};

/// The camp's emblem, a few values and the awards.
class SimpleWarAwardPage : public WarAwardPage {
public:
    void onInit() override;

protected:
    virtual void showValues(const CountryAwardEntry& entry) = 0;
    void write(const char* label, const std::string& value);

private:
    void showEntry(CountryAwardEntry& entry) override;

    engine::ImageView* imgCamp = nullptr;
    UiCountrywarAwardAwardComp* strip = nullptr;
};

/// A day's pay for a post.
class UiCountrywarAwardDailyOfficialPage : public SimpleWarAwardPage {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardDailyOfficialPage.csb";

private:
    void showValues(const CountryAwardEntry& entry) override;
};

/// A share of the box that a city held.
class UiCountrywarAwardTreasureBoxPage : public SimpleWarAwardPage {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardTreasureBoxPage.csb";

private:
    void showValues(const CountryAwardEntry& entry) override;
};

/// What the end of a cup pays.
class UiCountrywarAwardSettlementPage : public SimpleWarAwardPage {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardSettlementPage.csb";

private:
    void showValues(const CountryAwardEntry& entry) override;
};
