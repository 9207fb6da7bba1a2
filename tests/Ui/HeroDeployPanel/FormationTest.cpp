/*
 * Checks the formation rules directly and then the panel that applies them, on client data which a
 * fixture fills by hand. Six heroes, who differ in type, action force and place, stand with their
 * groups in shared singletons, so a test sets up its case by writing to these before it opens the
 * panel. openFor() gives it a fresh panel, taps and drags act on that, and the outcome is read
 * from the team kept in User, from the last tip or from the requests sent. Where an answer is
 * needed, the test itself hands it in with receive().
 */
#include "Game/Data/Figure.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"
#include "Game/Ui/HeroDeployPanel/DeployRules.h"
#include "Game/Ui/HeroDeployPanel/DeployStrength.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroCarrayComponent.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

using Ids = std::vector<int>;

constexpr int kCity = 101, kOtherCity = 102;
// The heroes of the fixture, by their ids.
enum { kFresh = 1, kWeary, kSpent, kLowborn, kAway, kAtHome };

struct FormationTest : UiTest {
    FormationTest()
    {
        // The order of these calls must match the enum above, since addHero() numbers the heroes
        // by their count: the first becomes kFresh with id 1, the sixth kAtHome with id 6. A hero
        // put in between would shift the ids behind it.
        addHero(101, 10, kCity);
        addHero(102, 1, kCity);
        addHero(201, 0, kCity);
        addHero(104, 10, kCity);
        addHero(301, 10, kOtherCity);
        addHero(302, 10, 0);
        addGroup(2, { kSpent }); // troops come in any order
        addGroup(1, { kFresh, kWeary });
        addGroup(3, { kLowborn });
        addGroup(4, { kAway });
        war.cities.append({ .cityId = kCity });
        // The city is a reference into the war processor, so this assignment and later changes to
        // its slots are what the rules and the panel get to see.
        city = { .cityId = kCity, .cityKind = 1, .neededDefenders = 1, .neededStar = 2, .slotCount = 2 };
        city.slots[0] = { .slotId = 1 };
        city.slots[1] = { .slotId = 2, .isVice = 1 };
        war.slotInfo = { .cityId = kCity, .slotId = 2, .isVice = 1 };
        player.role.camp = 1;
        player.countryWarState.state = 2;
        player.stateAttribute.total[kTotalDefendLimit] = 3;
        player.stateAttribute.total[kTotalHeroGroups] = 16;
    }
    int addHero(int type, int force = 10, int cityId = 0)
    {
        // Ids run on from the number of heroes held, which keeps them unique as long as none is
        // removed. A hero with a city above 0 counts as encamped there, one without as free.
        const int id = heroes.getHeroCount() + 1;
        heroes.heroList.append({ .heroId = id,
            .heroType = type,
            .grade = 1,
            .level = 1,
            .base = { 50, 100, 200 },
            .state = cityId > 0 ? kHeroEncamped : kHeroFree,
            .cityId = cityId,
            .actionForce = force });
        return id;
    }
    /// Saved and marching, along the top row.
    void addGroup(int groupId, const Ids& members)
    {
        // The chained assignment first resets the record in the processor's array and then binds
        // the name to it, so the members below are written in place. The record sits at the
        // group's id minus one, so ids start at 1.
        HeroGroupRecord& saved = heroes.heroGroupList.groups[groupId - 1] = { .groupId = groupId };
        setField(saved.name, "G" + std::to_string(groupId));
        CountryEncampInfo troop { .encampId = groupId, .groupId = groupId };
        for (const int id : members) {
            // The column is set before the next line raises the count. Rows keep their zero, so {
            // kFresh, kWeary } stand in columns 0 and 1 of row 0. The next line writes the id to
            // both the troop and the saved group, which keeps the two alike.
            saved.columns[saved.count] = saved.count;
            saved.heroIds[saved.count++] = troop.heroes[troop.heroCount++].heroId = id;
        }
        war.ownTroopGroups.append(troop);
    }
    // Mission type and team live in the shared User, so both are set anew here; otherwise heroes
    // placed for an earlier case of the same mission would still be there. The result has the city
    // both as its place and as its param.
    Formation formationOf(int mission, int battleType = kCaptureBattle)
    {
        user.setMissionType(mission);
        user.clearMission(mission);
        return { { .mission = mission, .battleType = battleType, .cityId = kCity, .param = kCity } };
    }
    UiHeroDeployPanel* openFor(const DeployOrder& order)
    {
        // Several tests open the panel in a loop, so whatever the last case left behind, be it a
        // panel, a wait or a tip, has to go first.
        UiManager::getInstance()->closeNormalPanels();
        endWait();
        closeTips();
        auto* panel = open<UiHeroDeployPanel>(kUiHeroDeployPanel);
        panel->bindData(
            order.mission, order.battleType, order.cityId, order.slotId, order.param, order.param2, order.boundGroup);
        step();
        // Comes last, so that tips and requests which the opening itself caused are not taken for
        // the outcome of the test.
        forget();
        return panel;
    }
    Ids team(int mission) const
    {
        // Reads the grid row by row, three cells to a row, and skips empty ones, whose id is 0.
        // The ids therefore come in the order of their cells, not of their placing: index 5 is row
        // 1, column 2.
        Ids ids;
        for (int cell = 0; cell < Formation::kCells; ++cell)
            if (const int id = user.getMissionHeroIdByPos(cell / 3, cell % 3, mission))
                ids.push_back(id);
        return ids;
    }
    void dragHero(const std::string& name, int cell)
    {
        drag(middleOf("list_heros,=" + name), middleOf("deployItem_" + std::to_string(cell) + ",accepter"));
    }

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    CountryWarProcessor& war = *CountryWarProcessor::sharedCountryWarProcessor();
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    User& user = *User::sharedUser();
    // Must stay below war, as members are initialised in the order of their declaration and this
    // one reads from it.
    S2CCountryCityInfo& city = war.cityInfos[0];
};

