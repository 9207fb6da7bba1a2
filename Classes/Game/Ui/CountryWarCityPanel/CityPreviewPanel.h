#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivatePreviewListItem.h"

class UiCountryWarCityForageTips;

/// The place of a group in a list, by its state.
using GroupOrder = std::array<int, 7>;
/// The player's groups that stand in the city: not those on their way from it.
std::vector<CountryWarPrivateSetGroupItemData> listGroupsIn(int cityId, const GroupOrder& order);

/// What both previews of a city have: the player's groups, forage and soldiers there, and the ways to send more.
class CityPreviewPanel : public UiTemplate {
public:
    /// The city stays for the next opening.
    void bindData(int shownCity);

protected:
    template <class Row> void bindPreview();
    void onShow() override;
    virtual void refreshUi() = 0;
    virtual void refreshBaseInfo();
    virtual void onTopTouchEvent();
    void refreshHeroList(const GroupOrder& order);
    void handleBtnDispatchResourceClick() const;

    engine::BitmapText* fntTitle = nullptr;
    int cityId = 0;

private:
    void showNeighbours();

    UiListViewAutoCache* groupRows = nullptr;
    engine::Text* txtGroupCount = nullptr;
    engine::Text* txtNeighbours = nullptr;
    RichTextEx* txtSoldiers = nullptr;
    engine::Text* txtForage = nullptr;
    engine::Text* txtConsume = nullptr;
    UiCountryWarCityForageTips* ownTips = nullptr;
    std::vector<CountryWarPrivateSetGroupItemData> groups;
};
