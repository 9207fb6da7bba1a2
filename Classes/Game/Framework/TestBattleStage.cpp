/*
 * Runs a local battle: onStart creates the battlefield with a random map and opens the test panel,
 * breathe advances the battle, and onEnd drops it.
 */
#include "Game/Framework/TestBattleStage.h"

#include "Game/Battle/BattleContainers.h"
#include "Game/Battle/TestBattlefield.h"
#include "Game/Framework/BattleStage.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BattlePanel/Kinds.h"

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
    // The containers go first, so observers of kBattleFrame find them updated. The posted pointer
    // is valid only until breathe returns.
    updateBattleContainers(dt);
    post(kBattleFrame, &dt);
}

void TestBattleStage::onEnd() { dropBattle(battlefield); }

// The cast holds because onStart stores a TestBattlefield.
TestBattlefield* TestBattleStage::getBattlefield() const { return static_cast<TestBattlefield*>(battlefield.get()); }

static const RegisterStage<TestBattleStage> kRegistration(kTestBattleStage);