// --- The rules

TEST_F(FormationTest, EachMissionHasItsOwnWhoMayStayAndWhoMayBeDropped)
{
    const Ids all { kFresh, kWeary, kSpent, kLowborn, kAway, kAtHome };
    const Ids rested { kFresh, kWeary, kLowborn, kAway, kAtHome };
    // A hero may be dropped and still not be fit to stay. For the capture battle in kCity, kAway
    // and kAtHome can be dropped though they stand elsewhere, but they are not valid there;
    // kSpent, with 0 action force, is neither.
    const struct {
        int mission, battle;
        Ids valid, dropped;
    } cases[] = {
        { kMainMission, kStageBattle, all, all },
        { kAttackMission, kCaptureBattle, { kFresh, kWeary, kLowborn }, rested },
        { kAttackMission, kTransferBattle, { kFresh, kWeary, kLowborn, kAway }, rested },
        { kBarbarianMission, kBarbarianBattle, {}, all },
        { kSecondAttackMission, kCaptureBattle, { kFresh, kWeary, kLowborn }, all },
        { kDefenseMission, kCaptureBattle, { kFresh, kWeary, kLowborn }, { kFresh, kWeary, kAway, kAtHome } },
        { kQuarterMission, kCaptureBattle, { kFresh, kWeary, kSpent, kLowborn }, all },
        { kDevelopMission, kCaptureBattle, { kFresh, kLowborn }, { kFresh, kLowborn, kAway, kAtHome } },
        { kCarryMission, -1, { kFresh, kWeary, kLowborn }, { kFresh, kWeary, kLowborn, kAway } },
    };
    for (const auto& [mission, battle, valid, dropped] : cases) {
        const Formation formation = formationOf(mission, battle);
        Ids staying, taken;
        // copy_if keeps the order of the ids, so the lists can be compared as they are.
        std::ranges::copy_if(
            all, std::back_inserter(staying), [&](int id) { return isDeployHeroValid(formation, id); });
        std::ranges::copy_if(all, std::back_inserter(taken), [&](int id) { return checkDrop(formation, id); });
        EXPECT_EQ(staying, valid) << mission << " " << battle;
        EXPECT_EQ(taken, dropped) << mission << " " << battle;
    }
    // Asked again for the tip alone. kWeary has 1 action force, enough for an attack but not for
    // this mission, which takes 2.
    checkDrop(formationOf(kDevelopMission), kWeary);
    EXPECT_EQ(lastTip(), "The hero needs 2 action force");
    checkDrop(formationOf(kDefenseMission), kLowborn);
    EXPECT_EQ(lastTip(), "At least 1 of colour Purple or better must defend the city");
}

