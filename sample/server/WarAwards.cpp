/*
 * Keeps the list of awards that the country war has paid a player and answers requests to see
 * them, take them or look at a ranking. Awards come from a ready history for a veteran, from the
 * treasure when its time is up, and from payDay for the days that tick finds have passed. Each is
 * appended by add and completed at the end of the list before any rotation moves it. An award
 * keeps the scores and places of its time, from which sendRanking rebuilds the ranking. Changes to
 * the list are followed by countAwards, which keeps the dot right.
 */
#include "Game/Data/NationScoreTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"
#include "sample/server/Calendar.h"
#include "sample/server/Cities.h"
#include "sample/server/Cups.h"
#include "sample/server/Dots.h"
#include "sample/server/Land.h"
#include "sample/server/People.h"
#include "sample/server/Tables.h"

namespace sample {

/// What the country war has paid the player, one award of each style, and the rankings behind them.
struct WarAwards : Feature {
    using Feature::Feature;
    void enter() override;
    void tick() override;

    void sendAwards(const Request&) { player.sendList(280, awards); }
    void receive(const Request& request);
    void sendRanking(const Request& request);

    CountryAwardEntry& add(int style, const std::string& title, int time, const Goods& goods);
    void addDayScore(int time, int ownExploit);
    void addRanking(int style, const std::string& title, int time, std::span<const int32_t, 8> scores, int ownRank);
    void addDayRanking(int time, int ownExploit);
    void addPay(int time, int ownExploit);
    void countAwards();
    void payTreasure();
    void payDay(int time);

