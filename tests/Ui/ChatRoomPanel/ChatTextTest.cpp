/*
 * Checks the two steps of reading a chat text: received bytes become a single line, and a text is
 * split into runs of letters and face pictures.
 */
#include "Game/Ui/ChatRoomPanel/ChatText.h"

#include "tests/support/GameTest.h"

namespace {

using ChatTextTest = GameTest;

TEST_F(ChatTextTest, SplitsATextAtItsFaces)
{
    table("emoji.csv", "ID,Key,Face\n1,[01],smile\n2,[笑哭],tears\n3,[x],short\n");
    const auto text = [](const char* run) { return ChatRoomMessageItem { ChatRoomMessageItem::kText, run }; };
    const auto face = [](const std::string& name) {
        return ChatRoomMessageItem { ChatRoomMessageItem::kFace, "emoji_google/" + name + "_small.png" };
    };
    // Bytes that are not valid UTF-8 give no items at all, not even for the readable part. An
    // emoji sign is left out, and the letters on both sides of it join into one run.
    const struct {
        const char* written;
        std::vector<ChatRoomMessageItem> items;
    } cases[] = {
        { "", {} }, { "broken\xff", {} }, { "你好 all", { text("你好 all") } }, { "[01]", { face("smile") } },
        { "a[01][笑哭]b", { text("a"), face("smile"), face("tears"), text("b") } },
        { "[02] [[01] [", { text("[02] ["), face("smile"), text(" [") } },
        { "[x] and [x]", { text("[x] and "), face("short") } }, // a short code is found at the very end only
        { "a😀b", { text("ab") } }, { "[ab😀c", { text("abc") } }, // the code ends within a pair
    };
    for (const auto& [written, items] : cases)
        EXPECT_EQ(analyseMessage(written), items) << written;
}

TEST_F(ChatTextTest, ReadsWhatArrivedAsOneWholeLine)
{
    // Each control character becomes one space; the bytes c2 85 form a single one.
    EXPECT_EQ(readChatText("a\n\r\tb\x7f\xc2\x85 [01]"), "a   b   [01]");
    EXPECT_EQ(readChatText("你好\xe4\xbd"), "你好") << "the server has cut it";
}

}
