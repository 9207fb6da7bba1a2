#pragma once

struct AwardExtEntry;
struct S2CCommonAwardAllList;
struct S2CCommonAwardExtAllList;
struct S2CCommonAwardResult;

// Short messages that appear over the screen and fade by themselves. Each is a log line too, which tests read.

void showMessageWarn(int textId);
[[gnu::format(printf, 1, 2)]] void showMessageWarn(const char* format, ...);
/// A tip filled from a format text.
void showMessageWarnFormat(int formatId, ...);
void showMessageSystem(int kind, const char* text);
void showMessageAward(int type, int id, int count);
void showAwardAllTips(S2CCommonAwardAllList* list);
void showAwardExtAllTips(S2CCommonAwardExtAllList* list);
void showAwardTips(S2CCommonAwardResult* result);
void showPropUsedMessage(int propId);
