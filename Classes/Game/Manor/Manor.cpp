#include "Game/Manor/Manor.h"

#include <utility>

Manor* Manor::m_pInstance = nullptr;

Manor* Manor::getInstance()
{
    if (!m_pInstance)
        m_pInstance = new Manor;
    return m_pInstance;
}

void Manor::purgeInstance()
{
    if (Manor* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}
