#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The task that an item of the guide shows.
struct TaskGuideInfo {
    enum Kind { kNone = 0, kDaily = 2, kPeerage = 3 };
    int kind = kNone;
    int taskId = -1;
    friend bool operator==(const TaskGuideInfo&, const TaskGuideInfo&) = default;
};

/// What both items of the task guide have in common: the task's title, which changes with a turn, and their glow.
class TaskGuideItem : public UiBindComponent {
public:
    enum Status { kNotDrawn = -1, kDoing = 0, kAwardReady = 1 };
    int getStatus() const { return status; }
    const TaskGuideInfo& getInfo() const { return info; }

protected:
    void bindCommon(const char* dotEffect);
    /// True when it is another one; then the item is set back for the new look.
    bool beginStatus(int newStatus);
    /// The title goes, and `text` comes; an empty one keeps the old.
    void turnTitle(std::function<std::string()> text);
    void stopTurn();
    void repeatEvery(engine::Node* node, float seconds, std::function<void()> action);

    engine::Text* txtTitle = nullptr;
    engine::Node* imgDoing = nullptr;
    UiBindComponent* listEffect = nullptr;
    UiBindComponent* titlePart = nullptr;
    UiBindComponent* dotEffect = nullptr;
    TaskGuideInfo info;

private:
    int status = kNotDrawn;
};