TEST_F(FormationTest, TheListPutsThoseLastWhoCannotGoAndMarksThem)
{
    Formation defence = formationOf(kDefenseMission);
    // kAway and kAtHome are missing because they do not stand in the city. kSpent and kLowborn are
    // listed, but behind those who can go.
    EXPECT_EQ(listCandidates(defence, {}), (Ids { kFresh, kWeary, kSpent, kLowborn }));
    // The two reasons look different: a hero without action force is dark, one who does not meet
    // the city's demand on its defenders is gray.
    EXPECT_EQ(marksInList(defence, kSpent), (HeroMarks { .hasForce = true, .isDark = true }));
    EXPECT_EQ(marksInList(defence, kLowborn), (HeroMarks { .hasForce = true, .isGray = true }));
    EXPECT_FALSE(canLeaveList(defence, kSpent));
    // A bound group narrows the list to its own members, and whoever is placed leaves it: of
    // kFresh and kWeary only the second remains.
    defence.boundGroup = 1;
    defence.place(kFresh, 0);
    EXPECT_EQ(listCandidates(defence, {}), Ids { kWeary });

    const Formation bandits = formationOf(kBanditMission, kBanditBattle);
    EXPECT_EQ(listCandidates(bandits, {}).back(), kSpent);
    EXPECT_EQ(marksWhileDragged(bandits, kSpent), (HeroMarks { true, true, true }));
    // The groups come sorted by id, though the fixture added the second before the first. The
    // fourth is left out, as its hero is in the other city, while the second stays in although its
    // hero has no force.
    EXPECT_EQ(listTroopGroups(bandits), (Ids { 1, 2, 3 }));
    EXPECT_EQ(listCandidates(formationOf(kBarbarianMission), {}), Ids {});
    EXPECT_EQ(listCandidates(formationOf(kExpeditionMission), { .country = 3 }), Ids { kAway });
    EXPECT_EQ(listCandidates(formationOf(kMainMission), { .grade = 1 }), Ids { kLowborn });
}

TEST_F(FormationTest, QuickDeployKeepsPlacesForTwoArchersAndSetsThemBehind)
{
    Ids archers, others;
    for (int i = 0; i < 6; ++i) {
        archers.push_back(addHero(202));
        others.push_back(addHero(203));
    }
    const auto cellsFor = [&](int archerCount, int otherCount) {
        // The others are listed before the archers, so a choice that simply took the first five
        // would have at most one archer from four and four.
        Ids listed(others.begin(), others.begin() + otherCount), cells;
        listed.insert(listed.end(), archers.begin(), archers.begin() + archerCount);
        for (const Placement& placed : chooseQuickTeam(formationOf(kMainMission), listed))
            cells.push_back(placed.cell + 1);
        return cells;
    };
    // Four of each give two archers, in cells 7 and 4 of the first column, and three others in 3,
    // 6 and 9 of the last. If one kind is missing, the other takes all five places and goes on
    // into the middle column.
    EXPECT_EQ(cellsFor(4, 4), (Ids { 7, 4, 3, 6, 9 }));
    EXPECT_EQ(cellsFor(6, 0), (Ids { 7, 4, 1, 8, 5 }));
    EXPECT_EQ(cellsFor(0, 6), (Ids { 3, 6, 9, 2, 5 }));
    // One is without force and one not fit to defend, so a single hero is placed, although there
    // is room for more. Here the cell counts from 0: 2 is the third cell of the top row.
    EXPECT_EQ(chooseQuickTeam(formationOf(kDefenseMission), Ids { kSpent, kLowborn, kFresh }),
        (std::vector<Placement> { { kFresh, 2 } }));
}

