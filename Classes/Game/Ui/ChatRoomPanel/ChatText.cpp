/*
 * Prepares received chat text for display. readChatText cleans it one character at a time;
 * analyseMessage then walks over it in UTF-16 units, collects plain text in a run, and asks
 * isChatFaceMsg at each "[" whether a face begins there.
 */
#include "Game/Ui/ChatRoomPanel/ChatText.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/TextTables.h"
#include "engine/base/Utf8.h"

#include <utility>

static constexpr size_t kCodeLength = 4;

/// Empty where half of a surrogate pair is among them.
static std::string toUtf8(std::u16string_view units)
{
    std::string text;
    return engine::utf16ToUtf8(units, text) ? text : "";
}

std::string readChatText(std::string_view written)
{
    static constexpr char32_t kBroken = 0xFFFD;
    std::string text;
    for (size_t position = 0; position < written.size();) {
        const char32_t character = engine::nextCharacter(written, position);
        // Tabs, line breaks and the range 0x7F to 0x9F become blanks, which keeps the words around
        // them apart.
        const bool isControl = character < ' ' || (character >= 0x7F && character < 0xA0);
        if (character != kBroken)
            engine::appendCharacter(text, isControl ? ' ' : character);
    }
    return text;
}

std::vector<ChatRoomMessageItem> analyseMessage(std::string_view text)
{
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units))
        return {};
    std::vector<ChatRoomMessageItem> items;
    std::string run;
    const auto endRun = [&] {
        if (!run.empty())
            items.push_back({ ChatRoomMessageItem::kText, std::exchange(run, {}) });
    };
    for (size_t at = 0; at < units.size(); ++at) {
        const std::u16string_view rest = std::u16string_view(units).substr(at);
        if (rest.front() != u'[') {
            // Half of a surrogate pair converts to nothing, and so both halves of such a character
            // vanish here.
            run += toUtf8(rest.substr(0, 1));
            continue;
        }
        const std::string code = toUtf8(rest.substr(0, kCodeLength));
        if (code.empty())
            continue;
        if (ChatRoomMessageItem face; isChatFaceMsg(code, face)) {
            endRun();
            items.push_back(std::move(face));
            // The loop adds the last step: a face at unit 5 moves at to 8, and the next round
            // starts at 9.
            at += kCodeLength - 1;
        } else {
            // Only the bracket joins the run, so a face that starts at the very next character is
            // still found, as in "[[" followed by the rest of a code.
            run += '[';
        }
    }
    endRun();
    return items;
}

bool isChatFaceMsg(std::string_view code, ChatRoomMessageItem& item)
{
    // The first entry with this key wins; without a match the item is left untouched.
    for (const EmojiConfig* face : allConfigs<EmojiConfig>()) {
        if (face->key == code) {
            item = { ChatRoomMessageItem::kFace, face->smallPicture };
            return true;
        }
    }
    return false;
}
