#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/World/TroopFigure.h"

class UiTocampTroopInfoComponent;

/// A troop that camps at a city. It plants its flag, walks and works as chance has it; the server knows nothing of
/// that.
class CountryWarTocampTroop : public TroopFigure {
public:
    static CountryWarTocampTroop* create();

    void setMovementData(const CountryEncampMain& record) { encamp = record; }
    int getCityId() const { return encamp.cityId; }
    UiTocampTroopInfoComponent* getPlate() const { return plate; }
    virtual bool getNeedRemove() const { return needRemove; }
    virtual void setNeedRemove(bool remove) { needRemove = remove; }
    virtual int getMatchEncampId() const { return matchEncampId; }
    virtual void setMatchEncampId(int id) { matchEncampId = id; }

    void active();
    void refresh();
    void breathe(float dt);
    void destroy();
    void setVisible(bool visible) override; // with its plate

private:
    enum State { kPlantFlag = 1, kWalkOut, kWork, kWalkBack };

    void chooseSpots();
    void changeState();
    void plantFlag();
    void walk(engine::Vec2 from, engine::Vec2 to);
    void work();
    void playAsSide(std::string_view clip);
    void askForList() const;

    CountryEncampMain encamp {};
    UiTocampTroopInfoComponent* plate = nullptr; // the manager's
    bool needRemove = false;
    int matchEncampId = -1;
    engine::Vec2 cityCentre;
    engine::Vec2 campSpot;
    engine::Vec2 workSpot;
    int stateEndTime = 0; // server time; 0 none
};
