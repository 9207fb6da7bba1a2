#pragma once

#include "Game/Assistance/Hosting/CountryHosting.h"

/// Takes the awards of past convoys, founds a group if the player has none, sends a convoy of coins and looks after it.
class CountryConvoyHosting : public CountryHosting, public OneHosting<CountryConvoyHosting> {
public:
    bool checkCanConvoy(float dt);

private:
    enum Step { kOnTheMap = 1, kAtTheGroup = 2, kAtTheAwards = 3, kAsked = 5, kSent = 6, kClosed = 7 };

    void takeStep(float) override;
    bool checkOpenConvoyPanel();
    bool checkOpenConvoyAwardPanel();
    bool checkReceiveConvoyAward();
    bool checkCloseAwardPanel();
    bool checkCreateConvoyGroup();
    bool checkStartCoinConvoy();
    bool checkConfirmStartConvoy();
    bool closeConvoyPanel();
    bool moveToConvoyTroop();
};
