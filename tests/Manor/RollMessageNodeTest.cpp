/*
 * Sends announcements through the protocol and watches RollMessageNode scroll them over the
 * screen. They wait in the MessageProcessor's list for their channel until the node takes the next
 * one, so the sizes of those lists tell what has been shown.
 */
#include "Game/Manor/RollMessageNode.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/MessageProcessor.h"
#include "tests/support/UiTest.h"

namespace {

struct RollMessageNodeTest : UiTest {
    RollMessageNodeTest()
    {
        messages.init();
        node = RollMessageNode::create();
        GameManager::getInstance()->getRootScene()->addChild(node);
    }
    void announce(int channel, std::string_view text)
    {
        // The rest of the record is zero, which ends the text, as copy() writes no end mark. The
        // text has to be shorter than the field.
        S2CMessagePublish message { .kind = 0, .channel = channel };
        text.copy(message.text, sizeof(message.text));
        receive(message);
    }
    // The part that scrolls is two levels above the background.
    float place() const { return find("img_msg_bg")->getParent()->getParent()->getPositionX(); }
    std::string shown() const { return text("layout_tips,img_msg_bg"); }

    MessageProcessor& messages = *MessageProcessor::sharedMessageProcessor();
    engine::RefPtr<RollMessageNode> node;
};

TEST_F(RollMessageNodeTest, ShowsTheMostUrgentNextAndHurries)
{
    step(0.1);
    EXPECT_FALSE(isShown("layout_tips"));
    // The first is taken as soon as it arrives, which is why the urgent one still waits although
    // its channel goes before.
    announce(0, "first");
    announce(0, "second");
    announce(2, "urgent");
    announce(3, "never seen");
    step(0.1);
    EXPECT_TRUE(isShown("layout_tips"));
    EXPECT_EQ(messages.announcements[2].size(), 1U);
    const float before = place();
    step();
    EXPECT_EQ(before - place(), 6) << "two wait: 1.5 times as fast as 4 units a frame";

    // Runs until the urgent one leaves its list. The second of channel 0 must still be waiting
    // then.
    while (messages.announcements[2].size() == 1)
        step();
    EXPECT_EQ(messages.announcements[0].size(), 1U) << "the urgent one first";
    step(20);
    EXPECT_FALSE(isShown("layout_tips"));
}

TEST_F(RollMessageNodeTest, DropsTheOldestBeyondTheLimit)
{
    GameOptions::GetInst()->rollMessageDelStartNum = 2;
    // Goes straight to the screen and so does not count among those waiting.
    announce(1, "on the screen");
    // The limit of 2 is reached with a and b. c pushes out a, which leaves b and c.
    for (const char* text : { "a", "b", "c" }) {
        announce(1, text);
        announce(3, "never seen, and so takes nobody's place");
    }
    ASSERT_EQ(messages.announcements[1].size(), 2U);
    EXPECT_STREQ(messages.announcements[1].front().text, "b");
}

} // namespace
