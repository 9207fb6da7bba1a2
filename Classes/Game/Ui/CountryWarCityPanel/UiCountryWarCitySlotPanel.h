/*
 * Declares the panel for a single slot: its record, the widgets that show it, and the handlers for
 * news and buttons. The record is filled by bindData(), changed by news and emptied on closing. A
 * second copy carries it across a battle, from saveRunningData() to revertRunningData().
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CountryCityRecords.h"

class UiCountryWarCityHeroItem;
class UiCountryWarSlotHeroItem;
class UiSegmentProgressBar;

/// One slot of a city: who holds it, and what the player can do there. Its record is gone when it closes, so an
/// action that closes it takes city and slot first.
class UiCountryWarCitySlotPanel : public UiTemplate {
public:
    void bindData(const S2CCountrySlotInfo& shown);
    void getBindSlotInfo(S2CCountrySlotInfo& out) const { out = slot; }
    // Narrower than isFoughtOver(), which also includes the preparation before a fight.
    bool isBattling() const { return slot.slotState == kSlotFighting; }
    bool canSlotDefend() const; // its queue has room
    void refresh() override;
    // Has to run while the panel is still open, because onClose() empties the record that is
    // copied here.
    void saveRunningData() override { saved = slot; }
    void revertRunningData() override;

    // Actions without a button
    void handleBtnStationClick() const;
    void handleBtnHegemonyBattleClick() const;

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    // refreshActionBtns() calls the base version itself.
    void onTriggerTaskGuide() override { } // only once the buttons stand
    // After this isBound() is false, so handlers that still run find no slot to act on.
    void onClose() override { slot = {}; }

    // Ids start at 1; an empty record has 0 in both and is not bound.
    bool isBound() const { return slot.cityId > 0 && slot.slotId > 0; }
    bool isFoughtOver() const { return slot.slotState == kSlotFighting || slot.slotState == kSlotPreparing; }
    void requestSlot() const;
    // Takes the holder from the shared state without asking the server.
    void syncSlotInfoWithCountryHandler();
    void tryToRefreshWithCityIdAndSlotId();
    void refreshCityBaseInfo(const S2CCountryCityInfo& city);
    void refreshSlotInfo();
    void refreshActionBtns();
    void showOwnButtons();
    void showEnemyButtons();
    void onRefreshTimer();

    void onBroadCastCityInfo(const S2CCountryBroadCityInfo& news);
    void onBroadCastSlotInfo(const S2CCountryBroadSlotInfo& news);
    // Called directly by the hiring button, not by an observer.
    void onRevMercenaryData() const;

    void handleBtnBattleEnemyClick() const;
    void handleBtnBorrowClick() const;
    void handleBtnWatchClick() const;
    void handleBtnWithdrawClick() const;
    void handleBtnGuardClick() const;
    static void handleBtnAcceptBattleSelfClick();
    void handleBtnViewGuardQueueClick() const;
    // The answer's content is not used; the slot is simply requested again.
    void onReceiveWithdrawHeroFromSlot() { requestSlot(); }
    void onSlotHeroDispatch() const;
    static void onRecvCountryPreparationLayout();

    engine::BitmapText* fntTitle = nullptr;
    engine::BitmapText* fntCity = nullptr;
    engine::ImageView* imgCamp = nullptr;
    std::array<engine::Node*, 3> txtRelations {}; // own, enemy, nobody's
    engine::Text* txtLevel = nullptr;
    engine::Text* txtBonus = nullptr;
    engine::Text* txtGuards = nullptr;
    engine::Text* txtStations = nullptr;
    UiSegmentProgressBar* barGuards = nullptr;
    UiSegmentProgressBar* barStations = nullptr;
    UiCountryWarCityHeroItem* badge = nullptr;
    // Cells that the slot's heroes do not fill are handled by war::showHeroes().
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    engine::Node* nodeFighting = nullptr;
    engine::BitmapText* fntFighting = nullptr;

    engine::Node* nodeOwnButtons = nullptr;
    engine::Node* nodeEnemyButtons = nullptr;
    engine::Widget* btnQueue = nullptr;
    engine::Widget* btnWithdraw = nullptr;
    engine::Widget* btnGuard = nullptr;
    engine::Widget* btnAccept = nullptr;
    engine::Widget* btnWatchOwn = nullptr;
    engine::Widget* btnWatchEnemy = nullptr;
    engine::Widget* btnBattle = nullptr;
    engine::Widget* btnBorrow = nullptr;
    engine::Node* imgForage = nullptr;
    engine::Text* txtGuard = nullptr;
    engine::ImageView* imgQuarterTip = nullptr;
    engine::Node* imgGuardTip = nullptr;
    // Used for vice slots only; elsewhere the attack button stands alone at a fixed place.
    float battleButtonX = 0; // beside the one for hiring

    // Everything on the panel is drawn from this copy, so a change to it needs a refresh() to
    // become visible.
    S2CCountrySlotInfo slot {};
    S2CCountrySlotInfo saved {}; // over a battle
    // The stage at binding time; attacks are allowed only from the world map and the versus map.
    int stageType = 0;
};
