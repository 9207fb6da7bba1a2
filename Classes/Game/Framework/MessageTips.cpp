/*
 * Puts short notices and awards on the screen. Text tips are cut to a byte limit and handed to a
 * tip panel, of which there is one for plain, one for deploy and one for peerage tips. Awards
 * given as lists or results meet in one list panel, except that a single new hero gets a card of
 * its own. When a tip panel does not open, the message is dropped and the caller is not told.
 */
#include "Game/Framework/MessageTips.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/PropTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiMessageAwardPanel.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Common/Tips/UiMessageAwardTipPanel.h"
#include "Game/Ui/Common/Tips/UiMessageTipPanel.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>

// Both limits count bytes, not characters. At three bytes a character, 127 bytes hold 42 of them.
static constexpr size_t kTextBytes = 255;
static constexpr size_t kFormattedBytes = 127;
static constexpr float kDeploySeconds = 2.4f;
static constexpr int kPeerageKind = 3;
static constexpr int kAwardLineSound = 1150;
static constexpr int kAwardListSound = 1149;
static constexpr int kPropUsedFormat = 262;

/// Null when it cannot open, as before the game has started.
template <class Panel> static Panel* openTip(int kind)
{
    auto* panel = UiManager::getInstance()->openUi<Panel>(kind);
    return panel && panel->isOpen() ? panel : nullptr;
}

static MesssageInfo makeTip(int kind, std::string_view text, size_t bytes)
{
    return { .kind = kind, .text = std::string(engine::cutText(text, bytes)) };
}

static void showTip(std::string_view text, size_t bytes, int kind = 0)
{
    if (auto* panel = openTip<UiMessageTipPanel>(kUiMessageTipPanel))
        panel->addMessage(makeTip(kind, text, bytes));
}

static void showDeployTip(std::string_view text)
{
    // The delay of 2.4 seconds goes along with the message. The shorter limit holds here even for
    // a text taken by its id, which showMessageWarn would allow 255 bytes.
    if (auto* panel = openTip<UiMessageTipPanel>(kUiMessageTipDeployPanel))
        panel->addMessageWithDealy(makeTip(0, text, kFormattedBytes), kDeploySeconds);
}

static std::string printText(const char* format, va_list arguments)
{
    char text[1024];
    // Writes at most 1023 bytes and the closing zero, so longer output is cut here before the
    // tip's own limit applies.
    std::vsnprintf(text, sizeof(text), format, arguments);
    return text;
}

void showMessageWarn(int textId)
{
    engine::log("tip %d", textId);
    showTip(gameText(textId), kTextBytes);
}

void showMessageWarn(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    const std::string text = printText(format, arguments);
    va_end(arguments);
    // The string argument selects the overload that does not format, so a percent sign in the
    // finished text is not read as a placeholder.
    showMessageWarn(text);
}

void showMessageWarn(const std::string& text)
{
    engine::log("tip %s", text.c_str());
    showTip(text, kFormattedBytes);
}

void showMessageWarnFormat(int formatId, std::initializer_list<TextValue> values)
{
    const std::string text = fillFormat(gameFormat(formatId), values);
    engine::log("tip format %d", formatId);
    showTip(text, kFormattedBytes);
}

void showMessageWarnDeploy(int textId) { showDeployTip(gameText(textId)); }

void showMessageWarnDeploy(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    const std::string text = printText(format, arguments);
    va_end(arguments);
    showDeployTip(text);
}

void showMessageSystem(int kind, const char* text)
{
    engine::log("system tip %d %s", kind, text);
    if (kind != kPeerageKind) {
        // Kinds 0 to 2 keep their number, and those outside 0 to 3 are shown as 0: 2 stays 2,
        // while 7 and -1 become 0. Kind 3 never gets here, as it has its own panel below.
        showTip(text, kTextBytes, kind < 0 || kind > kPeerageKind ? 0 : kind);
    } else if (auto* panel = openTip<UiMessageTipPeeragePanel>(kUiMessageTipPeeragePanel)) {
        panel->addMessage(makeTip(kind, text, kTextBytes));
    }
}