    std::vector<CountryAwardEntry> awards;
    int post = kJudge; // that he held on the day that is paid
    int exploitAtMidnight = player.attributes.exploit;
    DayWatch days { player };
    S2CCountrySurprise treasure { .cityIds = { 102, 103 }, .boxLevel = 1, .endTime = player.now() + 3600 };
    bool isTreasureOut = true;
};

static constexpr int kCamps = 8, kOwnExploit = 450;
static constexpr int kCrownVoucher = 1059;
// Indexed by camp minus one, and the same for each day, so dayRankWith and addDayRanking work from
// equal scores.
static constexpr std::array kScoresOfDay { 1240, 860, 1530, 1100, 420, 610, 750, 980 }; // of the countries

static constexpr Answer<WarAwards> kAnswers[] = {
    { 171, &WarAwards::sendRanking },
    { 172, &WarAwards::sendRanking },
    { 329, &WarAwards::sendAwards },
    { 330, &WarAwards::receive },
};
static const RegisterFeature<WarAwards> kRegistration(kAnswers);

/// Whoever has a place in the ranking of a country has won this much of its score.
static int exploitOf(int rank, int campScore) { return campScore / (rank + 2); }

/// The first place in his country that takes no more exploits, or the one behind all who are paid.
static int dayRankWith(int exploit, int camp)
{
    static constexpr int kUnpaid = 101;
    // This turns exploitOf round. With a score of 1240 and 200 exploits, 1240 / 201 - 1 = 5: place
    // 5 has 1240 / 7 = 177, while place 4 has 206 and stays ahead. Adding 1 also avoids a division
    // by zero when he has earned nothing.
    return std::clamp(kScoresOfDay[static_cast<size_t>(camp - 1)] / (exploit + 1) - 1, 1, kUnpaid);
}

int dayRankOf(const Player& player)
{
    // payDay moves exploitAtMidnight on, so the difference is what he has earned since then; a
    // negative one counts as zero below.
    const int earned = player.attributes.exploit - player.find<WarAwards>()->exploitAtMidnight;
    return dayRankWith(std::max(earned, 0), player.role.camp);
}

static int placeOf(int camp, std::span<const int32_t> scores)
{
    const int own = scores[static_cast<size_t>(camp - 1)];
    // Only higher scores count, so equal ones share a place. In the scores of the day, 1240 has
    // just 1530 above it and comes second.
    return 1 + static_cast<int>(std::ranges::count_if(scores, [own](int score) { return score > own; }));
}

/// Those of the first row of a family that reaches so far, as the windows list them.
static Goods listedAwards(StageAwardType family, int number)
{
    static const std::vector<NationScoreAwardConfig> rows = readTable<NationScoreAwardConfig>();
    // A row covers all numbers up to its own: with rows for 1, 3 and 10, place 2 gets the row for
    // 3. This needs the rows of a family in ascending order. Beyond the last one the result is
    // empty.
    const auto found = std::ranges::find_if(rows, [family, number](const NationScoreAwardConfig& row) {
        return row.awardStyle == family && row.awardNumber >= number;
    });
    return found == rows.end() ? Goods() : awardsOf(*found);
}

static Goods rankingAwards(int rank) { return listedAwards(kRankingAwards, rank); }

void WarAwards::enter()
{
    player.send(treasure);
    // The history is made only while the list is empty, so entering again does not double it.
    if (!player.isVeteran || !awards.empty())
        return;
    const int yesterday = player.now() - kDay;
    const Cup cup = cupAt(player.now());
    const std::string lastSeason = "Season " + std::to_string(cup.number - 1);
    std::array<int, kCamps> scores {};
    // A better place gives a higher score, 31,400 for the first and 6200 for the eighth, so
    // placeOf finds the same order again.
    for (int camp = 1; camp <= kCamps; ++camp)
        scores[static_cast<size_t>(camp - 1)] = 35'000 - 3600 * cupResultOf(cup.number - 1, camp).place;

    addDayScore(yesterday, kOwnExploit);
    addPay(yesterday, kOwnExploit);
    std::ranges::copy(std::array { Land::get().getFront(player.role.camp).ownCity, 180, 4 },
        add(kTreasureBoxAward, "A city's treasure", yesterday, { coin(20'000), gold(60), prop(1056, 4) }).values);
    addDayRanking(yesterday, kOwnExploit);
    addRanking(kTotalRankingAward, lastSeason + ": ranking", cup.start, scores, 7);
    std::ranges::copy(std::array<int, 3> { cupResultOf(cup.number - 1, player.role.camp).nationLevel, kGeneral, 8600 },
        add(kSettlementAward, lastSeason + ": settlement", cup.start,
            { gold(500), coin(100'000), money(kJade, 200), prop(1022, 2), prop(kCrownVoucher, 5) })
            .values);
    // The oldest day goes in last, because the list runs from new to old, and it is already taken.
    // back() is the award just added.
    addDayScore(yesterday - kDay, kOwnExploit);
    awards.back().isReceived = 1;
    countAwards();
}

/// Each of the two cities pays the country that holds it when the time is up.
void WarAwards::payTreasure()
{
    // Cleared first, so the treasure is paid once, even if the country holds neither city.
    isTreasureOut = false;
    const std::vector<int> held = player.find<Cities>()->getWorldCitiesOf(player.role.camp);
    for (const int cityId : treasure.cityIds)
        if (std::ranges::count(held, cityId) > 0) {
            const int exploit = player.attributes.exploit;
            std::ranges::copy(std::array { cityId, exploit, dayRankWith(exploit, player.role.camp) },
                add(kTreasureBoxAward, "A city's treasure", treasure.endTime, { coin(10'000), gold(30), prop(1056, 2) })
                    .values);
            // Moves the last award to the front. Its values have to be written before this, as add
            // returns a reference to the last slot.
            std::rotate(awards.begin(), awards.end() - 1, awards.end()); // the newest first
        }
    countAwards();
}

void WarAwards::tick()
{
    if (isTreasureOut && player.now() >= treasure.endTime)
        payTreasure();
    // Counting down pays the oldest day first, so the latest ends up in front. The first of
    // several days takes all the exploits earned since the last payment; the others then find none
    // and bring only an official's pay.
    for (int day = days.countNewDays(player); day > 0; --day) // he may have been away
        payDay(player.now() - day * kDay);
}

/// Midnight pays whoever has fought, and the officials.
void WarAwards::payDay(int time)
{
    // exchange hands back the old mark and sets the new one, so no exploit is paid twice.
    const int earned = player.attributes.exploit - std::exchange(exploitAtMidnight, player.attributes.exploit);
    const auto held = std::ssize(awards);
    // This must come before the awards: add stamps the post on each, and addDayScore takes its
    // percentage from it.
    post = player.attributes.officialType;
    if (earned > 0)
        addDayScore(time, earned);
    if (post != kNoPost)
        addPay(time, earned);
    if (earned > 0)
        addDayRanking(time, earned);
    // The new awards move to the front as a block in their own order: A, B with S, P, R added
    // becomes S, P, R, A, B. With nothing added the list stays as it is.
    std::rotate(awards.begin(), awards.begin() + held, awards.end()); // the newest first
    countAwards();
}

CountryAwardEntry& WarAwards::add(int style, const std::string& title, int time, const Goods& goods)
{
    const std::string date = TimeUtils::fomartDateTimeString(time);
    // Awards are never removed, so size plus one is always an unused id, and rotating the list
    // does not change it. The reference returned is good only until the next add or rotation.
    awards.push_back({ .awardId = static_cast<int>(awards.size()) + 1,
        .camp = player.role.camp,
        .officialType = post,
        .style = style,
        .awards = slotsOf(goods) });
    setField(awards.back().title, title);
    setField(awards.back().date, date.substr(0, date.find(' ')));
    return awards.back();
}

/// His share of what the cities have yielded in a day's hours, and on top what his post adds.
void WarAwards::addDayScore(int time, int ownExploit)
{
    static constexpr int kAllExploits = 5200, kHoursOfDay = 24;
    static const std::vector<OfficialTypeConfig> kPosts = readTable<OfficialTypeConfig>();
    const OfficialTypeConfig* held = findRow(kPosts, post);
    const int percent = 100 + (held ? held->awardAddition : 0);
    std::vector<int> cityIds = player.find<Cities>()->getWorldCitiesOf(player.role.camp);
    // Cities beyond what the entry can list are dropped here, before the sum, so the goods match
    // the cities shown.
    cityIds.resize(std::min(cityIds.size(), std::size(CountryAwardEntry {}.cityIds)));
    Goods goods;
    for (const int cityId : cityIds) {
        const CityConfig& city = *Land::get().findCity(cityId);
        const auto isSame = [&city](const AwardTriple& other) {
            return other.type == city.awardType && other.awardId == city.awardParam;
        };
        // Cities that yield the same thing are added up in one slot.
        const auto found = std::ranges::find_if(goods, isSame);
        AwardTriple& sum
            = found != goods.end() ? *found : goods.emplace_back(AwardTriple { city.awardType, city.awardParam, 0 });
        sum.count += city.awardCount * kHoursOfDay;
    }
    // The product is formed in 64 bits because it can outgrow an int before the division. A yield
    // of 2400 with 450 exploits and no addition gives 2400 * 450 * 100 / 520,000 = 207, rounded
    // down. Dividing after the sum loses less than rounding each city.
    for (AwardTriple& sum : goods)
        sum.count = static_cast<int>(int64_t { sum.count } * ownExploit * percent / (kAllExploits * 100));
    CountryAwardEntry& award = add(kDayScoreAward, "Yield of the cities", time, goods);
    std::ranges::copy(cityIds, award.cityIds);
    std::ranges::copy(std::array { kAllExploits, ownExploit, static_cast<int>(cityIds.size()) }, award.values);
}

void WarAwards::addRanking(
    int style, const std::string& title, int time, std::span<const int32_t, 8> scores, int ownRank)
{
    CountryAwardEntry& award = add(style, title, time, rankingAwards(ownRank));
    award.rankingValues[0] = award.awardId; // by which the client asks for the players
    // The first value is the country's place among the eight, the second his own within it.
    // sendRanking relies on the second to find his line.
    award.values[0] = placeOf(award.camp, scores);
    award.values[1] = ownRank;
    std::ranges::copy(scores, award.campScores);
}

/// Behind the last range nothing is won.
void WarAwards::addDayRanking(int time, int ownExploit)
{
    const int rank = dayRankWith(ownExploit, player.role.camp);
    if (rankingAwards(rank).empty())
        return;
    addRanking(kDayRankingAward, "Ranking of the day", time, kScoresOfDay, rank);
    // addRanking has just appended the award, so back() is the right one. sendRanking reads this
    // value as his exploits.
    awards.back().values[2] = ownExploit;
}

void WarAwards::addPay(int time, int ownExploit)
{
    // The two names differ on purpose: kOfficialAward is the style stored in the entry,
    // kOfficialAwards the family looked up in the table, where the post serves as the number.
    add(kOfficialAward, "An official's pay", time, listedAwards(kOfficialAwards, post)).values[1] = ownExploit;
}

void WarAwards::countAwards()
{
    // Counts the awards whose isReceived is still 0.
    setDot(player, &S2CContentTips::countryWarTasks, std::ranges::count(awards, 0, &CountryAwardEntry::isReceived));
}

void WarAwards::receive(const Request& request)
{
    const auto award = std::ranges::find(awards, request.word(1), &CountryAwardEntry::awardId);
    if (award == awards.end() || award->isReceived)
        return refuseAward(request);
    // Marked before the reward goes out, so asking again for the same id is refused.
    award->isReceived = 1;
    countAwards();
    player.reward(request.id(), award->awardId, goodsOf(award->awards.types, award->awards.ids, award->awards.counts));
}

static CountryRankEntry rankEntry(const Player& player, int camp, int rank, int campScore)
{
    // The number depends on the rank alone, from 27 for the first to 60 for the twelfth, so a
    // ranking shows the same people each time.
    const Person& person = commonerOf(camp, 24 + 3 * rank); // some are in a guild
    CountryRankEntry entry {
        .portrait = person.portrait, .camp = camp, .rank = rank, .exploit = exploitOf(rank, campScore)
    };
    setField(entry.name, person.name);
    setField(entry.guildName, guildPlaceOf(player, person.id).name);
    const AwardSlots slots = slotsOf(rankingAwards(rank));
    std::copy_n(slots.types, std::size(entry.awardTypes), entry.awardTypes);
    std::copy_n(slots.ids, std::size(entry.awardIds), entry.awardIds);
    std::copy_n(slots.counts, std::size(entry.awardCounts), entry.awardCounts);
    return entry;
}

void WarAwards::sendRanking(const Request& request)
{
    static constexpr int kRanked = 12; // of each camp
    const auto award = std::ranges::find(awards, request.word(2), &CountryAwardEntry::awardId);
    std::array<int32_t, 3 + kCamps> head { 168 };
    std::vector<CountryRankEntry> ranking;
    // Testing the award in the loop's condition keeps an unknown id from being read; the client
    // then gets an empty ranking with all places zero.
    for (int camp = 1; award != awards.end() && camp <= kCamps; ++camp) {
        head[static_cast<size_t>(1 + camp)] = placeOf(camp, award->campScores);
        for (int rank = 1; rank <= kRanked; ++rank) {
            CountryRankEntry& entry = ranking.emplace_back(rankEntry(player, camp, rank, award->campScores[camp - 1]));
            // The player takes over the line of his own rank in his own camp. Behind place 12 he
            // does not appear.
            if (camp == award->camp && rank == award->values[1]) {
                entry.portrait = player.role.portraitId;
                // An award without exploits of its own keeps the figure computed for the rank. For
                // a day's ranking his own is at least as high and still below that of the place
                // before him, so the order holds.
                entry.exploit = std::max(entry.exploit, award->values[2]);
                std::memcpy(entry.name, player.role.name, sizeof(entry.name));
                setField(entry.guildName, guildPlaceOf(player, player.role.playerId).name);
            }
        }
    }
    player.sendListWith(head, ranking);
}

} // namespace sample
