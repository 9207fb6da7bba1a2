#pragma once

/// The battle's missiles.
class MissileContainer {
public:
    static MissileContainer* sharedMissileContainer()
    {
        static MissileContainer container;
        return &container;
    }
    void update(float) { }
    void destroy() { }
};