TEST_F(FormationTest, TheSeventhRelationCountsOnlyForTheTeam)
{
    // Seven relations of type 101. The first two raise attribute 1 by 0.1 and 0.05, the next four
    // need type 303, who is not in the team, and the seventh raises attribute 3 by 0.08.
    std::string rows = "RID,Name,HeroName,MemberName1,MemberName2,HeroType,MemberType1,MemberType2,Attribute,Addition\n"
                       "1,A,,Sela,,101,102,0,1,0.1\n2,B,,Odo,Sela,101,303,102,1,0.05\n";
    for (int id = 3; id <= 6; ++id)
        rows += std::to_string(id) + ",C,,Odo,,101,303,0,2,0.5\n";
    table("relation.csv", rows + "7,D,,Sela,,101,102,0,3,0.08\n");
    user.flushMission(kMainMission, { .heroIds = { kFresh, kWeary }, .columns = { 0, 1 }, .count = 2 });
    openFor({ kMainMission, kStageBattle });
    step(0.5);

    const Attributes own = Figure::getInstance()->calculateHeroAttribute(kFresh);
    const int partner = sumOf(Figure::getInstance()->calculateHeroAttribute(kWeary));
    EXPECT_EQ(text("txt_hero_union_1"), "B: with Odo and Sela, Force +5%");
    EXPECT_EQ(text("txt_hero_union_5"), "C: with Odo, Wit +50% (not active)");
    // The first two relations together add 0.15 of the base of 50, which is 7.5 and counts as 7.
    // The second is active although just one of its two partners is there.
    EXPECT_EQ(text("txt_liliang"), std::to_string(own[0] + 7));
    EXPECT_EQ(text("txt_zhanli"), std::to_string(sumOf(own) + 7));
    // The team's power has 16 more than the heroes' own figures and the 7: that is the seventh
    // relation, 0.08 of the base of 200, which the hero's own strength above leaves out.
    EXPECT_EQ(text("txt_team_fighting"), "Power " + std::to_string(sumOf(own) + partner + 7 + 16));
}

// --- The panel

TEST_F(FormationTest, TheActionButtonSendsEachMissionsRequestWithItsGroup)
{
    const struct {
        DeployOrder order;
        const char* label;
        Ids requests;
        // A tip other than 0 means that the panel stops with that text instead of waiting for an
        // answer. Request 10 may have gone out by then, as in the cases with target 77.
        int tip = 0;
    } cases[] = {
        { { kMainMission, kConvoyBattle }, "Convoy", { 10 } },
        { { kExpeditionMission }, "Save", { 10, 41 } },
        { { kAttackMission, kCaptureBattle, kCity, 2 }, "Save", { 10, 133 } },
        { { kSecondAttackMission, kCaptureBattle, kCity, 2 }, "Save", { 133 } },
        { { kAttackMission, kTransferBattle, kCity, -1, 77 }, "Save", { 10 }, 1047 },
        { { kAttackMission, kEncampBattle, kCity, -1, 77 }, "Save", { 10 }, 1047 },
        { { kAttackMission, kEncampBattle, kCity, -1, 78 }, "Save", { 10, 426 } }, // without a figure on the map
        { { kAttackMission, kConvoyBattle, kCity, -1, 77 }, "Save", { 10 }, 1047 },
        { { kDefenseMission, kCaptureBattle, kCity, 2 }, "Garrison", { 125 } },
        { { kQuarterMission, kCaptureBattle, kCity, 2 }, "Quarters", {} },
        { { kGatherMission, kCaptureBattle, kCity }, "Gather", { 262 } },
        { { kBanditMission, kBanditBattle, kCity, -1, 9 }, "Save", { 270 } },
    };
    // This makes 78 a known encampment, while 77 stays unknown; the two encamp cases differ in
    // nothing else.
    war.encamps.append({ .encampId = 78 });
    for (const auto& [order, label, requests, tip] : cases) {
        SCOPED_TRACE(order.mission);
        user.clearMission(order.mission);
        openFor(order);
        EXPECT_EQ(text("txt_save_mission"), label);
        tap("btn_teamCon");
        // With nobody placed the button gives a tip. Only then does the quick button fill the
        // team, and forget() drops that first tip so that it cannot pass for the result of the
        // second tap.
        EXPECT_EQ(lastTip(), gameText(122));
        tap("btn_quick_first");
        forget();
        tap("btn_teamCon");
        EXPECT_EQ(sentIds(), requests);
        EXPECT_EQ(lastTip(), tip ? gameText(tip) : "");
        EXPECT_EQ(isWaiting(), tip == 0);
    }
    // The last case is the one that sends 270: its param 9 is the target, and the first group
    // marches with its two heroes.
    const auto attack = sent<RequestDispatch>(270);
    EXPECT_EQ(std::tuple(+attack.targetId, +attack.group, +attack.count), std::tuple(9, 1, 2));
}

