#include "Game/Assistance/TaskGuideManager.h"

#include <utility>

TaskGuideManager* TaskGuideManager::m_pInstance = nullptr;

TaskGuideManager* TaskGuideManager::getInstance()
{
    if (!m_pInstance)
        m_pInstance = new TaskGuideManager;
    return m_pInstance;
}

void TaskGuideManager::purgeInstance()
{
    if (TaskGuideManager* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}
