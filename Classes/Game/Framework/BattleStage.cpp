#include "Game/Framework/BattleStage.h"

#include "Game/Battle/Battlefield.h"

void BattleStage::onStart(const void*, int, int)
{
    battlefield = Battlefield::create();
    addChild(battlefield);
}

void BattleStage::onEnd()
{
    if (battlefield)
        battlefield->removeFromParent();
    battlefield = nullptr;
}

Battlefield* BattleStage::getBattlefield() const { return static_cast<Battlefield*>(battlefield.get()); }

static const RegisterStage<BattleStage> kRegistration(kBattleStage);