TEST_F(FormationTest, AContestantIsAskedBeforeAnotherBattle)
{
    ContendProcessor::sharedContendProcessor()->waiting.ownPlace = 1;
    openFor({ .mission = kBanditMission, .battleType = kBanditBattle, .cityId = kCity, .boundGroup = 1 });
    EXPECT_FALSE(isShown("btn_quick_first") || isShown("btn_team_0"));
    tap("btn_teamCon");
    EXPECT_EQ(sentIds(), Ids {});
    // The question needs a moment before it can be tapped. Until it is confirmed no request may
    // leave, which the check above makes sure of.
    step(0.5);
    tap("btn_sure");
    EXPECT_EQ(sentIds(), Ids { 270 });
}

TEST_F(FormationTest, TheMainSlotNeedsOuterOnesAndWorthyDefenders)
{
    // The player is of camp 1 and always goes for slot 1, the main one. Group 3 fails by its hero;
    // the later cases use group 1 and fail by who holds the two slots, where 0 stands for nobody.
    const struct {
        int mission, group, mainCamp, viceCamp;
        std::string tip;
    } cases[] = {
        { kDefenseMission, 3, 0, 0, formatText(359, 1, gameText(260)) },
        { kDefenseMission, 1, 1, 0, gameText(400) },
        { kDefenseMission, 1, 0, 2, gameText(1116) },
        { kDefenseMission, 1, 1, 1, "" },
        { kQuarterMission, 1, 1, 2, gameText(1467) },
        { kQuarterMission, 1, 1, 0, "" },
    };
    for (const auto& [mission, group, mainCamp, viceCamp, tip] : cases) {
        // Set before the panel opens, through the reference to the processor's city, so that the
        // panel starts from this case.
        city.slots[0].holderCamp = mainCamp;
        city.slots[1].holderCamp = viceCamp;
        openFor({ mission, kCaptureBattle, kCity, 1, -1, -1, group });
        EXPECT_EQ(isShown("txt_defense_quired"), mission == kDefenseMission);
        tap("btn_teamCon");
        EXPECT_EQ(lastTip(), tip);
        EXPECT_EQ(isWaiting(), tip.empty());
    }
    // Codes 1 and 5 have the texts at 349 plus the code. Code 12 does not go on to 361 but gets
    // the text of code 1. The panel closes with each of the four answers, refusals included.
    for (const auto& [code, tip] : { std::pair(0, 0), { 1, 350 }, { 5, 354 }, { 12, 350 } }) {
        openFor({ kDefenseMission, kCaptureBattle, kCity, 2 });
        receive(S2CCommonResult { .requestId = 125, .result = code });
        EXPECT_EQ(lastTip(), tip ? gameText(tip) : "");
        EXPECT_FALSE(isOpen(kUiHeroDeployPanel));
    }
}

