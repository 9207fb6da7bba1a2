#pragma once

#include "engine/base/Ref.h"

/// Works off routine tasks for the player.
// Not built yet.
class AiAssistantManager : public engine::Ref {
public:
    static AiAssistantManager* getInstance();
    static void purgeInstance();

private:
    AiAssistantManager() = default;
    static AiAssistantManager* m_pInstance;
};
