/*
 * Feeds records to the guild and nation processors and checks what they keep, announce, answer and
 * send. A test hands over a list or a single entry under its record number, then reads the
 * processor's lists directly or counts announcements with posted(). Those counts add up within a
 * test, so forget() marks the point from which they start. Tests that need table rows write small
 * CSV tables before the records arrive.
 */
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/GuildMessages.h"

#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct GuildProcessorTest : ProtocolTest {
    GuildProcessor& guild = *GuildProcessor::sharedGuildProcessor();
};

TEST_F(GuildProcessorTest, SortsGuildsAndLetters)
{
    // Level decides first, so guild 2 leads with level 3. Guilds 1 and 3 tie on level and on
    // fighting, and 6 members beat 5.
    receiveList<GuildBase>(329,
        { { .guildId = 1, .level = 2, .memberCount = 5, .fighting = 9 }, { .guildId = 2, .level = 3 },
            { .guildId = 3, .level = 2, .memberCount = 6, .fighting = 9 } });
    EXPECT_EQ(guild.guilds.getIndex(3), 1);
    EXPECT_EQ(guild.guilds.getIndex(1), 2);
    // Letters go by ascending time: 3 comes before 9 although it arrived later.
    receiveList<GuildLetterEntry>(253, { { .letterId = 1, .time = 9 }, { .letterId = 2, .time = 3 } });
    EXPECT_EQ(guild.letters.getByIndex(0)->letterId, 2);
    receiveList<GuildLetterEntry>(255, { { .letterId = 7 } });
    EXPECT_EQ(guild.letters.getCount(), 1) << "the nation's letters take their place";
    // The last entry is positional; its fourth value marks it as recommended, which is why the
    // count is 2. It arrives last and still leads the list.
    receiveList<GuildTechEntry>(249, { { .techId = 1 }, { .techId = 5, .isRecommended = 1 }, { 4, 0, 0, 1 } });
    EXPECT_EQ(guild.techs.getByIndex(0)->techId, 4);
    EXPECT_EQ(guild.getGuildTechRecommendCount(), 2);
}

TEST_F(GuildProcessorTest, KeepsWorksInStep)
{
    // The list has room for 50 works; the ten beyond that are dropped.
    receiveList(242, std::vector<GuildWorkEntry>(60, GuildWorkEntry { .workId = 4 }));
    EXPECT_EQ(guild.works.getCount(), 50);
    // Work 4 is there twice on purpose: a change has to reach both entries, not just the first
    // match.
    receiveList<GuildWorkEntry>(242, { { .workId = 4 }, { .workId = 5 }, { .workId = 4 } });
    forget();
    receive(S2CGuildWork { .id = 244, .work = { .workId = 4, .duration = 8 } });
    // One record, two announcements: one for each entry with id 4. Index 2 below is the second of
    // them.
    EXPECT_EQ(posted(kWorkChanged), 2);
    EXPECT_EQ(guild.works.getByIndex(2)->duration, 8);
    receive(246, { 5 });
    // The repeated removal finds no work 5 any more. It takes nothing away, yet is announced like
    // the first.
    receive(246, { 5 });
    EXPECT_EQ(guild.works.getCount(), 2);
    EXPECT_EQ(posted(kWorksChanged), 2);
}

TEST_F(GuildProcessorTest, SendsTextsThatEnd)
{
    guild.requestConfig(7, 30, 1, "hello");
    const auto config = sent<RequestGuildConfig>();
    EXPECT_EQ(config.needsApproval, 1);
    EXPECT_EQ(config.minLevel, 30);
    // 128 characters would fill the field to its last byte. The text is cut to 127 so that a zero
    // still ends it.
    guild.requestGuildLetterSubmit(std::string(128, 'x').c_str());
    EXPECT_EQ(sent<RequestLetter>().text[127], 0);
    PlayerProcessor::sharedPlayerProcessor()->attributes.guildId = 12;
    // A guild id of 0 is replaced by the player's own guild, here 12.
    guild.requestMemberList(0);
    // Two little-endian numbers: 0x185 is record 389, followed by 12. The length is given because
    // the string would otherwise end at its first zero byte.
    EXPECT_EQ(allSent().back(), std::string("\x85\x01\0\0\x0c\0\0\0", 8));
    guild.requestGuildSupplySupply(1, 2, 3, std::vector<GuildSupplyItem>(6, { 4, 5, 6 }));
    // The record keeps the numbers of the items in separate arrays, so thirds[3] is the third
    // number of the fourth item.
    EXPECT_EQ(sent<RequestGuildSupply>().thirds[3], 6);
}

TEST_F(GuildProcessorTest, CountsAwardsOfTasks)
{
    table(
        "guildtask.csv", "Type,Number1,Number2,Number3,AwardID1,AwardID2,AwardID3\n1,10,20,30,1,2,3\n2,5,6,7,4,5,6\n");
    receiveList<GuildTaskEntry>(256, { { 9, 100 }, { 0, 3 }, { 1, 99 } });
    EXPECT_EQ(guild.getGuildTaskCount(), 3);
    EXPECT_EQ(guild.tasks.getByIndex(0)->taskType, 1);
    EXPECT_EQ(guild.tasks.getByIndex(2)->taskType, 9) << "a task without row comes last";
}

