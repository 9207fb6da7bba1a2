#pragma once

#include "Game/Framework/GameStage.h"

struct S2CPlayerValue;

/// The loading screen between two stages: the next one fetches what it needs meanwhile.
class LoadStage : public GameStage {
public:
    void onStart(const void* data, int a, int b) override; // data: the next stage's id
    void onEnd() override;
    void breathe(float dt) override;

    virtual int getPrevStageId() const { return previousId; }
    virtual void setPrevStageId(int id) { previousId = id; }
    virtual int getNextStageId() const { return nextId; }
    virtual void setNextStageId(int id) { nextId = id; }

private:
    void onReconnected(const S2CPlayerValue& answer);

    int previousId = -1;
    int nextId = -1;
    float progress = 0; // 1 = whole
    bool preloadStarted = false;
};
