#pragma once

/// The battle's numbers that float over hurt troops.
class BloodContainer {
public:
    static BloodContainer* sharedBloodContainer()
    {
        static BloodContainer container;
        return &container;
    }
    void update(float) { }
    void destroy() { }
};