TEST_F(FormationTest, OnTheMapHeroesComeAndGoInTheirGroups)
{
    openFor({ kAttackMission, kCaptureBattle, kCity, 2 });
    // Dragging one member brings the whole first group, so kFresh comes along with kWeary.
    dragHero("Sela Wynn", 5);
    EXPECT_EQ(team(kAttackMission), (Ids { kFresh, kWeary }));
    // The buttons count from 0, so this is group 2, whose hero has no force. The refusal leaves
    // the placed team as it was.
    tap("btn_team_1");
    EXPECT_EQ(lastTip(), gameText(483));
    dragHero("Brannoc Thorn", 5);
    EXPECT_EQ(lastTip(), gameText(491));
    EXPECT_EQ(team(kAttackMission), (Ids { kFresh, kWeary }));
    // Taking out kWeary, who stands in the second cell, takes the whole group off the field.
    drag(middleOf("deployItem_2"), middleOf("img_title"));
    EXPECT_EQ(team(kAttackMission), Ids {});

    tap("btn_team_2");
    tap("btn_close");
    EXPECT_EQ(team(kAttackMission), Ids { kLowborn });
    // The unsaved group was still in User after the closing; opening the panel again is what
    // clears it.
    openFor({ kAttackMission, kCaptureBattle, kCity, 2 });
    EXPECT_EQ(team(kAttackMission), Ids {});
}

TEST_F(FormationTest, WhoeverClosesThePanelOnlyTheSavedTeamStays)
{
    user.flushMission(kMainMission, { .heroIds = { kFresh }, .count = 1 });
    openFor({ kMainMission, kStageBattle })->setActionButtonMode(UiHeroDeployPanel::kFightMode);
    dragHero("Sela Wynn", 5);
    tap("btn_teamCon");
    // From this answer on, the team with both heroes is the saved one. The hero dragged in
    // afterwards is never sent and must be gone however the panel is closed.
    receive(S2CCommonResult { .requestId = 10 });
    dragHero("Brannoc Thorn", 7);
    UiManager::getInstance()->closeNormalPanels(); // a match begins
    EXPECT_EQ(team(kMainMission), (Ids { kFresh, kWeary }));
}

TEST_F(FormationTest, AfterFillYourTeamASavedFormationCloses)
{
    openFor({ kMainMission, kStageBattle })->setActionButtonMode(UiHeroDeployPanel::kFightMode);
    dragHero("Sela Wynn", 5);
    tap("btn_close");
    step(0.5);
    tap("btn_sure");
    EXPECT_TRUE(isWaiting()) << "a hero who is moved now would pass for saved";
    receive(S2CCommonResult { .requestId = 10 });
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel) || isWaiting());
}

TEST_F(FormationTest, TheTeamsThatComeAfterALostLineLeaveTheContestsChanged)
{
    ContendProcessor::sharedContendProcessor()->selectableHeroes = { { 0, 503 } };
    openFor({ kContestMission, kContendBattle });
    dragHero("Fergus Blaze", 4);
    // The arrival of the teams must not make the contest's team pass for unchanged: closing still
    // has to raise the question.
    post(kMissionsArrived);
    tap("btn_close");
    EXPECT_TRUE(showsText(gameText(115)));
}

TEST_F(FormationTest, TheNameBesideTheTitleIsThatOfThePlacedGroup)
{
    for (const int groupId : { 5, 6, 8 })
        addGroup(groupId, { addHero(403, 10, kCity) });
    // The third hero has no action force, which is enough to have the whole group refused.
    addGroup(7, { addHero(401, 10, kCity), addHero(402, 10, kCity), addHero(403, 0, kCity) });
    openFor({ kAttackMission, kCaptureBattle, kCity, 2 });
    const auto choose = [this](const char* name) {
        forget();
        tap("btn_team");
        tap(std::string("list_teamgroup,=") + name);
    };
    choose("G8");
    EXPECT_EQ(text("txt_current_team_name"), "G8");
    // After the refusal both the title and the flag in the list must stay with G8, which is still
    // the placed group, and not move to the one tapped last.
    choose("G7");
    EXPECT_EQ(lastTip(), gameText(483));
    EXPECT_EQ(text("txt_current_team_name"), "G8");
    tap("btn_team");
    EXPECT_TRUE(isShown("list_teamgroup,=G8,img_team_select_flag"));
    EXPECT_EQ(countShown("img_team_select_flag"), 1);
    tap("btn_team_0");
    EXPECT_EQ(text("txt_current_team_name"), "G1");
    tap("btn_team");
    EXPECT_TRUE(isShown("list_teamgroup,=G8") && !isShown("img_team_select_flag"));
    forget();
    tap("btn_team_0");
    EXPECT_EQ(lastTip(), "") << "it was measured by the refused one";
    tap("btn_quick_deploy");
    EXPECT_EQ(text("txt_current_team_name"), "");
}

