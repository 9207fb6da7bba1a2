#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

namespace engine {
class Node;
}

/// Walks from the logo to the home city by itself, as a person does: it touches what is on the screen, and types.
class WayIn {
public:
    /// A new player logs in by phone, hears the story and makes a role; the sample's own player has one.
    explicit WayIn(bool isNewPlayer);
    ~WayIn();

    /// Called before each frame. False once the home city is there.
    bool step(float seconds);
    /// Called when a screen shows for the first time, before it is touched.
    std::function<void(const std::string& screen)> onScreen;
    /// Otherwise it passes over the account that the folder remembers, and logs in anew.
    bool takesLastAccount = true;
    /// One button has been tried often enough: the login is refused, or nobody answers.
    bool hasGivenUp() const;
    /// Where it is, or stands still.
    const std::string& getScreen() const { return screen; }

private:
    struct Move;
    const Move* findMove() const;
    engine::Node* find(const Move& move, const char* path) const;
    bool canDo(const Move& move) const;
    void act(const Move& move);
    bool lookAtCity();
    std::string textFor(const char* field) const;

    static const Move kMoves[];
    bool isNewPlayer;
    std::string code; // that was sent to the phone
    std::string toType; // once the keyboard is there
    std::set<std::string> seen;
    std::map<const Move*, int> tries;
    std::string screen;
    float untilNext = 0; // a person needs a moment
};
