#include "Game/Assistance/AiAssistantManager.h"

#include <utility>

AiAssistantManager* AiAssistantManager::m_pInstance = nullptr;

AiAssistantManager* AiAssistantManager::getInstance()
{
    if (!m_pInstance)
        m_pInstance = new AiAssistantManager;
    return m_pInstance;
}

void AiAssistantManager::purgeInstance()
{
    if (AiAssistantManager* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}