TEST_F(GuildProcessorTest, HasRulesForMastersAndTickets)
{
    // 259,200 seconds are three days. Exactly three days of absence are not enough; one second
    // more is.
    EXPECT_FALSE(guild.canImpeachMaster(TimeUtils::currentTime() - 259'200));
    EXPECT_TRUE(guild.canImpeachMaster(TimeUtils::currentTime() - 259'201));
    // Kind 0 costs one ticket per 100,000, rounded up: 100,000 gives 1 and 100,001 gives 2. Kind 3
    // yields no ticket.
    EXPECT_EQ(guild.calculateSupplyTicket(0, 100'000), 1);
    EXPECT_EQ(guild.calculateSupplyTicket(0, 100'001), 2);
    EXPECT_EQ(guild.calculateSupplyTicket(2, 1), 1);
    EXPECT_EQ(guild.calculateSupplyTicket(3, 5), 0);
}

struct NationProcessorTest : ProtocolTest {
    NationProcessor& nation = *NationProcessor::sharedNationProcessor();
};

TEST_F(NationProcessorTest, TakesThePeerageFromTheGuild)
{
    // Record 266 must end up with the nation, sorted by descending fighting, and leave the guild's
    // list of officials empty.
    receiveList<PeeragePlayerEntry>(266, { { .playerId = 1, .fighting = 5 }, { .playerId = 2, .fighting = 9 } });
    EXPECT_EQ(nation.peeragePlayers.getByIndex(0)->playerId, 2);
    EXPECT_EQ(GuildProcessor::sharedGuildProcessor()->officialPlayers.getCount(), 0);
}

TEST_F(NationProcessorTest, SortsMembersAndNamesPosts)
{
    table("officialtype.csv", "Type,Name,Scope\n1,Mayor,2\n2,Chancellor,1\n");
    table("city.csv", "CityID,Name\n4,Xu\n");
    // Those online come first, then those with a post, type 2 before type 5, then the later login.
    // Player 1 holds a post but is offline and therefore comes last.
    const std::vector<NationMemberEntry> members { { .playerId = 1, .officialType = 1 },
        { .playerId = 2, .isOnline = 1, .lastLogin = 5 }, { .playerId = 3, .isOnline = 1, .lastLogin = 9 },
        { .playerId = 4, .officialType = 5, .isOnline = 1 }, { .playerId = 5, .officialType = 2, .isOnline = 1 } };
    // The head has three numbers here: the record number, a 0 and the count. The count must match
    // the five members appended behind it.
    const int32_t head[] = { 311, 0, 5 };
    std::string record(reinterpret_cast<const char*>(head), sizeof(head));
    record.append(reinterpret_cast<const char*>(members.data()), members.size() * sizeof(members[0]));
    receiveBytes(record);
    std::vector<int> order;
    for (const NationMemberEntry& member : nation.members)
        order.push_back(member.playerId);
    EXPECT_EQ(order, (std::vector { 5, 4, 3, 2, 1 }));

    // Scope 2 puts the city's name in front, scope 1 leaves it out. An unknown city gives the same
    // text as an unknown post type.
    EXPECT_EQ(nation.getOfficialName(1, 4), "Xu-Mayor");
    EXPECT_EQ(nation.getOfficialName(2, 4), "Chancellor");
    EXPECT_EQ(nation.getOfficialName(1, 9), nation.getOfficialName(99));
    receiveList<OfficialEntry>(261, { { .postId = 7 }, { .postId = 7 } });
    // Both entries share post 7, and both take over camp 2 and type 4; the search by camp below
    // finds the two of them.
    receive(S2COfficial { .official = { .postId = 7, .camp = 2, .officialType = 4 } });
    EXPECT_EQ(posted(kOfficialsChanged), 2);
    std::vector<OfficialEntry*> central;
    nation.getCentralOfficialEntryByCamp(2, central);
    EXPECT_EQ(central.size(), 2U);
}

TEST_F(NationProcessorTest, ChecksTheTasksOfAPeerage)
{
    table("peeragetask.csv",
        "TaskID,Peerage,TaskType,Target,Param1,Param2\n1,1,1,3,1,0\n2,1,25,4,0,0\n3,1,26,0,50,0\n4,1,6,0,8,0\n");
    // Tasks 5 to 7 have no row in the table; their state alone decides the answer.
    const std::vector<PeerageTaskEntry> tasks { { .taskId = 1 }, { .taskId = 2 }, { .taskId = 3 },
        { .taskId = 4, .progress = 8 }, { .taskId = 5, .state = 1 }, { .taskId = 6, .state = 1 },
        { .taskId = 7, .state = 1 } };
    receiveList(268, tasks);
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    // The answers are 4 for unfinished, 5 for finished and 6 for a task whose state is already 1.
    // An unknown task counts as unfinished.
    EXPECT_EQ(nation.isPeerageTaskFinished(1), 4) << "no such building";
    EXPECT_EQ(nation.isPeerageTaskFinished(2), 4);
    player.attributes.officialType = 4;
    // Type 25 compares the player's post with the target, type 26 the prestige with Param1. Both
    // are worked out when asked, so no new record is needed.
    EXPECT_EQ(nation.isPeerageTaskFinished(2), 5);
    EXPECT_EQ(nation.isPeerageTaskFinished(3), 4);
    player.attributes.prestige = 50;
    EXPECT_EQ(nation.isPeerageTaskFinished(3), 5);
    // Type 6 goes by the progress in the record: 8 reaches Param1, which is 8.
    EXPECT_EQ(nation.isPeerageTaskFinished(4), 5);
    EXPECT_EQ(nation.isPeerageTaskFinished(5), 6);
    EXPECT_EQ(nation.isPeerageTaskFinished(99), 4);
    // Three of seven tasks are 42.86 percent, and the result is not cut off to 42. Tasks 2 to 4
    // answer 5 and tasks 5 to 7 answer 6; only one of these groups can be counted, as both
    // together would give about 86.
    EXPECT_EQ(nation.getPeerageTaskProgress(), 43);
}

} // namespace