TEST_F(FormationTest, TheContestPlacesTypesAndLeavesNothingBehind)
{
    ContendProcessor& contest = *ContendProcessor::sharedContendProcessor();
    contest.selectableHeroes = { { 0, 503 }, { 0, 501 } };
    contest.commonGrade = 5;
    contest.commonLevel = 60;
    user.flushMission(kContestMission, { .heroIds = { 801 }, .count = 1 }); // neither held nor offered
    auto* panel = openFor({ kContestMission, kContendBattle });
    EXPECT_EQ(team(kContestMission), Ids {});
    // The list has its own order: Rory is type 501 and comes first, though 503 was offered before
    // him.
    EXPECT_EQ(text(row("list_heros", 0, "txt_name")), "Rory Redd");
    dragHero("Fergus Blaze", 4);
    EXPECT_EQ(text("txt_cur_level"), "Lv. 60");
    // Contest heroes are types and not heroes the player holds, so this count stays at 0 with one
    // placed. The request likewise carries the type, 503, in its heroId field.
    EXPECT_EQ(panel->getDeployHeroesCount(), 0);
    tap("layout_bottom,btn_action");
    EXPECT_EQ(sent<RequestContendSaveDeploy>().heroes[0].heroId, 503);
    endWait();
    drag(middleOf("deployItem_4"), middleOf("img_title"));
    EXPECT_EQ(text("txt_team_fighting"), "Power 0");

    // The first entry has type 0 and is an empty place to be skipped. Closing the panels and
    // bringing them back must read this saved team, not the one last shown.
    contest.savedTeam = { .heroTypes = { 0, 501 }, .rows = { 0, 2 } };
    UiManager::getInstance()->clearStack(true);
    UiManager::getInstance()->revertStack();
    EXPECT_EQ(team(kContestMission), Ids { 501 });

    // An ordinary mission opened after the contest must get the usual title back and show none of
    // the contest's bottom bar.
    openFor({ kExpeditionMission });
    EXPECT_EQ(picture("img_title"), "common/TY_Icon_Title_Zhen.png");
    EXPECT_TRUE(isShown("fnt_title_deploy") && !isShown("fnt_title_combat") && !isShown("layout_bottom"));
}

TEST_F(FormationTest, MercenariesTakeTheirCellsByThemselvesAndAfterThatByHand)
{
    for (const auto& [key, type] : { std::pair(1, 102), { 2, 101 }, { 3, 104 } })
        war.mercenaries.append({ .key = key, .heroType = type, .grade = 1, .level = 1, .fighting = key * 100 });
    // The 0 is an empty choice and 9 is no known mercenary. Both are passed over without leaving a
    // gap, so keys 1 and 2 stand side by side in the top row.
    std::ranges::copy(Ids { 1, 0, 2, 9 }, war.selectedMercenaries);
    auto* panel = openFor({ kMercenaryMission, -1, kCity, 2 });
    panel->autoBorrowMission();
    EXPECT_EQ(user.getMissionHeroIdByPos(0, 0), 1);
    EXPECT_EQ(user.getMissionHeroIdByPos(0, 1), 2);
    // Taking out one mercenary clears both, and each then has to be dragged in again. Key 2 comes
    // first in the result because cell 5 lies before cell 7.
    drag(middleOf("deployItem_1"), middleOf("img_title"));
    EXPECT_EQ(team(kMercenaryMission), Ids {});
    dragHero("Alden Marsh", 5);
    dragHero("Sela Wynn", 7);
    EXPECT_EQ(team(kMercenaryMission), (Ids { 2, 1 })) << "they find their way back";
    tap("btn_teamCon");
    EXPECT_EQ(sent<RequestDispatch>(336).count, 2);

    std::string constants = "Type,Value\n";
    for (int row = 1; row <= 67; ++row)
        constants += formatted("%d,%d\n", row, row == 67 ? 10 : 0);
    table("initvalue.csv", constants); // a tenth of the soldiers, of whom the client never knows
    // With the constant in row 67 set, nobody is placed automatically any more, yet the drag by
    // hand still works.
    openFor({ kMercenaryMission, -1, kCity, 2 })->autoBorrowMission();
    EXPECT_EQ(team(kMercenaryMission), Ids {});
    dragHero("Alden Marsh", 5);
    EXPECT_EQ(team(kMercenaryMission), Ids { 2 });
}

