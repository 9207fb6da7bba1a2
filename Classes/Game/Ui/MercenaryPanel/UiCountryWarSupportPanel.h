#pragma once

#include "Game/Ui/MercenaryPanel/Posts.h"

/// A post for an ally, locked by the player's office.
class UiCountryWarSupportItem : public PostCell<UiCountryWarSupportItem> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSupportItem.csb";

    void onInit() override;
    virtual int getPostId() const { return post; }
    virtual void setPostId(int number); // from 1
    void refresh();
    void handleHeroPostEvent() const;

private:
    engine::Node* lockMask = nullptr;
    engine::Text* txtOfficial = nullptr;
    int post = -1;
};

struct UiCountryWarSupportListItem : HeroCellRow<UiCountryWarSupportItem, 6> {
    static constexpr const char* kLayout = "ui/countryWar/countryWarSupportListItem.csb";
    void refreshItems();
};

/// The player's allies and his tickets for more. The server tells of no posts, so their list stays empty.
class UiCountryWarSupportPanel : public HeroGridPanel<UiCountryWarSupportListItem> {
public:
    static void clickOpenSelectSupport();
    virtual void refreshList();
    void refreshSupportInfo();

private:
    void loadUiTypeConfiguration() override { setStyle(postsStyle()); }
    void bindMembers() override;
    void onShow() override;
    void onRefreshSupportHeros();
    static int calculateSupportHeroCount();
    void calculateSelectLimit() { selectLimit = 0; }

    engine::Widget* btnSelect = nullptr;
    int selectLimit = 0;
};
