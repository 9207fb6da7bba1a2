#pragma once

#include "Game/Assistance/Hosting/CommonHosting.h"

/// The tasks that begin on the world map. Their searches cost time, so only every few askings make one.
class CountryHosting : public CommonHosting {
public:
    void forget() { checkTimer = 0; }

    int target = -1; // a city or a point

protected:
    bool isCheckDue(float dt);
    /// Keeps what a search has found; -1 is no work.
    bool beginAt(int found);
    bool enterCountryStage(float seconds = 3.5f) { return enterStage(checkJumpToCountryWar, seconds); }
    bool moveToCity(); // step 1
    bool pressInCity(const char* button); // step 2

    // From the list of groups to the march or the battle.
    bool openDeployPanel(); // step 4
    bool quickDeploy(); // step 5; a full team goes on to step 6 without it
    bool pressAction() const; // step 6

private:
    float checkTimer = 0;
    bool hasScrolled = false; // to the row of the group
};

/// Opens the city of an award for its works. The manager never chooses it.
class CountryDevelopAwardHosting : public CountryHosting, public OneHosting<CountryDevelopAwardHosting> {
public:
    bool checkCanDevelopAward(float dt) { return isCheckDue(dt) && beginAt(getDevelopAwardRecvCity()); }

private:
    void takeStep(float) override;
    bool checkOpenAwardPanel();
};

/// Presses for works in an own city that a strategy names.
class CountryDevelopHosting : public CountryHosting, public OneHosting<CountryDevelopHosting> {
public:
    bool checkCanDevelop(float dt) { return isCheckDue(dt) && beginAt(getDevelopableCity()); }

private:
    void takeStep(float) override;
    bool moveToDevelopAwardCity() { return moveToCity(); }
    bool checkOpenDevelopPanel() { return pressInCity("btn_build"); }
};

/// Presses for damage in a foreign city that a strategy names.
class CountryDestroyHosting : public CountryHosting, public OneHosting<CountryDestroyHosting> {
public:
    bool checkCanDestroy(float dt) { return isCheckDue(dt) && beginAt(getDestroyableCity()); }

private:
    void takeStep(float) override;
    bool moveToDestroyAwardCity() { return moveToCity(); }
    bool checkOpenDestroyPanel() { return pressInCity("btn_demage"); }
};

/// Sends a group to the best free resource point.
class CountryCollectHosting : public CountryHosting, public OneHosting<CountryCollectHosting> {
public:
    bool checkCanCountryCollect(float dt);

private:
    void takeStep(float) override;
    bool moveResourcePoint();
    bool openResourcePanel();
    bool openTroopsPanel();
    bool startCollect() { return pressAction() && finish(); }
};

/// Fights the bandits next to the player's city. It waits for each screen, and takes itself off after a defeat.
class CountryBanditHosting : public CountryHosting, public OneHosting<CountryBanditHosting> {
public:
    bool checkCanCountryBandit(float dt);
    bool isFighting() const override { return step >= 7; }

private:
    void takeStep(float) override;
    bool checkMoveToBandit();
    bool checkOpenBanditPanel();
    bool openTroopsPanel();
    bool startBattle() { return pressAction() && goTo(7); }
    bool checkAutoSkill() { return step == 7 && switchAutoSkillOn() && goTo(8); }
    bool checkBattleFinish();
};

/// Quarters a team in a city that a strategy names. The manager has no number for it, nor for the next.
class CountryQuarterHosting : public CountryHosting, public OneHosting<CountryQuarterHosting> {
public:
    bool checkCanQuarter(float dt) { return isCheckDue(dt) && beginAt(getQuarterableCity()); }

    int slot = 1;

private:
    void takeStep(float) override;
};

/// Takes the first award in an open list of quarters.
class CountryQuarterAwardHosting : public CountryHosting, public OneHosting<CountryQuarterAwardHosting> {
public:
    bool checkCanQuarterAward(float dt) { return beginIf(isCheckDue(dt)); }

private:
    void takeStep(float) override;
};
