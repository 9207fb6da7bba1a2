#include "Game/World/CountryWarMap.h"

#include <utility>

CountryWarMap* CountryWarMap::m_pInstance = nullptr;

CountryWarMap* CountryWarMap::getInstance()
{
    if (!m_pInstance)
        m_pInstance = new CountryWarMap;
    return m_pInstance;
}

void CountryWarMap::purgeInstance()
{
    if (CountryWarMap* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}
