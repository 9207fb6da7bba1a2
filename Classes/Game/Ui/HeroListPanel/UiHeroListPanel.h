#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"
#include "Game/Ui/HeroListPanel/UiHeroListItem.h"

/// The roster: all of the player's heroes as cards. Its filters lie in User, where the hero's window reads them too.
class UiHeroListPanel : public UiTemplate {
public:
    void setHeroCountryKind(int kind, bool refresh) { setFilter(UiHeroFilterPopUps::kCountry, kind, refresh); }
    void setHeroGradeKind(int kind, bool refresh) { setFilter(UiHeroFilterPopUps::kGrade, kind, refresh); }
    void setHeroTabKind(int kind, bool refresh) { setFilter(UiHeroFilterPopUps::kSoldiers, kind, refresh); }
    void refreshHeroList();

    void onItemSelectedChange(int heroId, bool selected);
    void setOperateMode(int mode); // a HeroOperateMode
    bool isHeroHasSellTag(int heroId) const;
    /// The node path of his card; empty while that is out of view.
    std::string getHeroListSingleItemNameByHeroId(int heroId) const;

private:
    void loadUiTypeConfiguration() override { setStyle({ .adaptIPhoneX = true }); }
    void bindMembers() override;
    void bindFilters();
    void onShow() override;
    void onClose() override;
    void onTopTouchEvent(const engine::Vec2& location);

    void setFilter(UiHeroFilterPopUps::Kind kind, int value, bool refresh);
    void fillRow(UiHeroListItem* row, int index);
    void showFromTop();
    void reverseOrder();
    void openHero(int heroId) const;
    void finishMarking(HeroOperateMode purpose);

    UiList<UiHeroListItem>* rows = nullptr;
    UiHeroFilterPopUps* popUps = nullptr;
    std::array<engine::BitmapText*, 3> filterNames {};
    engine::Node* txtNoHero = nullptr;
    engine::Node* txtNoMatch = nullptr;
    engine::Sprite* orderArrow = nullptr;
    engine::Text* txtCount = nullptr;

    std::vector<int> heroIds;
    std::vector<int> markedIds;
    bool isBestFirst = true;
    int operateMode = kBrowseHeroes;
};
