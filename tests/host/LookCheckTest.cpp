/*
 * Plants small layouts in a real panel and checks what the look check, the simulated finger and
 * the journey steps make of them. plant() writes the layout file, registers a panel that binds a
 * few known names and opens it; the tests then compare findings, provoke failures on purpose or
 * count clicks. The same planting works on the plain UI fixture and on the journey, whose steps
 * also check the look by themselves.
 */
#include "host/LookCheck.h"
#include "Game/Ui/SettingPanel/Kinds.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/Layout.h"
#include "tests/support/Journey.h"

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

namespace {

/// Binds the text "bound" without filling it, fills "filled", and hears the buttons "a" and "b".
struct PlantedPanel : UiTemplate {
    void bindMembers() override
    {
        findWidget<engine::Text>("bound");
        if (auto* filled = findWidget<engine::Text>("filled"))
            filled->setString("12:34");
        for (const char* name : { "a", "b" })
            bindClick(findWidget<engine::Widget>(name), [this] { ++clicks; });
    }
    int clicks = 0;
};

// Takes the fixture as a parameter so that both kinds of test share plant(); the base depends on
// that parameter, hence the this-> before inherited calls.
template <class Fixture> struct WithPlanted : Fixture {
    static constexpr int kKind = kUiRedeemCodePanel; // any will do

    PlantedPanel& plant(const std::string& body)
    {
        // The panel of an earlier call has to go first, so that open() builds a new one from the
        // file written next.
        closePanel(kKind);
        this->file(findUiConfig(kKind)->layoutFile, "<layout size='1334 750'>" + body + "</layout>");
        auto* panel = new PlantedPanel;
        UiManager::getInstance()->registerUi(kKind, panel);
        // Gives up this function's own reference once the panel is registered; the reference
        // returned below relies on the one the manager holds.
        panel->release();
        this->open(kKind);
        return *panel;
    }
};

using LookCheckTest = WithPlanted<UiTest>;

TEST_F(LookCheckTest, FindsEachPlantedFaultUnlessItIsMeant)
{
    // A layout with one fault, a part of the finding it must cause, and the word that excuses it
    // in a "meant" attribute.
    static constexpr struct {
        const char *body, *finding, *word;
    } kFaults[] = {
        { "<text name='bound' text='12:34' at='300 300'/>", "still shows the layout's text", "text" },
        { "<text text='Level %02d' at='300 300'/>", "a format that was not filled", "text" },
        { "<text text='One two three four five six' size='80 26' at='300 300'/>", "more lines than fit", "cut" },
        { "<text text='One two three four five six' size='40 14' shrink='true' at='300 300'/>", "is shrunk", "cut" },
        { "<button name='a' text='Take all attachments' size='90 50' at='300 300'/>", "wider than its button", "cut" },
        { "<layout size='60 60' clip='true' at='300 300'><text text='Wider than that' at='30 30'/></layout>",
            "cut by the area", "cut" },
        { "<text text='Wood' at='300 300'/><text text='Stone' at='320 304'/>", "lies on", "overlap" },
        { "<text text='Wood' at='300 300'/><button name='a' at='380 300'/>", "lies under", "overlap" },
        { "<button name='a' at='300 300'/><button name='b' at='320 300'/>", "is covered by b", "overlap" },
        { "<button name='a' at='300 300'/><layout name='b' size='1334 750'/>", "is covered by b", "overlap" },
        { "<text text='Far to the right' at='1320 300'/>", "leaves the screen", "outside" },
        { "<button name='a' at='300 -10'/>", "leaves the screen", "outside" },
        { "<button name='unbound' at='300 300'/>", "nothing hears", "deaf" },
    };
    for (const auto& [body, finding, word] : kFaults) {
        SCOPED_TRACE(body);
        plant(body);
        // Exactly one finding is allowed, so a fault must not set off a second check as well.
        EXPECT_THAT(look::checkScreen(), testing::ElementsAre(testing::HasSubstr(finding)));
        // The same layout inside a node that declares the fault as meant must give none.
        plant(std::string("<node meant='") + word + "'>" + body + "</node>");
        EXPECT_THAT(look::checkScreen(), testing::IsEmpty());
    }
}

TEST_F(LookCheckTest, IsSilentOnWhatOnlyResemblesAFault)
{
    // Near misses of the faults above. Two texts share one box, but their letters stand at
    // opposite ends; rows of a list are cut by its edge, yet can be scrolled; and a box that takes
    // touches may cover what lies below it, as a dialog does.
    for (const char* body : {
             "<text name='filled' text='12:34' at='300 300'/>", // the code's text happens to be the layout's
             "<text name='caption' text='Wood +5% sooner' at='300 300'/>",
             "<text name='bound' text='12:34' hidden='true'/>",
             "<text text='Left' size='400 40' at='300 300'/><text text='Right' size='400 40' align='right' at='300 "
             "300'/>",
             "<button name='a' at='300 300'/><text text='Its label' at='300 300'/>",
             "<button name='unbound' enabled='false' at='300 300'/>",
             "<list size='200 100'><layout size='200 60' times='1..20'><text text='Row' at='center'/></layout></list>",
             "<text text='Below' at='300 300'/><button name='a' at='300 200'/>"
             "<box size='400 400' at='300 300' touch='true'><text text='Sure?' at='center'/><button name='b' at='200 "
             "100'/></box>",
         }) {
        plant(body);
        EXPECT_THAT(look::checkScreen(), testing::IsEmpty()) << body;
    }
}

TEST_F(LookCheckTest, ATapThatMissesFails)
{
    plant("<button name='a' hidden='true'/>");
    // Passes only if the tap reports a failure with these words, so a tap that silently did
    // nothing would be noticed.
    EXPECT_NONFATAL_FAILURE(tap("a"), "is hidden");
    plant("<button name='a' at='300 300'/><layout name='b' size='1334 750'/>");
    EXPECT_NONFATAL_FAILURE(tap("a"), "is covered by b");
    plant("<button name='a' at='300 300'/>");
    // A second panel on top takes the touches, so the button below can't be reached.
    open(kUiSettingPanel);
    EXPECT_FALSE(canTap("a"));
}

TEST_F(LookCheckTest, AFingerFindsRowsByTheirNumberAndTheirText)
{
    const PlantedPanel& panel
        = plant("<list name='list' size='400 200' at='300 300'>"
                "<layout size='400 60' times='1..20'><text name='title' text='Row {}' at='60 30'/></layout>"
                "<layout size='400 60'><text text='Last, at last' at='90 30'/><button name='a' at='300 30'/></layout>"
                "</list>");
    // Rows count from 0 while the layout numbers them from 1, so row 11 reads "Row 12". The short
    // form "title#3" counts the same way.
    EXPECT_EQ(text(row("list", 11, "title")), "Row 12");
    EXPECT_EQ(text("title#3"), "Row 4");
    // The text itself contains a comma, so the last one divides it from the widget's name. The row
    // lies below twenty others, 1200 high in a list of 200, and still has to be reached.
    tap("=Last, at last,a");
    EXPECT_EQ(panel.clicks, 1);
}

TEST_F(LookCheckTest, FingersDragAndPinch)
{
    plant("<layout name='map' size='1334 750'/><button name='a' at='300 300'/><button name='b' at='900 500'/>");
    std::vector<engine::Vec2> last;
    find<engine::Layout>("map")->setMultiTouchCallback([&last](auto*, const auto& touches, auto phase) {
        // Only moves are kept, so the list ends up with the fingers' places at the last move, not
        // at the release.
        if (phase != engine::TouchPhase::Moved)
            return;
        last.clear();
        for (const engine::Touch* touch : touches)
            last.push_back(touch->getLocation());
    });
    drag("map", { 0, 120 });
    // The drag starts in the middle of the map, (667, 375), and goes up by 120.
    EXPECT_EQ(last, (std::vector<engine::Vec2> { { 667, 495 } }));
    pinch({ 667, 375 }, 2);
    // The fingers end 160 to either side of the centre, 667 - 160 = 507 and 667 + 160 = 827, at
    // the same height.
    EXPECT_EQ(last, (std::vector<engine::Vec2> { { 507, 375 }, { 827, 375 } }));
    drag("a", "b");
    // The button that was pressed gets the end of the touch, though the finger lifts over another
    // one.
    EXPECT_EQ(find<engine::Widget>("a")->getTouchEndPosition(), middleOf("b"));
}

using JourneyTest = WithPlanted<Journey>;

TEST_F(JourneyTest, AStepFailsOnWhatIsMissingOrLooksWrong)
{
    plant("<image image='nowhere/planted.png'/>");
    EXPECT_NONFATAL_FAILURE(look(), "planted.png");
    plant("<use file='ui/planted.csb'/>");
    EXPECT_NONFATAL_FAILURE(look(), "no such layout");
    gameText(-5);
    EXPECT_NONFATAL_FAILURE(look(), "Text:");
    plant("<button name='a' at='300 300'/><button name='unbound' at='600 300'/>");
    // The tapped button is bound and in plain sight; the failure comes from the other button,
    // because a journey's tap checks the whole screen too.
    EXPECT_NONFATAL_FAILURE(tap("a"), "nothing hears");
}

TEST_F(JourneyTest, AFingerReachesBuildingsBeyondTheScreen)
{
    for (const char* building : { "node_building_settlement", "node_building_arena", "node_building_barrack",
             "node_building_drawcard", "node_building_dup", "node_building_hospital", "node_building_ranking" })
        EXPECT_TRUE(canTap(building)) << building;
}

TEST_F(JourneyTest, BothClocksJumpAndTheServerOutlivesTheClient)
{
    const int before = player().now();
    skip(7200);
    // Two hours are skipped at once; the tolerance of a second covers the time the test itself
    // takes.
    EXPECT_NEAR(player().now(), before + 7200, 1);
    player().earn(kGold, 77);
    // Read on the server's side before the restart, so that the new client's gold can be compared
    // with what the server kept.
    const int gold = player().attributes.gold;
    restartClient();
    EXPECT_EQ(PlayerProcessor::sharedPlayerProcessor()->attributes.gold, gold);
    EXPECT_NEAR(User::sharedUser()->getServerTime(), player().now(), 1);
}

} // namespace
