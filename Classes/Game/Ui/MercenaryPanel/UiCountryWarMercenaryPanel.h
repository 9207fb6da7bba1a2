#pragma once

#include "Game/Ui/MercenaryPanel/Posts.h"

/// One of the posts on which the player hires out a hero: locked by peerage, empty, or filled.
class UiCountryWarMercenaryItem : public PostCell<UiCountryWarMercenaryItem> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMercenaryItem.csb";

    void onInit() override;
    virtual int getSlotID() const { return post; }
    virtual void setSlotID(int number); // from 1
    void refresh();
    void handleHeroPostEvent() const;

private:
    void takeHeroOff() const;

    engine::Text* txtCount = nullptr;
    engine::Text* txtRank = nullptr;
    int post = -1;
};

struct UiCountryWarMercenaryListItem : HeroCellRow<UiCountryWarMercenaryItem, 5> {
    static constexpr const char* kLayout = "ui/countryWar/countryWarMercenaryListItem.csb";
};

/// The heroes that the player hires out, and what they have earned.
class UiCountryWarMercenaryPanel : public HeroGridPanel<UiCountryWarMercenaryListItem> {
public:
    virtual void refreshList();
    void refreshMercenaryInfo();
    static int getBorrowCount();

private:
    void loadUiTypeConfiguration() override { setStyle(postsStyle()); }
    void bindMembers() override;
    void onShow() override;
    void onRevMercenaryData();

    engine::Widget* btnReceive = nullptr;
    engine::Text* txtHeroCount = nullptr;
};
