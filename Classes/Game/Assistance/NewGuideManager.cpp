#include "Game/Assistance/NewGuideManager.h"

#include <utility>

NewGuideManager* NewGuideManager::m_pInstance = nullptr;

NewGuideManager* NewGuideManager::sharedNewGuideManager()
{
    if (!m_pInstance)
        m_pInstance = new NewGuideManager;
    return m_pInstance;
}

void NewGuideManager::purgeInstance()
{
    if (NewGuideManager* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}
