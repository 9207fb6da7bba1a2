/*
 * Tests the panel where a new player chooses a country, a look and a name. Refusals are observed
 * through the log, where tips appear as lines "tip N" that the fixture turns into a number; an
 * accepted choice is observed as the request it sends. The log observer and the zone flags outlive
 * a test, so the destructor puts both back.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/CreatePlayerPanel/Kinds.h"
#include "Game/Ui/CreatePlayerPanel/UiCreatePlayerPanel.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/UiTest.h"

namespace {

struct CreatePlayerTest : UiTest {
    UiCreatePlayerPanel* panel = nullptr;
    int tip = 0;

    CreatePlayerTest()
    {
        // sscanf leaves tip alone for a line of another form, so the last tip's number stays until
        // tapForTip clears it.
        engine::setLogObserver(
            [this](std::string_view line) { std::sscanf(std::string(line).c_str(), "tip %d", &tip); });
        User::sharedUser()->zoneFlags[3] = 0;
        panel = open<UiCreatePlayerPanel>(kUiCreatePlayerPanel);
    }
    ~CreatePlayerTest() override
    {
        std::ranges::fill(User::sharedUser()->zoneFlags, 1);
        engine::setLogObserver(nullptr);
    }
    int tapForTip(std::string_view widget)
    {
        // Cleared first, so that 0 means this tap brought no tip.
        tip = 0;
        tap(widget);
        return tip;
    }
};

TEST_F(CreatePlayerTest, ChoosesACountryThenALook)
{
    EXPECT_EQ(tapForTip("btn_select"), 684);
    EXPECT_EQ(tapForTip("btn_area_3"), 1055) << "takes no new players";
    tap("btn_area_7");
    EXPECT_EQ(text("txt_cur_camp_name"), "Saltreach");
    EXPECT_EQ(text("awardItem_4,txt_hero_name"), "Finn Gull");
    tap("btn_select");
    step(1.5);
    EXPECT_TRUE(isShown("btn_createplayer"));
    tap("btn_back");
    EXPECT_FALSE(isShown("btn_createplayer"));
    tap("btn_area_0");
    tap("btn_select");
    step(1.5);
    tap("btn_role_4");
    tap("btn_createplayer");
    const auto request = sent<RequestCreatePlayer>();
    // Buttons count from 0 and camps from 1, so btn_area_0 asks for camp 1.
    EXPECT_EQ(request.camp, 1);
    EXPECT_EQ(request.portraitId, 4);
    EXPECT_FALSE(engine::fieldText(request.name).empty());
}

TEST_F(CreatePlayerTest, ChecksTheName)
{
    tap("btn_area_1");
    tap("btn_select");
    step(1.5);
    // Counting a Chinese character as two, the long names come to 11 and 12 and are refused, while
    // the last comes to 10 and passes.
    static constexpr struct {
        const char* name;
        int tip;
    } kNames[] = { { "Nora B", 519 }, { "Nora_", 519 }, { "ElevenLette", 519 }, { "dimwit", 519 },
        { "六个汉字太长", 519 }, { "五个字的名", 0 } };
    for (const auto& [name, expected] : kNames) {
        find<engine::EditBox>("editor_name")->setString(name);
        EXPECT_EQ(tapForTip("btn_createplayer"), expected) << name;
    }
    EXPECT_EQ(sentCount(1), 1);
}

TEST_F(CreatePlayerTest, ShowsWhichCountryNeedsPlayers)
{
    receive(S2CCampRecommend { .camp = 2, .awardEconomyType = 1, .awardCount = 100 });
    EXPECT_TRUE(isShown("node_recomend"));
    EXPECT_EQ(text("txt_gold"), "100");
    tap("btn_area_0");
    EXPECT_FALSE(isShown("node_recommand_gold"));
    tap("btn_area_1");
    EXPECT_TRUE(isShown("node_recommand_gold"));
    receive(S2CCampRecommend { .camp = 0 });
    EXPECT_FALSE(isShown("node_recomend"));
}

TEST_F(CreatePlayerTest, SpeaksByWeight)
{
    // Weight 0 must never be drawn. The other two share the rest, and as a name may not come twice
    // running, they alternate.
    table("force.csv", "TypeId,Camp,Percent,DelayTime,HeroName\n1,5,0,1,Never\n2,5,10,1,Often\n3,5,10,1,Sometimes\n");
    for (int i = 0; i < 20; ++i) {
        const std::string last = text("txt_name");
        panel->showForceTalk(5);
        EXPECT_NE(text("txt_name"), "Never");
        EXPECT_NE(text("txt_name"), last);
    }
}

} // namespace
