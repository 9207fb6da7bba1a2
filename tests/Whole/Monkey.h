#pragma once

#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

#include <map>
#include <random>

/// A player who does anything that the screen allows. Each seed is the same run every time. A failure, also a crash,
/// prints the seed and the last steps.
class Monkey : public WorldMapJourney {
public:
    /// MONKEY=first,count in the environment names other seeds than those from 0.
    static std::vector<unsigned> seeds(unsigned usualCount);

protected:
    explicit Monkey(unsigned seed, Account who = Account::Player);
    ~Monkey() override;

    int roll(int below) { return static_cast<int>(dice() % static_cast<unsigned>(below)); }
    void note(const std::string& deed);
    /// A tap, a drag, a pinch, some typing or the back key, and a few frames.
    void gesture();
    /// From the way in, if he has logged out or was thrown out.
    void returnToGame();
    /// By what closes, leaves or confirms. Fails when he finds no way.
    void goHome();

private:
    engine::Vec2 anyPoint();
    engine::Node* chooseWidget();
    void dragAbout(int fingers);
    void typeAnything();
    void afterGesture(const std::string&) override { }

    std::mt19937 dice;
    std::map<std::string, int> taps; // by the widget's path
    bool isGoingHome = false;
};
