/*
 * Plays through the chat as a player would: the tests tap, type and drag in a running client, let
 * other players' messages arrive, and check the rows, the strip, the tips and the requests that
 * went out. Widgets are found by comma-separated paths, where a part beginning with "=" picks the
 * place by its shown text. Own words leave through say and foreign ones come in through hear; a
 * wait usually follows before rows or scroll offsets are read, since the list needs time to catch
 * up. Some tests also set values in shared singletons such as the game options and the voice chat,
 * so the order of their steps matters.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ChatRecords.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/ChatRoomPanel/ChatTargets.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/file/Files.h"
#include "engine/widget/RichText.h"
#include "engine/widget/TextInputs.h"
#include "host/Screen.h"
#include "sample/server/People.h"
#include "tests/support/Journey.h"

namespace {

using Texts = std::vector<std::string>;
// Passed to sentCount, which counts the requests of one kind; sent<...>() is used where the fields
// of a request matter.
constexpr int kSendText = 103, kFetchClip = 105;
// A tap on this strip opens bigPage, so tests go through it before they touch the list or the
// input.
constexpr const char* kStrip = "smallPage,bg";

struct ChatJourney : Journey {
    /// The texts and the faces of a label.
    Texts piecesOf(const std::string& place) const
    {
        // Empty elements and single spaces are left out, so an expected list names only real
        // content; a face appears as the path of its picture. The label has to exist, as the
        // result of find is used unchecked.
        Texts pieces;
        for (const engine::RichElement& element : find<engine::RichText>(place + ",rich_chat")->getElements())
            if (!element.text.empty() && element.text != " ")
                pieces.push_back(element.text);
        return pieces;
    }
    // The newest row is the last one. Without a name this gives the row itself, with one a widget
    // inside it. The list must not be empty, or the index becomes -1.
    std::string lastRow(std::string_view name = {}) const { return row("list_talk", rowCount("list_talk") - 1, name); }
    void say(std::string_view words)
    {
        // Does not check that the text was accepted: a refused one stays in the input, where a
        // later tap on btn_send can send it again.
        type("txt_input", words);
        tap("btn_send");
    }
    /// Another player speaks.
    void hear(ChatroomMessage message, std::string_view name, std::string_view words)
    {
        // The message is taken by value, so a caller sets only the fields that matter to it, such
        // as sender or channel, and the name and text are filled into that copy.
        setField(message.senderName, name);
        setField(message.text, words);
        player().send(S2CChatMessage { .message = message });
    }
    Texts targets() const
    {
        // Keeps the order of the rows, so a comparison checks the order of the partners as well as
        // who they are.
        Texts names;
        for (int index = 0; index < rowCount("list_chat_private"); ++index)
            names.push_back(text(row("list_chat_private", index, "txt_player_name")));
        return names;
    }
    // The container's y is 0 when the list rests at its newest row and falls below 0 as older rows
    // come into view; the sign is turned to get a distance.
    float aboveTheEnd() const { return -find<engine::ListView>("list_talk")->getInnerContainerPosition().y; }
};

TEST_F(ChatJourney, ATextWithAFaceShowsAsARowAndInTheStrip)
{
    EXPECT_EQ(piecesOf(kStrip).back(), "We meet at the capital.");
    EXPECT_FALSE(isShown("bigPage"));
    tap(kStrip);
    type("txt_input", "Hello!");
    tap("btn_emoji");
    tap("[03]");
    // The second tap on the same button puts the face picker away again; text and face stay in the
    // input.
    tap("btn_emoji");
    EXPECT_FALSE(isShown("img_bg_emoji"));
    tap("btn_send");
    // A message to a whole channel carries -1; in a private talk the same field holds the
    // partner's id.
    EXPECT_EQ(sent<RequestSendMessage>().targetId, -1);
    EXPECT_EQ(text("txt_input"), "");
    EXPECT_EQ(text(lastRow("txt_name")), "Player");
    EXPECT_EQ(piecesOf(lastRow()), (Texts { "Hello!", "emoji_google/wink_small.png" }));
    tap(lastRow("touch"));
    EXPECT_FALSE(isShown("operatePanel")) << "for the player's own row";

    tap("layout_channel_3");
    // Stops the test here on a wrong count, because lastRow would build a path from index -1 if
    // the list were empty.
    ASSERT_EQ(rowCount("list_talk"), 1);
    EXPECT_EQ(picture(lastRow("img_channel")), "chatRoom/Dialog_XiTong.png");

    // This point lies beside the open page, and a tap there closes it. The strip then shows the
    // newest message as channel picture, sender, text and face.
    tap({ 1000, 400 });
    EXPECT_FALSE(isShown("bigPage"));
    EXPECT_EQ(piecesOf(kStrip),
        (Texts { "chatRoom/Dialog_ShiJie.png", " Player (Sunmere): ", "Hello!", "emoji_google/wink_small.png" }));
    tap("btn_mail"); // the closed page takes no touch
    tap("btn_close");
    tap(kStrip);
    // The button of the current channel is disabled, which shows that the page opens again in the
    // channel it was left in.
    EXPECT_FALSE(isEnabled("layout_channel_3"));
}

TEST_F(ChatJourney, TheMenuLeadsToAPrivateTalkThatIsRememberedAfterANewStart)
{
    const std::string ruben = "list_talk,=Ruben Clay,touch";
    tap(kStrip);
    tap(ruben);
    tapText("View heroes");
    EXPECT_EQ(text("node_head,txt_name"), "Ruben Clay");
    tap({ 1200, 60 });

    tap(ruben);
    tapText("Mention");
    // Mention only fills the input and sends nothing; the space at the end parts the name from
    // what is typed next.
    EXPECT_EQ(text("txt_input"), "@Ruben Clay ");
    tap(ruben);
    tap("list_talk,=Tobin Hart,img_head"); // moves it
    tapText("Add as friend");
    EXPECT_EQ(lastTip(), "You are friends already");
    EXPECT_FALSE(isShown("operatePanel"));

    tap(ruben);
    tapText("Talk in private");
    EXPECT_EQ(text("txt_chat_target_info"), "To Ruben Clay:");
    say("Peace?");
    say("Well?"); // no pause is needed here
    EXPECT_EQ(sentCount(kSendText), 2);
    EXPECT_EQ(sent<RequestSendMessage>().targetId, sample::kPeople[3].id);
    // The partner answers, so his line is the last row and the player's own has to be looked for
    // anywhere on the screen.
    EXPECT_TRUE(showsText("You say to Ruben Clay"));
    EXPECT_EQ(text(lastRow("txt_shiliao")), "Ruben Clay says to you");

    restartClient();
    tap(kStrip);
    tap("layout_channel_2");
    // After the restart no partner is chosen yet, and without one there is nothing to type into.
    EXPECT_FALSE(isShown("txt_input"));
    tap("layout_arrow_fold");
    // The partner from before the restart comes first, ahead of the others that are offered.
    EXPECT_EQ(targets(), (Texts { "Ruben Clay", "Wilma Oak", "Piet Storm", "Agnes Pike", "Tobin Hart" }));
    tap(row("list_chat_private", 0, "layout_touch"));
    EXPECT_FALSE(isShown("img_private_chat_list_bg"));
    tap("layout_arrow_fold");
    tap(row("list_chat_private", 1, "layout_touch"));
    EXPECT_EQ(text("txt_chat_target_info"), "To Wilma Oak:");
    // Choosing the second partner without writing to her does not store her: five are offered, but
    // only the one who was written to is kept.
    EXPECT_EQ(getPrivateChatList(), (std::vector<ChatPrivateTarget> { { sample::kPeople[3].id, "Ruben Clay" } }));
}

TEST_F(ChatJourney, TheMapHasTheSameChatAndTheCityGetsItsRowsBack)
{
    tap(kStrip);
    // Taken before the change of stage. The one line said on the map is added to it, so the city
    // must later show this number plus 1.
    const int inTheCity = rowCount("list_talk");
    tap({ 1000, 400 });
    goToStage(kCountryWarStage);
    tap(kStrip);
    say("Forward!");
    tap("list_talk,=Ruben Clay,touch");
    tapText("Mention");
    EXPECT_EQ(text("txt_input"), "@Ruben Clay ");
    tap({ 1000, 400 });
    EXPECT_FALSE(isShown("bigPage"));
    EXPECT_EQ(piecesOf(kStrip).back(), "Forward!");

    goToStage(kManorStage);
    tap(kStrip);
    EXPECT_EQ(rowCount("list_talk"), inTheCity + 1);
    // The rows that came back must also react to a touch, not just be there.
    tap("list_talk,=Tobin Hart,touch");
    EXPECT_TRUE(isShown("operatePanel"));
}

TEST_F(ChatJourney, TheLastFivePartnersAreKeptOnceEach)
{
    // In UTF-8 the last letter takes two bytes, the 31st and 32nd. The list shows only the 30
    // letters before it, so a sign that does not fit whole is dropped whole.
    const std::string fullField = std::string(30, 'n') + "é";
    auto* city = findOpenPanel<UiMainPanel>();
    // The second 3 neither adds an entry nor moves the old one. 1 to 5 fill the list, 6 pushes out
    // 1 and 7 pushes out 2, which leaves 7, 6, 5, 4, 3 from newest to oldest. The bar in the names
    // must come back unchanged.
    for (const int id : { 1, 2, 3, 4, 5, 3, 6 })
        city->setPrivateChat(id, 1, "A|B " + std::to_string(id));
    // The second call brings the uncut name again for an id that is already stored with the cut
    // one; it must not become a second entry.
    for (int twice = 0; twice < 2; ++twice)
        city->setPrivateChat(7, 1, fullField);
    look();
    tap("layout_arrow_fold");
    EXPECT_EQ(targets(), (Texts { std::string(30, 'n'), "A|B 6", "A|B 5", "A|B 4", "A|B 3" }));
    EXPECT_TRUE(isShown(row("list_chat_private", 0, "img_player_select")));
}

TEST_F(ChatJourney, RefusedTextsStayInTheInput)
{
    // Long enough that the second text surely falls within the interval; the wait further down
    // lasts just as long.
    GameOptions::GetInst()->talkInterval = 20;
    tap(kStrip);
    tap("btn_send");
    EXPECT_EQ(lastTip(), "Please enter a message");
    say("( )");
    EXPECT_EQ(text("txt_input"), "") << "nothing is left of it";

    find<engine::EditBox>("txt_input")->setString(std::string(101, 'a'));
    tap("btn_send");
    EXPECT_EQ(lastTip(), "The message is too long");
    // Neither the empty text, nor the brackets, nor the 101 letters have gone out.
    EXPECT_EQ(sentCount(kSendText), 0);

    tap("layout_channel_1");
    say("One");
    EXPECT_EQ(sent<RequestSendMessage>().channel, kChatFaction);
    say("Two");
    EXPECT_EQ(lastTip(), "You speak too fast");
    wait(20);
    // One level above the player's own is refused, while a limit equal to it lets him speak. The
    // refused text is still in the input, so a tap on the button alone sends it in the end.
    GameOptions::GetInst()->chatMinLevel = player().attributes.level + 1;
    tap("btn_send");
    EXPECT_EQ(lastTip(), "Your level is too low to speak here");
    GameOptions::GetInst()->chatMinLevel = player().attributes.level;
    tap("btn_send");
    EXPECT_EQ(engine::fieldText(sent<RequestSendMessage>().text), "Two");
}

TEST_F(ChatJourney, TheListFollowsNewMessagesUnlessThePlayerReadsFurtherUp)
{
    // Makes the list longer than its window, so that there is something to scroll.
    for (int i = 0; i < 30; ++i)
        hear({ .senderId = 9, .portraitId = 1 }, "Chatter", std::to_string(i));
    tap(kStrip);
    wait(1);
    // Both arrive with no step between them, and the list still has to end at the newest.
    for (const char* words : { "Three", "at once" })
        hear({ .senderId = 9, .portraitId = 1 }, "Chatter", words);
    // Markup and percent signs from another client must appear as plain letters, in the name as
    // well as in the text. Camp 99 has no picture, so its widget must be hidden.
    hear({ .channel = kChatPrivate, .senderId = 9, .portraitId = 1, .camp = 99 }, "<size=90>%n", "<br>%n");
    wait(1.5);
    EXPECT_EQ(aboveTheEnd(), 0);
    EXPECT_EQ(piecesOf(lastRow()), Texts { "<br>%n" });
    EXPECT_NE(text(lastRow("txt_shiliao")).find("size=90"), std::string::npos);
    EXPECT_FALSE(isShown(lastRow("img_camp")));

    const float rowHeight = find(lastRow())->getContentSize().height;
    // Pulls older rows into view; from here on the list must no longer jump to its end.
    drag("list_talk", { 0, -280 });
    const float before = aboveTheEnd();
    hear({ .senderId = 9, .portraitId = 1 }, "Chatter", std::string(127, 'x'));
    wait(1.5);
    // The new row is added below the visible ones, so the distance to the end grows by exactly one
    // row and what the player reads stays in place.
    EXPECT_EQ(aboveTheEnd(), before + rowHeight);

    // Fills the list up to its limit; the count taken below must not change any more when further
    // messages arrive.
    for (int i = 0; i < 60; ++i)
        hear({ .senderId = 9, .portraitId = 1 }, "Chatter", "More");
    wait(1.5);
    const int kept = rowCount("list_talk");
    const engine::Node* read = find(row("list_talk", 20)); // comes into view
    const float full = aboveTheEnd();
    for (const char* words : { "The oldest", "go" })
        hear({ .senderId = 9, .portraitId = 1 }, "Chatter", words);
    wait(1.5);
    // Two rows leave at the top and two join at the bottom. The count stays, the row with index 20
    // becomes index 18, and it must still be the same node.
    EXPECT_EQ(rowCount("list_talk"), kept);
    EXPECT_EQ(aboveTheEnd(), full + 2 * rowHeight);
    EXPECT_EQ(find(row("list_talk", 18)), read) << "it would open the next player's menu under a finger";
}

TEST_F(ChatJourney, TheSystemsNewestMessageShowsAtOnce)
{
    for (int i = 0; i < 20; ++i)
        hear({ .channel = kChatSystem }, "GM", std::to_string(i));
    tap(kStrip);
    wait(1);
    tap("layout_channel_3");
    // There is no wait after the tap, so the channel has to open at its newest row instead of
    // scrolling there.
    EXPECT_EQ(aboveTheEnd(), 0);
}

TEST_F(ChatJourney, ALostLineBringsNoMessageTwice)
{
    tap(kStrip);
    say("Hello!");
    const int before = rowCount("list_talk");
    server->cutAll();
    waitForPanel(kUiLoseConnectPanel);
    tap("btn_sure");
    // Whatever is delivered again after the line is back must be recognised as already shown.
    EXPECT_EQ(rowCount("list_talk"), before);

    const ChatManager::Messages& kept = ChatManager::getInstance()->getMessages(kChatWorld);
    // The manager keeps the newest message first, while the list to send runs from old to new,
    // hence the reverse iterators. The copy is also needed because the stored messages change once
    // the answer arrives.
    std::vector<ChatroomMessage> history(kept.rbegin(), kept.rend());
    history.push_back({ .senderId = 9, .portraitId = 1, .text = "Are you back?" });
    player().sendList(99, history);
    wait(1.5);
    // Of the whole history only the last entry is unknown to the client, so the list grows by one.
    EXPECT_EQ(rowCount("list_talk"), before + 1);
    EXPECT_EQ(piecesOf(lastRow()), Texts { "Are you back?" });

    for (int i = 0; i < 80; ++i) // only its own channel still keeps what the system has said
        hear({ .senderId = 9, .portraitId = 1 }, "Chatter", std::to_string(i));
    wait(1.5);
    server->cutAll();
    waitForPanel(kUiLoseConnectPanel);
    tap("btn_sure");
    tap("layout_channel_3");
    // The world channel has dropped the system's line by now, so a repeated one can be recognised
    // only by what channel 3 itself has kept.
    EXPECT_EQ(rowCount("list_talk"), 1);
}

TEST_F(ChatJourney, AMessageDuringTheTapOnAPartnerDoesNotTakeHimAway)
{
    tap(kStrip);
    tap("layout_channel_2");
    tap("list_talk,=Ruben Clay,touch");
    tapText("Mention");
    // In the private channel without a partner a hint takes the place of the input, and Mention
    // has no place to put the name.
    EXPECT_TRUE(isShown("txt_pls_select_chat_target") && !isShown("txt_input"));
    EXPECT_EQ(lastTip(), "Choose somebody to talk to");

    tap("layout_arrow_fold");
    // The point is fixed before the messages arrive, so the finger goes up exactly where it went
    // down, whatever happens to the list meanwhile.
    const engine::Vec2 wilma = middleOf("list_chat_private,=Wilma Oak");
    touchDown(wilma);
    for (int i = 0; i < 80; ++i) // of what she has said nothing is kept
        hear({ .senderId = 9, .portraitId = 1 }, "Chatter", "Now");
    step(0.1);
    up(wilma);
    look();
    // Had the list been refilled under the finger, her row would be gone and the tap would choose
    // somebody else or nobody.
    EXPECT_EQ(text("txt_chat_target_info"), "To Wilma Oak:");
}

TEST_F(ChatJourney, TheTapThatPutsTheKeyboardAwayLeavesTheChatOpen)
{
    const engine::Vec2 aside { 1000, 400 };
    tap(kStrip);
    tap("txt_input");
    touchDown(aside);
    step(1); // its click may fall into the next second
    up(aside);
    look();
    EXPECT_TRUE(isShown("bigPage"));
    wait(1);
    // The first touch only ended the typing; a second, separate one at the same point closes the
    // page.
    tap(aside);
    EXPECT_FALSE(isShown("bigPage"));
}

TEST_F(ChatJourney, ATextStaysInItsRowWhateverAnotherClientSends)
{
    tap(kStrip);
    hear({ .senderId = 9, .portraitId = 1 }, "Chatter", std::string(127, 'W'));
    wait(1.5);
    for (const screen::Shown& shown : screen::listShown(find(lastRow())))
        if (const auto* text = dynamic_cast<const engine::RichText*>(shown.node); text && shown.clip) {
            // The text itself may be larger than its place, so only the part left after clipping
            // counts. Both areas are compared in world coordinates, where minY is the lower edge.
            const engine::Rect whole = text->getTransformToWorld().apply(text->getTextArea());
            EXPECT_GE(screen::intersect(whole, *shown.clip).minY(), screen::areaOf(find(lastRow())).minY());
        }
    hear({ .senderId = 9, .portraitId = 1 }, "Chatter", "One" + std::string(60, '\n') + "Two");
    // The two bytes at the end are the start of a three-byte UTF-8 sign. They are dropped, and the
    // space before them stays.
    hear({ .senderId = 9, .portraitId = 1 }, "Chatter", "Half a sign: \xe4\xbd");
    wait(1.5);
    look();
    EXPECT_EQ(piecesOf(lastRow()), Texts { "Half a sign: " });
}

TEST_F(ChatJourney, AVoiceBarFetchesItsClipAndStopsPulsingWithItsRow)
{
    const std::string bar = "list_talk,=Agnes Pike,img_voice";
    VoiceChat* voice = VoiceChat::getInstance();
    voice->init(); // its files lie in this test's folder
    tap(kStrip);
    EXPECT_EQ(find(bar)->getContentSize().width, 80 + 4 * 18);
    tap(bar);
    tap(bar);
    EXPECT_EQ(sentCount(kFetchClip), 1) << "the second time it is at hand";
    EXPECT_FALSE(isShown("operatePanel"));

    // The reference keeps the node alive while its row is out of the list, and makes sure that the
    // last check looks at this very node.
    const engine::RefPtr<engine::Node> speaker = find(bar + ",img_speaker");
    voice->sendPlayEvent(0);
    step(0.3);
    EXPECT_LT(speaker->getOpacity(), 200);
    tap("layout_channel_3"); // the row goes back to the pool
    voice->sendPlayEvent(0);
    tap("layout_channel_0");
    // The pulse lowers the opacity; a row that comes back from the pool has to be fully opaque
    // again, even though an event came while it was away.
    EXPECT_EQ(speaker->getOpacity(), 255);
}

TEST_F(ChatJourney, AnEndingPageTakesOnlyItsOwnCallbackFromTheRecorder)
{
    VoiceChat* voice = VoiceChat::getInstance();
    voice->sendPending = false;
    voice->doCallBack(true);
    // The page's callback has set the flag. exchange reads and resets it in one go, so the next
    // check starts from false.
    EXPECT_TRUE(std::exchange(voice->sendPending, false));
    closePanel(kUiMainPanel);
    UiManager::getInstance()->clearStack(false);
    step();
    voice->doCallBack(true);
    // With the page gone its callback must be gone too, so nothing sets the flag.
    EXPECT_FALSE(voice->sendPending);

    int heard = 0;
    open(kUiMainPanel);
    // Registered under another owner while the page is open; when the page goes, this callback has
    // to remain.
    voice->setCallBack([&heard](bool, float) { ++heard; }, this);
    UiManager::getInstance()->clearStack(false);
    step();
    voice->doCallBack(true);
    // The callback refers to a local variable, and the recorder outlives this test, so it must be
    // taken out before the function ends.
    voice->removeCallBacks(this);
    EXPECT_EQ(heard, 1);
}

TEST_F(ChatJourney, AnothersConvoyNoticeLeadsToItsBattleWhereTheTalkGoesOn)
{
    VoiceChat::getInstance()->init(); // its files lie in this test's folder
    tap(kStrip);
    // The text starts with the player's own id, so this notice is about his own convoy and a tap
    // on it must send nothing.
    hear({ .senderId = 9, .portraitId = 1, .contentKind = kChatConvoyNotice }, "Player",
        formatted("%d;3;Player", player().role.playerId));
    wait(1.5);
    // Empties the record of requests, so that allSent below sees only what the tap causes.
    forget();
    tap(lastRow("touch"));
    EXPECT_TRUE(allSent().empty());

    tap("list_talk,=Piet Storm,touch");
    EXPECT_EQ(User::sharedUser()->getConvoyIDParam(), 1);
    ASSERT_TRUE(waitForStage(kBattleStage));

    waitUntil([this] { return showsText("Hold the line!"); }); // in the bubble
    EXPECT_EQ(text("node_chat_message,txt_name"), "Tobin Hart") << "the first of his country who is online";
    VoiceChat* voice = VoiceChat::getInstance();
    hold("img_recorecord", 1.5);
    engine::files::write(engine::files::writablePath() + "tmpVoiceRecordAmr.amr", "clip"); // as the shell would
    voice->sendAmrVoice();
    look();
    const ChatroomMessage& newest = ChatManager::getInstance()->getMessages(kChatFaction).front();
    EXPECT_EQ(newest.senderId, player().role.playerId);
    // Holding the button for 1.5 seconds counts as one whole second.
    EXPECT_EQ(newest.voiceSeconds, 1);
}

TEST_F(ChatJourney, AsABannerTheStripSlidesInWithEachMessage)
{
    closePanel(kUiMainPanel);
    makeCell<UiChatRoomComp>()->setSmallPageSize({});
    hear({ .senderId = 9, .camp = 2, .voiceId = 1, .voiceSeconds = 3 }, "Chatter", "unread");
    step(1);
    // For a voice message the strip shows a fixed label instead of the text that came with it.
    EXPECT_EQ(piecesOf("bg2").back(), "[Voice message]");
    EXPECT_EQ(find("bg2")->getPositionX(), 0);
    // Long enough for the banner to have left again: it rests at -600 and stands at 0 while it
    // shows a message.
    step(16);
    EXPECT_EQ(find("bg2")->getPositionX(), -600);
}

}
