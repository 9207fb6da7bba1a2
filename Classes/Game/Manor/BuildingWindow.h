#pragma once

/// A building's window: the city opens it by its kind and tells it which building it is about.
class BuildingWindow {
public:
    virtual ~BuildingWindow() = default;
    /// The station is the build field, 0 for buildings that stand once. Type 0: a field without building.
    virtual void showBuilding(int type, int station) = 0;
};
