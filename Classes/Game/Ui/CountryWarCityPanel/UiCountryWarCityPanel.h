#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CountryCityRecords.h"
#include "Game/Ui/CountryWarCityPanel/CityTips.h"
#include "Game/Ui/CountryWarCityPanel/CityTroopRows.h"

class UiCityFacts;
class UiCitySlotGrid;
class UiCountryWarCityHeroItem;
class UiCountryWarStateNode;
struct S2CCommonResult;

/// One city of the world map: its slots, its stores and the troops on their way to it. It keeps its layout between
/// the openings, and shows no city until setCityID().
class UiCountryWarCityPanel : public UiTemplate {
public:
    void setCityID(int cityId);
    int getCityID() const { return city.cityId; } // 0 while none is shown
    /// The marches are listed anew at the next second.
    void setTroopListDirty(bool dirty) { isTroopListDirty = dirty; }
    void updateSlotCityInfo(const S2CCountryBroadCityInfo& news);

    void handleBtnDispatchHeroClick() const;
    void handleBtnTransferClick() const;
    void handleBtnViewCampClick() const;
    static void handleBtnEscapeClick();

    int getInCityResource(int kind, bool isEnemy) const;
    int getChiefSlotIndex(int cityType) const; // -1 for none
    bool isChiefSlotEmpty(int) const;
    static int getChiefSlotFightingConditon(int cityType);
    int getSelfViceSlotOccupyedCount() const;
    int getEnemyViceSlotOccupyedCount(int cityType) const;
    std::vector<int> getGarrasionableSlots() const;
    std::vector<int> getQuarterableSlots() const;
    /// Whose officials are the city's, and which of that country's cantons; what cannot be told is left alone.
    void getOfficialCantonIndex(int& camp, int& index) const;

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void bindButtons();
    void afterBindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onShow() override;
    void onTriggerTaskGuide() override { } // only once the city is known
    void onClose() override;
    void saveRunningData() override { savedCity = city; }
    void revertRunningData() override;

    void refreshCityInfo();
    void refreshCityBaseInfo();
    void refreshTroopInfo();
    void onRefreshRevive();
    void refreshTimer();
    void handleNewbieGuideProcess();
    void pointAtSlot(bool isOccupied, int firstRing);
    void pointAt(const engine::Node* target, engine::Vec2 share);

    void onBroadCastCityInfo(const S2CCountryBroadCityInfo& news);
    void onBroadCityResource();
    void onBroadCastSlotInfo(const S2CCountryBroadSlotInfo& news);
    void onReceiveSlotInfo(const S2CCountrySlotInfo& slot);
    static void onReceiveHeroStartMoveToCity(const S2CCommonResult& answer);
    void onCityHeroBatchChange();
    void onTopTouchEvent();

    void onClickedSlot(const UiCountryWarCityHeroItem* badge);
    void openCityOfficials() const;
    void openCantonOfficials() const;
    void speedUpAll();
    void onHeroMoveTroopChange() { isTroopListDirty = true; }
    void onCityResourceUpdate();
    void onRefreshOfficial() { refreshCityBaseInfo(); }

    UiCityFacts* facts = nullptr;
    UiCitySlotGrid* grid = nullptr;
    UiCountryWarStateNode* stateNode = nullptr;
    UiBindComponent* guideHand = nullptr;
    UiList<UiCountryCityTroopListItem>* troopRows = nullptr;
    UiList<UiCountryCityReviveListItem>* reviveRows = nullptr;
    RichTextEx* txtEscape = nullptr;
    engine::Widget* btnBuild = nullptr;
    engine::Widget* btnDamage = nullptr;
    engine::Widget* btnDispatch = nullptr;
    engine::Widget* btnEscape = nullptr;
    engine::Node* imgDefenseNote = nullptr;
    TipBubble awardNote;

    S2CCountryCityInfo city {};
    S2CCountryCityInfo savedCity {}; // over a change of stage
    int stageType = 0;
    int cantonCamp = -1;
    int cantonIndex = -1;
    std::vector<CityMovementGroup> troops;
    std::vector<CityMovementGroup> fallenGroups;
    bool isTroopListDirty = false;
    bool isSlotAwaited = false; // the player has tapped one
};
