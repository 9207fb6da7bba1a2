#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/World/TroopFigure.h"

/// A party that walks straight from a city to a resource point, or back.
class CountryWarCollectTroop : public TroopFigure {
public:
    static CountryWarCollectTroop* create();
    CountryWarCollectTroop();

    void setMovementData(const GatherMarching& record) { march = record; }
    /// Begins the record's leg anew, by the server's clock.
    void updateMovementData(const GatherMarching& record);
    virtual bool getNeedRemove() const { return needRemove; }
    virtual void setNeedRemove(bool remove) { needRemove = remove; }
    bool isExpired() const;

    void active(bool again);
    void refresh();
    void breathe(float dt);
    void updateWalk();
    void destroy();
    std::string_view getAnimationName(int direction) const; // 0 to 3

private:
    void bindUi();
    void chooseLeg(bool again);

    GatherMarching march {};
    bool needRemove = false;
    float elapsed = 0;
    engine::Vec2 start;
    engine::Vec2 way; // from there to the leg's end

    engine::Text* txtName = nullptr;
    engine::Text* txtNum = nullptr;
    TroopCountdown countdown;
    engine::ImageView* imgHero = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Node* imgSelf = nullptr;
    engine::Node* imgEnemy = nullptr;
};