// --- Awards ---

void showMessageAward(int type, int id, int count)
{
    engine::log("award %d %d %d", type, id, count);
    // Played before the panel is asked for, so a single award is heard even if its line cannot be
    // shown. The award list below sounds only once its panel is open.
    SoundManager::getInstance()->playSoundInGame(kAwardLineSound, false, 1);
    if (auto* panel = openTip<UiMessageAwardTipPanel>(kUiMessageAwardTipPanel))
        panel->addMessage({ .text = std::to_string(count), .award = { type, id, count } });
}

template <class List> static UiMessageAwardAllPanel* openAwardList(const List* list)
{
    // A null or empty list opens no panel and makes no sound; callers get null and have nothing to
    // fill.
    if (!list || list->count <= 0)
        return nullptr;
    auto* panel = openTip<UiMessageAwardAllPanel>(kUiMessageAwardAllPanel);
    if (panel)
        SoundManager::getInstance()->playSoundInGame(kAwardListSound, false, 1);
    return panel;
}

static void showAwardList(const S2CCommonAwardAllList* list)
{
    if (auto* panel = openAwardList(list))
        panel->setAwardList(list);
}

void showAwardAllTips(const S2CCommonAwardAllList* list)
{
    engine::log("awards %d", list ? list->count : 0);
    showAwardList(list);
}

void showAwardExtAllTips(const S2CCommonAwardExtAllList* list)
{
    engine::log("awards %d", list ? list->count : 0);
    if (auto* panel = openAwardList(list))
        panel->setAwardExtList(list);
}

void showAwardTips(int count, const RewardEntry* entries)
{
    // A negative count becomes 0 and one above kMaxAwards is cut to it, so surplus entries are not
    // shown. The caller's array must hold at least the clamped number.
    S2CCommonAwardAllList list { .count = std::clamp(count, 0, kMaxAwards) };
    std::transform(entries, entries + list.count, list.awards,
        [](const RewardEntry& entry) { return AwardTriple { entry.type, entry.awardId, entry.count }; });
    showAwardAllTips(&list);
}

void showAwardTips(const S2CCommonAwardResult* result)
{
    if (!result)
        return;
    engine::log("awards of %d", result->requestId);
    const AwardSlots& slots = result->awards;
    S2CCommonAwardAllList list { .requestId = result->requestId, .value = result->value, .choice = result->choice };
    int newHero = 0; // of the last award
    // Slots may have gaps: those with a type above 0 are packed to the front of the list. Types 5,
    // 0, 7 give a count of 2, with 5 and 7 in the first two places.
    for (int i = 0; i < std::ssize(slots.types); ++i)
        if (slots.types[i] > 0) {
            list.awards[list.count++] = { slots.types[i], slots.ids[i], slots.counts[i] };
            // Each award overwrites the value, which does no harm because it is used only when the
            // list holds exactly one. A hero with a count of 2 or more leaves 0 and is shown in
            // the list.
            newHero = slots.types[i] == kAwardHero && slots.counts[i] <= 1 ? result->extras[i] : 0;
        }
    const bool isOneNewHero = list.count == 1 && newHero > 0;
    // If the card panel does not open, the condition is null and the hero is shown in the award
    // list instead.
    if (auto* card = isOneNewHero ? openTip<UiChangeCardSingleResultPanel>(kUiChangeCardSingleResultPanel) : nullptr)
        card->showSingleCard(newHero, 0);
    else
        showAwardList(&list);
}

void showPropUsedMessage(int propId)
{
    engine::log("prop used %d", propId);
    // An id without a configuration is logged but shows no tip.
    if (const auto* prop = findConfig<PropMainConfig>(propId))
        showMessageWarnFormat(kPropUsedFormat, prop->name.c_str());
}
