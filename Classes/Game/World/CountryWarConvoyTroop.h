#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/World/Spline.h"
#include "Game/World/TroopFigure.h"

struct ConvoyInfo;
class UiBindComponent;

/// The plain seconds of a convoy's roads; two cities without a road have no entry.
std::vector<int> convoyRoadTimes(const std::vector<int>& cityPath);
/// From the middle of one city to the middle of the next. Empty without the road or one of its cities.
void buildConvoyCurve(Spline& curve, int fromCity, int toCity);
/// The seconds for which robbers are holding it up. Once they let it go, the server has added them to its duration.
int convoyHeldSeconds(const ConvoyMovement& convoy, int now);
/// The seconds that it has been moving, of those that it needs for the way.
float convoyElapsed(const ConvoyMovement& convoy);
int convoyTravelTime(const ConvoyMovement& convoy);
int convoySecondsLeft(const ConvoyMovement& convoy);

/// A cart on its road, with its owner, cargo, stars and shield. It stands while it is robbed.
class CountryWarConvoyTroop : public TroopFigure {
public:
    static CountryWarConvoyTroop* create();
    CountryWarConvoyTroop();

    void setMovementData(const ConvoyMovement& movement) { convoy = movement; }
    void active();
    void refresh();
    void breathe(float dt);
    void updateWalk();
    void refreshSafty();
    void destroy();
    bool isExpired() const { return marchPercent >= 1 || convoy.convoyId < 1; }

    /// The answer to a tap. The manager hears it once for all convoys.
    static void onRecieveDetailInfo(const ConvoyInfo& info);
    static bool isRoadConnectCity(int roadId, int cityId);

private:
    void bindUi();
    void advanceTo(float seconds);
    void startRobbery();
    void endRobbery();
    bool isEnemy() const;
    void askForDetail() const;

    ConvoyMovement convoy {};
    float marchPercent = 0;
    float elapsed = 0;
    bool isMoving = false;
    std::vector<int> cityPath; // with the forts
    std::vector<float> segmentDurations;
    int segmentIndex = -1;
    Spline spline; // of that segment

    engine::Text* txtName = nullptr;
    engine::Text* txtRobName = nullptr;
    TroopCountdown countdown;
    TroopCountdown shieldCountdown;
    engine::ImageView* imgHero = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Node* imgSelf = nullptr;
    engine::Node* imgEnemy = nullptr;
    engine::Node* progressCell = nullptr;
    engine::Node* nodeShield = nullptr;
    UiBindComponent* fightAnim = nullptr;
};
