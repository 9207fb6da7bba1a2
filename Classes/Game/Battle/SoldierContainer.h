#pragma once

/// The battle's soldiers.
class SoldierContainer {
public:
    static SoldierContainer* sharedSoldierContainer()
    {
        static SoldierContainer container;
        return &container;
    }
    void update(float) { }
    void destroy() { }
};
