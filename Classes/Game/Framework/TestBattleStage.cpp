#include "Game/Framework/TestBattleStage.h"

#include "Game/Battle/BattleContainers.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

void TestBattleStage::onStart(const void*, int, int)
{
    battlefield = TestBattlefield::create();
    if (TestBattlefield* field = getBattlefield()) {
        field->loadBattleMap(HelperUtils::Random(1, 5));
        field->startTest();
    }
    UiManager::getInstance()->openUi(kUiBattleTestPanel);
}

void TestBattleStage::breathe(float dt)
{
    updateBattleContainers(dt);
    post(kBattleFrame, &dt);
}

void TestBattleStage::onEnd()
{
    destroyBattleContainers();
    if (TestBattlefield* field = getBattlefield()) {
        field->unloadBattleMap();
        field->removeFromParent();
    }
    battlefield = nullptr;
    AnimationManager::getInstance()->destroy();
    AnimationManager::getInstance()->removeAllResourceData();
    UiManager::getInstance()->clearStack(false);
    MessageCenter::sharedMessageCenter()->dumpAllObservers();
    ResourceManager::getInstance()->cleanup();
}

TestBattlefield* TestBattleStage::getBattlefield() const { return static_cast<TestBattlefield*>(battlefield.get()); }

static const RegisterStage<TestBattleStage> kRegistration(kTestBattleStage);
