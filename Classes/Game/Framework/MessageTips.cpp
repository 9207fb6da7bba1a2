#include "Game/Framework/MessageTips.h"

#include "Game/Protocol/CommonRecords.h"
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>

void showMessageWarn(int textId) { engine::log("tip %d", textId); }

void showMessageWarn(const char* format, ...)
{
    char text[128];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(text, sizeof(text), format, arguments);
    va_end(arguments);
    engine::log("tip %s", text);
}

void showMessageWarnFormat(int formatId, ...) { engine::log("tip format %d", formatId); }

void showMessageSystem(int kind, const char* text) { engine::log("system tip %d %s", kind, text); }

void showMessageAward(int type, int id, int count) { engine::log("award %d %d %d", type, id, count); }

void showAwardAllTips(S2CCommonAwardAllList* list) { engine::log("awards %d", list->count); }

void showAwardExtAllTips(S2CCommonAwardExtAllList* list) { engine::log("awards %d", list->count); }

void showAwardTips(S2CCommonAwardResult* result) { engine::log("awards of %d", result->requestId); }

void showPropUsedMessage(int propId) { engine::log("prop used %d", propId); }
