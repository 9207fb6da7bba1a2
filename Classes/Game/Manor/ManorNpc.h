#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

#include <string>
#include <vector>

class AnimationNode;
class INIReader;
class UiComponent;

/// A group of people that walks a fixed road through the city, says something when it is tapped, and sometimes has a
/// gift for the player. One INI file describes it.
class ManorNpc : public engine::Node {
public:
    static ManorNpc* create();
    ~ManorNpc() override;

    void build(const std::string& path);
    void activate();
    void breathe(float dt);
    void fastRun(float seconds);
    void refreshBySec();
    void onClicked();
    void setReward(int kind);
    bool isGroupTop() const { return groupTop; }
    engine::Node* getTips() const; // the bubble; null without people

private:
    enum class State { Walking, Paused, Clicked };
    struct Stop {
        int direction; // 0 down, 1 left, 2 right, 3 up: of the way to it
        engine::Vec2 place;
    };
    struct Walker {
        engine::RefPtr<AnimationNode> node;
        int target = 0; // of the road's stops
        engine::Vec2 born;
    };

    void addWalkers(const INIReader& file);
    void readRoad(const INIReader& file);
    void createTips();
    void walk(Walker& walker, float seconds);
    void pauseSometimes(float dt);
    void endClick();
    void sendOff();
    void closeTipsLater(float seconds);
    void onClickedTips();
    void play(const Walker& walker, bool isWalking, bool loop = true) const;

    std::vector<Walker> walkers;
    std::vector<Stop> road;
    int speed = 0; // map units a second
    State state = State::Walking;
    float stateTime = 0; // left of a pause or a reaction
    float untilIdle = 0;
    float idleInterval = 0;
    float clickTime = 0;
    bool clickRestart = false;
    bool loopWalk = false;
    bool groupTop = false;
    int reward = -1; // 0 to 2 gifts, 3 the quiz
    std::string clickTexts[2];

    engine::RefPtr<UiComponent> tips;
};
