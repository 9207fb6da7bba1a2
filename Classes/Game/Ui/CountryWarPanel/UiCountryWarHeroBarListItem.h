#pragma once

#include "Game/Framework/UiComponent.h"

class UiHeroRectangeItem;
struct CountryEncampInfo;
struct CountryGuardHero;

/// One of the player's groups on the world map: its heroes, its place, what it does, and what it can be told to do.
class UiCountryWarHeroBarListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarHeroBarListItem.csb";
    using ClickCallback = std::function<void(UiCountryWarHeroBarListItem* row)>;

    void onInit() override;
    void onShow() override;
    void onClose() override { stopObserving(); }

    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id) { heroId = id; }
    virtual int getHeroType() const { return pageType; } // the page that it stands on
    virtual void setHeroType(int page) { pageType = page; }
    virtual int getGroupID() const { return groupIndex; } // into the handler's list; -1 for none
    virtual void setGroupID(int index) { groupIndex = index; }
    void setClickedEvent(const ClickCallback& callback) { clickedEvent = callback; }

    void refreshItem();
    void clear();
    void reset() { groupIndex = -1; }

private:
    static constexpr int kHeroes = 5;

    void bindActions();
    const CountryEncampInfo* getGroup() const; // null unless it has a leader
    void showHero(int place, const CountryGuardHero* hero);
    void showSoldiers(const CountryEncampInfo& group);
    void showState(const CountryEncampInfo& group);
    void showModes(const CountryEncampInfo& group);
    void refreshTimer();
    void switchMode(engine::Widget* button, int mode, int price) const;
    void jump() const;

    std::array<UiHeroRectangeItem*, kHeroes> heads {};
    std::array<engine::Text*, kHeroes> txtNames {};
    std::array<engine::LoadingBar*, kHeroes> barBloods {};
    std::array<std::array<engine::Node*, 10>, kHeroes> imgStrengths {};
    engine::Node* nodeMoving = nullptr;
    engine::Node* nodeEncamped = nullptr;
    engine::Text* txtGroup = nullptr;
    engine::Text* txtPower = nullptr;
    engine::Node* txtWhere = nullptr;
    RichTextEx* txtCity = nullptr;
    engine::Text* txtTimer = nullptr;
    engine::Text* txtFrom = nullptr;
    engine::Text* txtTo = nullptr;
    engine::Text* txtStatus = nullptr;
    engine::Text* txtSoldiers = nullptr;
    engine::Widget* btnOpen = nullptr;
    engine::Widget* btnHide = nullptr;
    engine::Widget* btnEndOpen = nullptr;
    engine::Widget* btnEndHide = nullptr;
    engine::Widget* btnRevive = nullptr;

    int heroId = -1;
    int pageType = -1;
    int groupIndex = -1;
    int endTime = 0; // of the state; 0 when it has none
    ClickCallback clickedEvent;
};
