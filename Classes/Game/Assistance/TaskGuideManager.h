#pragma once

/// Leads the player to where a task is done.
class TaskGuideManager {
public:
    static TaskGuideManager* getInstance()
    {
        static TaskGuideManager manager;
        return &manager;
    }
    bool tryTriggerGuide(int) { return false; }
    /// The special target is a building type or a college subject.
    bool tryTriggerGuide(int, int) { return false; }
};
