/*
 * Checks the general helpers of the game, mostly with lists of inputs and expected results: texts
 * and numbers, input checks, resources, heroes and tables of the world. Pure functions run without
 * a fixture. The others get their data first: table() writes a small CSV file, receiveList()
 * delivers heroes as the server would, and the role of the shared PlayerProcessor is set directly.
 * The rows are few, so that an expected number can be worked out by hand.
 */
#include "Game/Runtime/HelperUtils.h"

#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TextKeys.h"
#include "tests/support/GameTest.h"

#include <algorithm>
#include <set>

namespace {

// --- Texts and numbers ---

TEST(TextKeys, HaveTheirPlaces)
{
    // Texts are addressed by their position. Samples from various places in the array reveal a key
    // inserted or lost before them, because all later ones would shift.
    const std::pair<int, const char*> texts[]
        = { { 0, "res_hanzi_common_coin" }, { 42, "res_hanzi_common_text_ok" }, { 44, "res_hanzi_common_text_cancel" },
              { 163, "res_hanzi_common_pkg_open_failed" }, { 1592, "res_hanzi_versus_hero_cannot_equip" } };
    for (const auto& [id, key] : texts)
        EXPECT_STREQ(res_hanzi_key[id], key);
    const std::pair<int, const char*> formats[]
        = { { 0, "res_hanzi_format_string" }, { 85, "res_hanzi_wan" }, { 216, "res_hanzi_convoy_message_format" },
              { 616, "res_hanzi_relation_format_double" }, { 621, "res_hanzi_countrywar_revive_info" } };
    for (const auto& [id, key] : formats)
        EXPECT_STREQ(res_hanzi_format_key[id], key);
    // A set keeps equal keys once, so the sizes agree just when no key occurs twice, within one
    // array or across both.
    std::set<std::string_view> all(std::begin(res_hanzi_key), std::end(res_hanzi_key));
    all.insert(std::begin(res_hanzi_format_key), std::end(res_hanzi_format_key));
    EXPECT_EQ(all.size(), std::size(res_hanzi_key) + std::size(res_hanzi_format_key)) << "each key stands once";
}

TEST(NumberTexts, FollowTheSignAndTheDecimals)
{
    EXPECT_EQ(HelperUtils::strFromInt(7, 0), "7");
    // The second argument chooses the sign: 0 none, 1 plus, 2 minus. With a sign, a whole number
    // also gets a space behind it.
    EXPECT_EQ(HelperUtils::strFromInt(7, 1), "+7 ");
    EXPECT_EQ(HelperUtils::strFromInt(7, 2), "-7 ");
    // A whole float drops its decimals and takes the space but no sign, while 2.5 takes the sign
    // but no space. The percent form puts a sign before both.
    EXPECT_EQ(HelperUtils::strFromFloat(2.0F, 1), "2 ");
    EXPECT_EQ(HelperUtils::strFromFloat(2.5F, 1), "+2.5");
    EXPECT_EQ(HelperUtils::strFromFloat(2.25F, 0), "2.25");
    // Large values are written out in full and not with an exponent.
    EXPECT_EQ(HelperUtils::strFromFloat(51'800'000.0F, 1), "51800000 ");
    EXPECT_EQ(HelperUtils::strPercentFromFloat(2.0F, 1), "+2%");
    EXPECT_EQ(HelperUtils::strPercentFromFloat(12.5F, 2), "-12.5%");
}

TEST(NumberTexts, ShortenLargeAmounts)
{
    struct Case {
        int value;
        bool withDecimal, upperCase;
        const char* text;
    };
    // Decimals are cut and not rounded: 999,999 gives 999.9k and not 1000k, 1,250,000 gives 1.2M.
    // At 1,005 the digits stay and get a comma, at 10,050 they are shortened. The smallest int has
    // no positive counterpart in an int, so its sign cannot simply be taken off first.
    static constexpr Case kCases[] = { { 999, true, true, "999" }, { 1'000, true, true, "1,000" },
        { 1'005, false, true, "1,005" }, { 10'050, true, true, "10.0K" }, { 999'999, true, false, "999.9k" },
        { 1'250'000, false, false, "1m" }, { 1'250'000, true, true, "1.2M" }, { -2'500, false, false, "-2,500" },
        { std::numeric_limits<int>::min(), false, true, "-2147M" } };
    for (const auto& [value, withDecimal, upperCase, text] : kCases)
        EXPECT_EQ(HelperUtils::getKStrValue(value, withDecimal, upperCase), text);
}

TEST(ArrFromString, WritesOnlyAWholeList)
{
    struct Case {
        const char* text;
        int count;
        std::array<int, 4> values;
    };
    // The nines show which places were written. A list is taken whole or not at all: three values
    // do not fit a count of 2, and a missing first or middle value refuses the list, but a missing
    // last one becomes 0. Text outside the brackets is ignored, and a single value is not
    // accepted.
    static constexpr Case kCases[] = { { "[1,2]", 4, { 1, 2, 9, 9 } }, { "[1,2,3]", 2, { 9, 9, 9, 9 } },
        { "[5]", 4, { 9, 9, 9, 9 } }, { "x[1, 2]y", 2, { 1, 2, 9, 9 } }, { "[1,2,]", 4, { 1, 2, 0, 9 } },
        { "[,2]", 4, { 9, 9, 9, 9 } }, { "[1,,2]", 4, { 9, 9, 9, 9 } }, { "]1,2[", 4, { 9, 9, 9, 9 } },
        { "[1,[2]", 4, { 9, 9, 9, 9 } }, { "[]", 4, { 9, 9, 9, 9 } }, { "1,2", 4, { 9, 9, 9, 9 } } };
    for (const auto& [text, count, expected] : kCases) {
        std::array<int, 4> values { 9, 9, 9, 9 };
        HelperUtils::arrFromString(text, values.data(), count);
        EXPECT_EQ(values, expected) << text;
    }
}

struct HelperUtilsTest : GameTest {
    /// Format texts by their id.
    void formats(std::initializer_list<std::pair<int, std::string>> texts)
    {
        // Keys are looked up by id, and the texts are quoted, so a comma in one does not start a
        // new column.
        std::string rows = "Key,String\n";
        for (const auto& [id, text] : texts)
            rows += std::string(res_hanzi_format_key[id]) + ",\"" + text + "\"\n";
        table("formatStrings.csv", rows);
    }
};

TEST_F(HelperUtilsTest, FindsTextsById)
{
    table("strings.csv", "Key,String\nres_hanzi_common_text_ok,Fine\n");
    EXPECT_EQ(HelperUtils::getStringFromConfigById(42), "Fine");
    // Id 41 has a key but no row in this table. -1 would reach before the array, and 1593 is one
    // more than the highest id checked above.
    for (const int id : { 41, -1, 1593 })
        EXPECT_EQ(HelperUtils::getStringFromConfigById(id), "");
}

TEST_F(HelperUtilsTest, FillsFormats)
{
    formats({ { 85, "%d0k" }, { 0, std::string(1'000, 'x') + "%s" }, { 106, "%d min" }, { 107, "now" },
        { 103, "%d months" } });
    // The limit itself still stays a plain number. One more switches to tens of thousands: 100,001
    // / 10,000 is 10, and the format adds "0k".
    EXPECT_EQ(HelperUtils::formatNumString(100'000), "100000");
    EXPECT_EQ(HelperUtils::formatNumString(100'001), "100k");
    // 1,000 and 100 characters would make 1,100; the result is cut at 1,023.
    EXPECT_EQ(HelperUtils::createFormatString(0, std::string(100, 'y').c_str()).size(), 1023U);
    // The table has no row for format 1, so there is nothing to fill.
    EXPECT_EQ(HelperUtils::createFormatString(1, 5), "");
    // The first time is now, the second is earlier: 60 seconds make a minute. A time that lies
    // ahead counts as now, and 90 days as three months of 30 days.
    EXPECT_EQ(HelperUtils::daysEplased(100, 40, false), "1 min");
    EXPECT_EQ(HelperUtils::daysEplased(100, 105, false), "now");
    EXPECT_EQ(HelperUtils::daysEplased(86'400 * 90, 0, false), "3 months");
}

TEST_F(HelperUtilsTest, ReadsConvoyMessagesWithinTheirBounds)
{
    // The same format that writes a message also reads it, and %63s limits the name to 63
    // characters, whatever the length of the input.
    formats({ { 216, "#%d;%d;%63s" }, { 217, "%s leads convoy %d" } });
    EXPECT_EQ(HelperUtils::getConvoyMessageContent("#12;34;Lin"), "Lin leads convoy 12");
    const ConvoyMessage message = HelperUtils::readConvoyMessage(("#12;34;" + std::string(500, 'x')).c_str());
    EXPECT_EQ(message.convoyId, 34);
    EXPECT_EQ(message.name, std::string(63, 'x'));
    // Reading stops at the comma, where a semicolon is due, and keeps the number found before it.
    // Without the leading sign the fields stay at 0.
    EXPECT_EQ(HelperUtils::readConvoyMessage("#12,34").playerId, 12);
    EXPECT_EQ(HelperUtils::readConvoyMessage("hello").playerId, 0);
    EXPECT_EQ(HelperUtils::getConvoyMessageContent(""), "");
}

// --- Input checks ---

TEST(InputChecks, AcceptWhatTheServerAccepts)
{
    // The samples mark the limits: 6 to 16 characters, a letter at the start, and no spaces or
    // letters beyond ASCII. Null is refused like an empty text.
    for (const char* valid : { "abcdef", "abcdefghijklmnop", "a_b.c@de" })
        EXPECT_TRUE(HelperUtils::isAccountValid(valid)) << valid;
    for (const char* invalid : { "abcde", "abcdefghijklmnopq", "1abcdef", "abc def", "", "abcdé" })
        EXPECT_FALSE(HelperUtils::isAccountValid(invalid)) << invalid;
    EXPECT_FALSE(HelperUtils::isAccountValid(nullptr));

    // Eight or nine digits are accepted; one fewer, one more or a letter is not.
    for (const char* valid : { "12345678", "123456789" })
        EXPECT_TRUE(HelperUtils::isPlayerIdValid(valid));
    for (const char* invalid : { "1234567", "1234567890", "1234567a" })
        EXPECT_FALSE(HelperUtils::isPlayerIdValid(invalid));

    EXPECT_TRUE(HelperUtils::isValidPhoneNumber("01234567890"));
    // This has eleven characters like the valid number, but one of them is no digit.
    EXPECT_FALSE(HelperUtils::isValidPhoneNumber("+8613812345"));
    // Eighteen characters, with x or X allowed in the last place. The same 17 digits pass with X
    // and with 1, so the check digit is not calculated.
    for (const char* valid : { "11010519491231002X", "11010519491231002x", "110105194912310021" })
        EXPECT_TRUE(HelperUtils::IsValidCardID(valid));
    for (const char* invalid : { "1101051949123100X1", "11010519491231002", "1101051949123100211" })
        EXPECT_FALSE(HelperUtils::IsValidCardID(invalid));
}

TEST(InputChecks, WeighAsianCharactersDouble)
{
    // The result is true when the text exceeds the limit, contrary to what the name suggests. Five
    // characters of weight 2 make 10 and fit, six make 12 and do not. A broken byte weighs
    // nothing.
    EXPECT_FALSE(HelperUtils::isTextInlimit("一二三四五", 10));
    EXPECT_TRUE(HelperUtils::isTextInlimit("一二三四五六", 10));
    EXPECT_FALSE(HelperUtils::isTextInlimit("abcdefghij", 10));
    EXPECT_TRUE(HelperUtils::isTextInlimit("abcdefghijk", 10));
    EXPECT_FALSE(HelperUtils::isTextInlimit("\xFF", 0));
    for (const char* plain : { "", "山水ab12", "\xFF" })
        EXPECT_TRUE(HelperUtils::isTextInCJK(plain)) << plain;
    // Letters and digits may stand among Asian characters, but a space, an underscore, an accented
    // letter or a face may not.
    for (const char* other : { "山 水", "a_b", "é", "😀" })
        EXPECT_FALSE(HelperUtils::isTextInCJK(other)) << other;
    for (const char* emoji : { "❤", "a😀", "©" })
        EXPECT_TRUE(HelperUtils::isHaveEmojFace(emoji)) << emoji;
    for (const char* plain : { "山水", "plain text!", "" })
        EXPECT_FALSE(HelperUtils::isHaveEmojFace(plain)) << plain;
}

// --- Economy ---

TEST_F(HelperUtilsTest, ComparesWhatThePlayerHas)
{
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    player->attributes.coin = 100;
    player->attributes.forage = 7;
    // Having exactly the amount is enough: 100 coins cover 100, but not 101.
    EXPECT_TRUE(HelperUtils::checkPlayerRes(1, 2, 100, true));
    EXPECT_FALSE(HelperUtils::checkPlayerRes(1, 2, 101, true));
    EXPECT_TRUE(HelperUtils::checkPlayerRes(2, 0, 7, false));
    EXPECT_TRUE(HelperUtils::checkPlayerRes(1, 0, 7, false));
    // A resource without a counter is refused even when 0 is asked for.
    EXPECT_FALSE(HelperUtils::checkPlayerRes(1, 12, 0, true)); // nobody counts these
}

TEST(MergeReward, AddsEqualAwards)
{
    AwardExtEntry into { 7, 5, 2 };
    // The first two fields must agree, then the counts add up: 2 + 3 = 5. A refused merge leaves
    // the target unchanged.
    EXPECT_TRUE(HelperUtils::mergeReward(into, { 7, 5, 3 }));
    EXPECT_FALSE(HelperUtils::mergeReward(into, { 7, 6, 3 }));
    EXPECT_EQ(into.count, 5);
    // An entry that starts with 23 is not merged, not even with its equal.
    AwardExtEntry beyond { 23, 5, 2 };
    EXPECT_FALSE(HelperUtils::mergeReward(beyond, beyond));
}

TEST_F(HelperUtilsTest, NamesPictures)
{
    table("peerageportrait.csv", "Type,Icon\n5,Lin\n6,Zhou\n");
    EXPECT_EQ(HelperUtils::getPlayerPortraitR(5), "image/player/Lin_Icon_R.png");
    // The same function gives another ending for id 6 than for id 5. An id without a row gives an
    // empty name.
    EXPECT_EQ(HelperUtils::getPlayerPortraitR(6), "image/player/Zhou_Icon_H.png");
    EXPECT_EQ(HelperUtils::getPlayerPortraitF(7), "");
    // A value goes up to the next ten, and a full ten goes up as well: 49 gives 50, but 50 gives
    // 60. The ends 0 and 100 stay.
    const std::pair<int, const char*> steps[] = { { 0, "0" }, { 49, "50" }, { 50, "60" }, { 100, "100" } };
    for (const auto& [value, step] : steps)
        EXPECT_EQ(
            HelperUtils::getNationDevelopImgName(value), std::string("nation/Nation_img_develop_") + step + ".png");
}

// --- Heroes ---

struct HeroHelpersTest : HelperUtilsTest {
    HeroHelpersTest() { HeroProcessor::sharedHeroProcessor()->init(); }
};

TEST_F(HeroHelpersTest, CountTheStepsOfARank)
{
    table("herograde.csv", "Grade,Rank\n1,1\n2,1\n3,1\n4,2\n5,2\n");
    // The rank counts from 0, one less than in the table, and the index is the place within the
    // rank. Grade 5 is the second of rank 2, hence 1 and 1. Grade 0 is below the table and gives
    // rank -1.
    const std::array<int, 3> cases[] = { { 0, -1, 0 }, { 1, 0, 0 }, { 3, 0, 2 }, { 4, 1, 0 }, { 5, 1, 1 } };
    for (const auto& [grade, rank, index] : cases) {
        int foundRank = 9, foundIndex = 9;
        HelperUtils::calcRankByGrade(grade, foundRank, foundIndex);
        EXPECT_EQ(foundRank, rank);
        EXPECT_EQ(foundIndex, index);
    }
    int rank = 0, index = 0, lastRank = 0, lastIndex = 0;
    HelperUtils::calcRankByGrade(INT_MAX, rank, index); // used to count for ever
    // Any grade beyond the table must give the same result, so the search has to end with the rows
    // and not with the grade.
    HelperUtils::calcRankByGrade(100, lastRank, lastIndex);
    EXPECT_EQ(std::pair(rank, index), std::pair(lastRank, lastIndex));
}

TEST_F(HeroHelpersTest, MeasureALevelUp)
{
    table("herolevel.csv", "Level,ConsumeExp,ConsumeTotal\n1,100,0\n2,200,100\n3,400,300\n");
    table("hero.csv", "Type,ConsumeRate\n11,2\n12,1.3\n");
    receiveList<HeroEntry>(36,
        { { .heroId = 1, .heroType = 11, .level = 3, .experience = 40 }, { .heroId = 2, .heroType = 11, .level = 100 },
            { .heroId = 3, .heroType = 12, .level = 3, .experience = 52 } });
    float before = -1, after = -1;
    int levels = -1;
    HelperUtils::calculateHeroLevelUpPercent(9, 10, before, after, levels);
    // An unknown hero leaves the results untouched.
    EXPECT_EQ(levels, -1);
    // The hero's record already includes the gain, so the helper calculates backwards. With rate
    // 2, level 3 starts at 600, and 40 more make 640. Less 290 that is 350, which is 150 into
    // level 2. Afterwards it is 40 of 800, or 5 percent.
    HelperUtils::calculateHeroLevelUpPercent(1, 290, before, after, levels); // 150 of 400 before
    EXPECT_EQ(std::tuple(before, after, levels), std::tuple(37.5F, 5.F, 1));
    // Here two levels are crossed: 300 * 1.3 + 52 = 442, less 377 leaves 65. Afterwards it is 52
    // of 520, or 10 percent.
    HelperUtils::calculateHeroLevelUpPercent(3, 377, before, after, levels); // 65 of 130 at the first level
    EXPECT_EQ(std::tuple(before, after, levels), std::tuple(50.F, 10.F, 2));
    HelperUtils::calculateHeroLevelUpPercent(1, 40, before, after, levels); // he had just reached his level
    EXPECT_EQ(std::tuple(before, after, levels), std::tuple(0.F, 5.F, 0));
    // Level 100 has no row in the table, so the bar is shown full and no level is gained.
    HelperUtils::calculateHeroLevelUpPercent(2, 10, before, after, levels);
    EXPECT_EQ(std::tuple(before, after, levels), std::tuple(100.F, 100.F, 0));
}

TEST_F(HeroHelpersTest, AddRelationsToTheTeam)
{
    table("hero.csv", "Type\n11\n12\n");
    table(
        "relation.csv", "RID,HeroType,MemberType1,MemberType2,Attribute,Addition\n1,11,12,0,1,0.1\n2,11,99,0,2,0.5\n");
    receiveList<HeroEntry>(36,
        { { .heroId = 1, .heroType = 11, .level = 1, .base = { 200, 10, 10 } },
            { .heroId = 2, .heroType = 12, .level = 1, .base = { 50, 0, 0 } } });
    const auto fighting = [](std::vector<int> ids) { return HelperUtils::calulateHeroDeployFighting(std::move(ids)); };
    EXPECT_EQ(fighting({}), 0);
    // Relation 1 holds because hero types 11 and 12 are both present, and it adds 0.1 of 200.
    // Relation 2 needs type 99 and adds nothing. The ids 7 and -1 belong to no hero and are passed
    // over.
    EXPECT_EQ(fighting({ 1, 2, 7, -1 }), fighting({ 1 }) + fighting({ 2 }) + 20); // a tenth of the first one's force
}

TEST_F(HeroHelpersTest, CompleteATagWithOwnHeroes)
{
    table("hero.csv", "Type,Origin\n1\n2\n11,1\n12,2\n");
    table("herofollower.csv", "TagID,Member1,Member2\n1,1,2\n2,0,0\n");
    // A tag without members lacks nobody and is complete, while a tag without a row is not.
    EXPECT_TRUE(HelperUtils::isHeroTagActivied(2));
    EXPECT_FALSE(HelperUtils::isHeroTagActivied(3));
    // The members 1 and 2 are met through the Origin of the types 11 and 12, not through the types
    // themselves.
    receiveList<HeroEntry>(36, { { .heroId = 1, .heroType = 11 }, { .heroId = 2, .heroType = 12, .supportId = 5 } });
    EXPECT_FALSE(HelperUtils::isHeroTagActivied(1)); // the second one is lent
    receiveList<HeroEntry>(36, { { .heroId = 1, .heroType = 11 }, { .heroId = 2, .heroType = 12 } });
    EXPECT_TRUE(HelperUtils::isHeroTagActivied(1));
}

TEST(LimitHeroCountryBlood, KeepsALivingHeroVisible)
{
    // Fractions are cut towards zero, so 0.2 would be shown as 0 although the hero lives; it
    // becomes 5 instead. An exact 0 stays 0.
    const std::pair<float, int> cases[] = { { 0.2F, 5 }, { 0, 0 }, { -3.5F, -3 }, { 7.9F, 7 } };
    for (const auto& [value, shown] : cases)
        EXPECT_EQ(HelperUtils::limitHeroCountryBlood(value), shown);
}

// --- The world ---

TEST_F(HelperUtilsTest, WeighsTheExchangeOfProps)
{
    table("propchange.csv", "Type,Genre,Vip1,Vip2\n21,1,3,4\n22,1,4,6\n23,2,3,9\n");
    EXPECT_EQ(HelperUtils::getVipChangePropWeight(1, 4, 3), 1001);
    EXPECT_EQ(HelperUtils::getVipChangePropWeight(1, 6, 6), 1001); // the highest one itself
    EXPECT_EQ(HelperUtils::getVipChangePropWeight(1, 5, 3), 102);
    EXPECT_EQ(HelperUtils::getVipChangePropWeight(1, 3, 5), 998);
    // Row 22 leads from 4 to 6 within genre 1. No row leads from 4 to 7, and 0 stands for none.
    EXPECT_EQ(HelperUtils::calculateConsumeVipChangeProp(1, 4, 6), 22);
    EXPECT_EQ(HelperUtils::calculateConsumeVipChangeProp(1, 4, 7), 0);
    int props[3];
    // The result is the number of types written to the array. Row 23 belongs to genre 2 and is
    // left out.
    EXPECT_EQ(HelperUtils::calculateReturnVipChangeProp(1, 4, 9, props), 1);
    EXPECT_EQ(props[0], 22);
}

TEST_F(HelperUtilsTest, TranslatesNamesAndPlaces)
{
    table("newguideuimapping.csv", "UiName\nlogin\nwait\nshop\n");
    // A kind is the row's position, counted from 0. In the other direction 0 gives no name,
    // although the first row has one, and neither does a kind outside the table.
    EXPECT_EQ(HelperUtils::getUiKindByString("shop"), 2);
    EXPECT_EQ(HelperUtils::getUiKindByString("none"), -1);
    const std::pair<int, const char*> names[] = { { 0, "" }, { 1, "wait" }, { 2, "shop" }, { 3, "" }, { -1, "" } };
    for (const auto& [kind, name] : names)
        EXPECT_EQ(HelperUtils::getUiNameByKind(kind), name);

    table("city.csv", "CityID,Belong\n5,1\n3,2\n4,1\n");
    // The cities come in the order of the table, not sorted by their id.
    EXPECT_EQ(HelperUtils::getBelongCitys(1), (std::vector { 5, 4 }));
    table("resourcepos.csv", "PointID,CityID\n1,5\n2,3\n");
    EXPECT_EQ(HelperUtils::convertResPointToCityId(2), 3);
    EXPECT_EQ(HelperUtils::convertResPointToCityId(3), -1);
}

// --- The player's device ---

TEST_F(HelperUtilsTest, KeepsASettingForEachPlayer)
{
    table("strings.csv", ""); // a writable folder of the test's own
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    player->role.playerId = 123;
    HelperUtils::setDefualtDataByPlayer("BATTLE_AUTO_SKILL", 1);
    EXPECT_EQ(HelperUtils::getDefualtDataByPlayer("BATTLE_AUTO_SKILL", 0), 1);
    player->role.playerId = 456;
    // The value belongs to the player who was current when it was stored. Another id finds nothing
    // and gets the given default, so the role must be known before settings are read.
    EXPECT_EQ(HelperUtils::getDefualtDataByPlayer("BATTLE_AUTO_SKILL", 0), 0);
}

TEST(Ftp, RefusesWhatIsNotThere)
{
    EXPECT_FALSE(HelperUtils::sendFileToFtp("", "ftp://127.0.0.1/"));
    EXPECT_FALSE(HelperUtils::sendFileToFtp("/dev/null", "ftp://127.0.0.1/"));
    // On Linux this path leads to the running program, so the file exists and has content. That
    // leaves the empty address as the reason for the refusal.
    EXPECT_FALSE(HelperUtils::sendFileToFtp("/proc/self/exe", ""));
    EXPECT_FALSE(HelperUtils::downLoadFileFromFtp("", "ftp://127.0.0.1/"));
}

} // namespace
