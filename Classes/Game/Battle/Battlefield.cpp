#include "Game/Battle/Battlefield.h"

Battlefield* Battlefield::create() { return engine::make<Battlefield>(); }
TestBattlefield* TestBattlefield::create() { return engine::make<TestBattlefield>(); }
