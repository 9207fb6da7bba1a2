/*
 * Declares the cell, the row of seven and the panel for choosing a hero. A cell keeps just the
 * hero's id and draws him from it, while the panel holds the ids in the order shown.
 */
#pragma once

#include "Game/Ui/MercenaryPanel/Posts.h"

class UiCountryWarMercenarySelectItem : public ClickableHeroCell<UiCountryWarMercenarySelectItem> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMercenarySelectItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    void refresh();

private:
    engine::ImageView* imgBg = nullptr;
    int heroId = -1;
};

struct UiCountryWarMercenarySelectListItem : HeroCellRow<UiCountryWarMercenarySelectItem, 7> {
    static constexpr const char* kLayout = "ui/countryWar/countryWarMercenarySelectListItem.csb";
};

/// Picks the hero for a mercenary post.
class UiCountryWarMercenarySelectPanel : public HeroGridPanel<UiCountryWarMercenarySelectListItem> {
public:
    // Call this after bindMembers, which sets the number back to -1; pick sends it as it is.
    void setMercenarySlotId(int number) { post = number; }

private:
    void bindMembers() override;
    void refresh() override;
    void pick(int heroId) const;

    int post = -1;
    std::vector<int> heroIds;
};
