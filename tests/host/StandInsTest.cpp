#include "host/StandIns.h"

#include "Game/Runtime/SMSSDK.h"
#include "engine/device/MessageBox.h"
#include "engine/loop/Director.h"
#include "tests/support/GameTest.h"

namespace {

struct StandInsTest : GameTest {
    std::string box;
    std::vector<int> results;

    StandInsTest()
    {
        installStandIns();
        engine::setNativeBox([this](const std::string& text, const std::string&) { box = text; });
        for (const int message : { 436, 437 })
            whenPosted(message, [this](const void* data) { results.push_back(*static_cast<const int*>(data)); });
    }
    ~StandInsTest() override
    {
        smssdk::setService(nullptr);
        engine::setNativeBox(nullptr);
    }
};

TEST_F(StandInsTest, ACodeIsShownAndChecked)
{
    EXPECT_TRUE(SMSSDK::getCode(0, "13800000000", "86", ""));
    EXPECT_TRUE(results.empty()) << "the answer waits for the next frame";
    engine::Director::getInstance()->step(0);
    ASSERT_EQ(box.size(), 4u);
    SMSSDK::commitCode("13800000000", "86", "0000");
    SMSSDK::commitCode("13800000000", "86", box);
    SMSSDK::commitCode("13900000000", "86", box);
    engine::Director::getInstance()->step(0);
    // The first 1 answers getCode. The three commits follow: 0 for a wrong code, 1 for the shown
    // one, 0 for the same code with another number.
    EXPECT_EQ(results, (std::vector { 1, 0, 1, 0 }));
    EXPECT_EQ(posted(436), 1);
    smssdk::setService(nullptr);
    EXPECT_FALSE(SMSSDK::getCode(0, "13800000000", "86", ""));
}

} // namespace
