#pragma once

#include "engine/base/Ref.h"

class Soldier;

/// Turns a troop's command into the next action of one of its soldiers.
class AiServiceSoldier : public engine::Ref {
public:
    static AiServiceSoldier* sharedAiService();
    static void purgeAiService();
    bool init() { return true; }

    void buildAction(Soldier* soldier);

private:
    static inline AiServiceSoldier* s_pAiServiceSoldier = nullptr;
};
