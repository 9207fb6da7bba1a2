#include "Game/Battle/BattleContainers.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/MessageCenter.h"

static constexpr int kBattleFrame = 130; // bus message; payload: float

/// A battle without server, for trying out heroes and effects.
class TestBattleStage : public GameStage {
public:
    void onStart(const void*, int, int) override
    {
        battlefield = TestBattlefield::create();
        if (battlefield) {
            battlefield->loadBattleMap(HelperUtils::Random(1, 5));
            battlefield->startTest();
        }
        UiManager::getInstance()->openUi(kUiBattleTestPanel);
    }
    void breathe(float dt) override
    {
        updateBattleContainers(dt);
        MessageCenter::sharedMessageCenter()->postMessage(kBattleFrame, &dt);
    }
    void onEnd() override
    {
        destroyBattleContainers();
        if (battlefield) {
            battlefield->unloadBattleMap();
            battlefield->removeFromParent();
            battlefield = nullptr;
        }
        AnimationManager::getInstance()->destroy();
        AnimationManager::getInstance()->removeAllResourceData();
        UiManager::getInstance()->clearStack(false);
        MessageCenter::sharedMessageCenter()->dumpAllObservers();
        ResourceManager::getInstance()->cleanup();
    }

private:
    engine::RefPtr<TestBattlefield> battlefield; // while the stage runs
};

static const RegisterStage<TestBattleStage> kRegistration(kTestBattleStage);