TEST_F(FormationTest, AnEditedGroupIsACopyThatSparesTheOthers)
{
    for (int groupId = 5; groupId <= 6; ++groupId)
        addGroup(groupId, { addHero(403) });
    // The mode takes an index, so 4 means group 5.
    open<UiHeroDeployPanel>(kUiHeroDeployPanel)->enableEditHeroGroupMode(4);
    tap("btn_quick_deploy"); // takes the only hero who is in no group
    tap("btn_team");
    tap("list_teamgroup,=G6");
    EXPECT_EQ(text("fnt_title_school") + text("txt_current_team_name"), "Team 6G6");
    tap("btn_action");
    EXPECT_EQ(sent<RequestSaveTeam>(317).count, 1);
    // The quick choice changed a copy, so the saved fifth group still has its single hero after
    // the sixth was taken up and sent.
    EXPECT_EQ(heroes.heroGroupList.groups[4].count, 1);
}

TEST_F(FormationTest, AGroupsNameHasOnlyLettersAndDigits)
{
    open<UiHeroDeployPanel>(kUiHeroDeployPanel)->enableEditHeroGroupMode(2);
    tap("btn_rename_team_name");
    step(0.5);
    // Empty, with a space and with a sign: each is refused by the same tip, and forget() makes
    // sure it came from this name and not the one before.
    for (const char* name : { "", "a b", "Hi!" }) {
        forget();
        type("edit_name", name);
        tap("btn_confirm");
        EXPECT_EQ(lastTip(), gameText(138)) << name;
    }
    type("edit_name", "Ab123");
    tap("btn_confirm");
    EXPECT_EQ(sent<RequestHeroGroupName>().groupId, 3);
    // Of five characters the first four are sent. The group's id is 3 because the edit mode was
    // opened with index 2.
    EXPECT_STREQ(sent<RequestHeroGroupName>().name, "Ab12");
}

TEST_F(FormationTest, ACarryMovesInHundredsAndTakesTheRestWhole)
{
    auto* item = makeCell<UiHeroCarrayItem>();
    item->setStock(1050);
    // Amounts go down to a full hundred, so 199 gives 100, and never below 0. Beyond the last full
    // hundred the whole stock is taken: 1001 gives 1050, as does anything larger.
    for (const auto& [wanted, count] :
        { std::pair(-100, 0), { 199, 100 }, { 1000, 1000 }, { 1001, 1050 }, { 5000, 1050 } })
        EXPECT_EQ(item->limitCount(wanted), count);
    // The taps build on one another, so their order matters: from the whole stock down to 1000 and
    // 900, then up to 1000, where the last step adds just the 50 that remain.
    for (const auto& [button, count] :
        { std::pair("btn_minus", 1000), { "btn_minus", 900 }, { "btn_add", 1000 }, { "btn_add", 1050 } }) {
        tap(button);
        EXPECT_EQ(item->getResCount(), count);
    }
    EXPECT_FALSE(isEnabled("btn_add"));
    item->setStock(0);
    EXPECT_FALSE(isEnabled("slider") || isEnabled("btn_minus"));
}

} // namespace
