#include "Game/Assistance/LuaScriptEngine.h"

#include <utility>

LuaScriptEngine* LuaScriptEngine::m_pInstance = nullptr;

LuaScriptEngine* LuaScriptEngine::getInstance()
{
    if (!m_pInstance)
        m_pInstance = new LuaScriptEngine;
    return m_pInstance;
}

void LuaScriptEngine::purgeInstance()
{
    if (LuaScriptEngine* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}
