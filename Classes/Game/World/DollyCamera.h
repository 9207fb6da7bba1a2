#pragma once

#include "engine/scene/Node.h"

/// A stop on a ride of the world map's camera.
class DollyPoint : public engine::Ref {
public:
    static DollyPoint* create(engine::Vec2 position, float step);
    bool init() { return true; }

    float x = 0;
    float y = 0;
    float step = 0; // world units that the camera comes nearer in a tick
};

using DollyPoints = std::vector<engine::RefPtr<DollyPoint>>;

/// Takes the world map's camera from point to point, and pauses behind the last.
class DollyCamera : public engine::Node {
public:
    static DollyCamera* create() { return engine::make<DollyCamera>(); }

    void addDollyPoints(const DollyPoints& ride) { points = ride; }
    void startCamera();
    void updateCamera();
    void pauseCamera() { pause(); }
    void resumeCamera() { resume(); }
    void resetCamera() { }

private:
    DollyPoints points;
    size_t current = 0;
};

/// Collects the points of a ride and keeps its camera.
class DollyCameraManager {
public:
    static DollyCameraManager* getInstance();

    void addDollyPoint(DollyPoint* point) { points.emplace_back(point); }
    void setSpeed(engine::Vec2 value) { speed = value; }
    void buildDollyCamera();
    void addDollyCameraTo(engine::Node* parent); // and starts it, once
    void clearCamera();
    void clearAll();

private:
    DollyPoints points;
    engine::RefPtr<DollyCamera> camera;
    engine::Vec2 speed;
};
