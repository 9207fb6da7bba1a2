#pragma once

#include "Game/World/Spline.h"
#include "Game/World/TroopFigure.h"

struct CityConfig;

/// A troop that walks from city to city along the drawn roads, by the server's clock.
class CountryWarMapTroop : public TroopFigure {
public:
    /// Each time that it is taken into use.
    void active();
    bool isExpired() const { return marchPercent > 1; }
    void showFocusEffect();
    // The ends of the road that it walks; -1 for none.
    int getTroopCurCity() const { return cityAt(segmentIndex); }
    int getTroopNextCity() const { return cityAt(segmentIndex + 1); }

    /// Shares the time among the roads of a path of up to 20 cities.
    void buildRoads(const int* path, int totalTime, int camp);
    /// The curve of the present segment. Without its cities or its road the old curve stays.
    void buildPath();
    /// Where a troop leaves one city for another.
    static engine::Vec2 calculatePoint(const CityConfig* from, const CityConfig* to);

    virtual void onBindUi() { }
    virtual void onCalculatePercent() { }
    virtual void onAfterActive() { }
    virtual void updateWalk();
    virtual void breathe(float dt);
    virtual void destroy() { }
    virtual void refreshUi() { }

    /// Lets time pass without a step, as long as the whole road to the next city lies out of this view.
    bool passUnseen(float dt, const engine::Rect& view);
    void catchUp(); // with the steps that were left out

    void setVisible(bool visible) override;

protected:
    CountryWarMapTroop();
    void endFocusEffect();

    int segmentIndex = -1; // from this city of the path to the next; -1 before the first step
    float segmentTime = 0;
    float marchPercent = 0; // above 1 the march is over
    float elapsed = 0;
    Spline spline; // of the present segment
    engine::Rect roadArea; // which that does not leave
    float roadEnd = 0; // in seconds, as `elapsed`
    bool isBehind = false;
    std::vector<int> cityPath;
    std::vector<float> segmentDurations;

private:
    int cityAt(int index) const;
    engine::Node* findFocusNode() const;
};
