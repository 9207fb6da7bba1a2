#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/World/CountryWarMapTroop.h"

/// A team of heroes on its march, with a plate that tells whose it is.
class CountryWarHeroTroop : public CountryWarMapTroop {
public:
    static CountryWarHeroTroop* create();

    void setMovementData(const MovementGroup& group) { march = group; }
    /// Takes a changed record and keeps its place; with `reverse` the record's path is the way back.
    void updateTroopData(const MovementGroup& group, bool reverse);
    bool isFifhtIng() const { return march.isFighting != 0; }
    int getCamp() const { return march.camp; }
    void showFightAnim(bool on);

    /// A march has changed, and gets a fresh troop. The manager hears it once for all troops.
    static void onRecvUpdate(const S2CMarch* message);
    // The message begins with the id of a march that the handler holds.
    void onRecvAceeled(int movementId) { followMarch(movementId, false); }
    void onRecvReturnBack(int movementId) { followMarch(movementId, true); }

    void onBindUi() override;
    void onCalculatePercent() override;
    void onAfterActive() override;
    void breathe(float dt) override;
    void destroy() override;
    void refreshUi() override;

private:
    enum Side { kSelf, kSameCamp, kEnemy, kOwnSoldiers, kEnemySoldiers, kSideCount };

    Side getSide() const;
    void keepPlace(bool reverse);
    void showMarch();
    void followMarch(int movementId, bool reverse);
    void openInfo() const;

    MovementGroup march {};
    engine::Text* txtName = nullptr;
    engine::Text* txtNum = nullptr;
    TroopCountdown countdown;
    engine::ImageView* imgHero = nullptr;
    engine::Node* imgHide = nullptr;
    std::array<engine::Node*, kSideCount> sideMarkers {};
    engine::Node* nodeFight = nullptr;
    bool isOwn = false;
    bool showsFight = false;
};
