/*
 * Server records are fed in, and the state and tips of the building, college and hospital
 * processors are checked. The processors are shared objects that keep what a record told them, so
 * a test first sends records or fills tables and then asks them. Works run by the server clock: a
 * test moves it with step and calls updateFinishState itself, as that call is what notices an end.
 */
#include "Game/Protocol/BuildingProcessor.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct BuildingProcessorTest : ProtocolTest {
    BuildingProcessor& buildings = *BuildingProcessor::sharedBuildingProcessor();
    CollegeProcessor& college = *CollegeProcessor::sharedCollegeProcessor();

    int tips(std::string_view tip) const { return static_cast<int>(std::ranges::count(lines, tip)); }
};

TEST_F(BuildingProcessorTest, ReadsNoFurtherThanTheRecord)
{
    // An entry takes eight words. After the count of three come the whole entry 11 and three words
    // of entry 12, so one building is kept and the college still answers with type -1.
    receive(200, { 3, 11, kMainHouse, 0, 4, 0, 0, 0, 0, 12, kCollege, 0 }); // three announced, one and a half sent
    EXPECT_EQ(buildings.buildingCount, 1);
    EXPECT_EQ(buildings.getKingHouseEntry().level, 4);
    EXPECT_EQ(buildings.getCollegeEntry().type, -1);

    receive(201, { 13, 9 });
    EXPECT_EQ(buildings.buildingCount, 1);
}

TEST_F(BuildingProcessorTest, RemovesEveryEntryOfAnId)
{
    receiveList<BuildingEntry>(
        200, { { .buildingId = 5, .type = 20 }, { .buildingId = 6, .type = 21 }, { .buildingId = 5, .type = 22 } });
    int type = 0;
    whenPosted(kBuildingRemoved, [&type](const int& data) { type = data; });
    // Both entries with id 5 go in one pass, 3 - 2 = 1, and the post carries the type of the later
    // one. A second removal finds nothing and posts -1.
    receive(203, { 5 });
    EXPECT_EQ(type, 22);
    EXPECT_EQ(buildings.buildingCount, 1);
    receive(203, { 5 });
    EXPECT_EQ(type, -1);
}

TEST_F(BuildingProcessorTest, TellsOnceThatAWorkHasEnded)
{
    table("buildingtype.csv", "Type,Name\n1,House\n2,College\n");
    table("collegetree.csv", "SubjectID,SubjectName\n1,Farming\n");
    EntryList<GuildWorkEntry, 50>& works = GuildProcessor::sharedGuildProcessor()->works;
    works.append({ .workId = 1, .kind = 0, .buildingType = 2 });
    works.append(
        { .workId = 2, .kind = 1, .subjectId = 1, .start = User::sharedUser()->getServerTime(), .duration = 60 });
    const auto refresh = [this] {
        buildings.updateFinishState();
        college.updateFinishState();
    };
    refresh();
    EXPECT_TRUE(college.isColleageStudying());
    EXPECT_EQ(college.getLeftReseachPercent(), 0);
    step(30);
    EXPECT_EQ(college.getLeftReseachPercent(), 50);
    EXPECT_EQ(buildings.getUpgradingEntry().buildingType, 2);
    works.clear();
    lines.clear();
    // Two works have ended and two lines are expected, though both processors are asked twice.
    refresh();
    refresh();
    EXPECT_EQ(lines.size(), 2U);
    EXPECT_EQ(college.getLeftReseachPercent(), 100);
}

TEST_F(BuildingProcessorTest, SpeedsUpOnlyARunningResearch)
{
    college.requestResearchSubjectCancel();
    EXPECT_TRUE(allSent().empty());
    GuildProcessor::sharedGuildProcessor()->works.append({ .workId = 2, .kind = 1, .subjectId = 6 });
    // The subject 6 is not an argument: it is taken from the running work and goes right behind
    // the request id 243.
    college.requestResearchSubjectAccel(2, 31, 5);
    const auto expected = std::to_array<int32_t>({ 243, 6, 2, 31, 5 });
    EXPECT_EQ(allSent().back(), std::string(reinterpret_cast<const char*>(expected.data()), sizeof(expected)));
}

TEST_F(BuildingProcessorTest, AsksForTheTechnologiesBefore)
{
    table("buildingtype.csv", "Type,Name\n1,House\n2,College\n");
    table("collegetree.csv", "SubjectID,SubjectName\n1,Farming\n2,Mining\n");
    // Level 1 of subject 2 needs the college at 3 and subject 1 at 5. The college fits, but
    // subject 1 stands at 4 until record 209 raises it.
    table("collegelevel.csv", "SubjectID,Level,CollegeLevel,PreviousID1,PreviousLevel1\n2,1,3,1,5\n");
    receiveList<CollegeSubject>(208, { { 1, 4 }, { 2, 0 } });
    receiveList<BuildingEntry>(200, { { .buildingId = 1, .type = kCollege, .level = 3 } });
    EXPECT_FALSE(college.isSubjectUpgradable(2));
    receive(209, { 1, 5 });
    EXPECT_TRUE(college.isSubjectUpgradable(2));
    EXPECT_TRUE(college.isSubjectUpgradable(1)); // no row for the next level
}

TEST_F(BuildingProcessorTest, RemindsOfAFinishedHealing)
{
    HospitalProcessor& hospital = *HospitalProcessor::sharedHospitalProcessor();
    EXPECT_EQ(hospital.updateFinishState(), 0);
    const int now = User::sharedUser()->getServerTime();
    receiveList<BuildingEntry>(
        200, { { .buildingId = 1, .type = kHospital, .workStart = now, .workCount = 9, .workDuration = 10 } });
    lines.clear();
    EXPECT_EQ(hospital.updateFinishState(), 10);
    EXPECT_TRUE(lines.empty());
    // Eleven seconds carry the clock past the ten of the healing, and the next update gives one
    // reminder.
    step(11);
    hospital.updateFinishState();
    EXPECT_EQ(lines.size(), 1U);
}

} // namespace
