#pragma once

#include "Game/Runtime/GameText.h"

struct AwardExtEntry;
struct S2CCommonAwardAllList;
struct S2CCommonAwardExtAllList;
struct S2CCommonAwardResult;

// Short messages that appear over the screen and fade by themselves. Each is a log line too, which tests read.

void showMessageWarn(int textId);
void showMessageWarn(const std::string& text);
[[gnu::format(printf, 1, 2)]] void showMessageWarn(const char* format, ...);
/// A tip filled from a format text.
void showMessageWarnFormat(int formatId, std::initializer_list<TextValue> values);
template <class... Values> void showMessageWarnFormat(int formatId, const Values&... values)
{
    showMessageWarnFormat(formatId, { TextValue(values)... });
}
/// For a rule that tells why not: the tip, and false.
inline bool refuse(int textId)
{
    showMessageWarn(textId);
    return false;
}
/// Whether the condition holds; with the tip when it does not.
inline bool require(bool condition, int refusalText, bool warn = true)
{
    return condition || (warn && refuse(refusalText));
}
/// Tips on the formation screens, where they stay longer.
void showMessageWarnDeploy(int textId);
[[gnu::format(printf, 1, 2)]] void showMessageWarnDeploy(const char* format, ...);
/// News of the server. Kind 3 is about the peerage; an unknown kind counts as 0.
void showMessageSystem(int kind, const char* text);

// What the player has gained
void showMessageAward(int type, int id, int count);
void showAwardAllTips(const S2CCommonAwardAllList* list);
void showAwardExtAllTips(const S2CCommonAwardExtAllList* list);
void showAwardTips(int count, const AwardExtEntry* entries);
void showAwardTips(const S2CCommonAwardResult* result);
void showPropUsedMessage(int propId);
