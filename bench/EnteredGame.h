#pragma once

#include "bench/Screen.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace sample {
class Player;
}

/// The whole client from its launch on, against the stand-in server: the sample's player walks to his home city.
class EnteredGame {
public:
    /// As fast as it goes, or at 60 frames a second, which leaves other threads the time that they have on a phone.
    enum class Pace { Hurried, Real };

    explicit EnteredGame(Pace pace = Pace::Hurried);
    ~EnteredGame();

    /// Plays on at that pace, so that the server's answers arrive. Answers the longest frame, as timeFrame() does.
    double play(float seconds);
    /// Plays until nothing loads and no answer is awaited, and on for the time of an animation. Answers likewise.
    double settle();
    /// Through the loading screen, as settle() does; then closes what has opened by itself.
    void goToStage(int stage);
    /// On the server, between two requests.
    void changePlayer(const std::function<void(sample::Player&)>& change);

    /// The processor time from the launch to the login screen, in milliseconds.
    double untilLogin = 0;
    /// The longest frame at each screen of the way in.
    std::map<std::string, double> longestFrames;
    /// The longest of all by the clock, which also counts waiting: for the worker, and on a busy machine for a core.
    double longestByClock = 0;

private:
    double frame();

    struct Running;
    Screen screen;
    std::unique_ptr<Running> running;
    std::string folder;
    Pace pace;
};
