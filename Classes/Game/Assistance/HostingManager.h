#pragma once

/// Plays routine tasks for the player, one after the other.
// Not built yet.
class HostingManager {
public:
    static HostingManager* getInstance()
    {
        static HostingManager instance;
        return &instance;
    }
    virtual ~HostingManager() = default;

    bool isRunning() const { return false; }
};
