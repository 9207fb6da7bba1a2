#pragma once

/// Base of the thirteen stages.
class GameStage {
public:
    virtual ~GameStage() = default;
};
