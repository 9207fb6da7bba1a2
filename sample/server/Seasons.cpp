/*
 * Answers questions about the seasons of the country war. The ranking, cups, camps and lords are
 * built afresh for each request from kPeople and fixed numbers; only the awards are kept, and
 * receiving one changes them. Whenever an award's state changes, countAwards must run, so that the
 * dot goes by how many are still open.
 */
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/NoticeRecords.h"
#include "sample/server/Dots.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

/// The seasons of the country war: cups, rankings and awards.
struct Seasons : Feature {
    explicit Seasons(Player& owner);

    void sendRanking(const Request&);
    void sendCups(const Request& request);
    void sendAwards(const Request&) { player.sendList(280, awards); }
    void receive(const Request& request);
    void countAwards();

    // Received ones stay in the list; only isReceived changes.
    std::vector<CountryAwardEntry> awards;
};

static constexpr Answer<Seasons> kAnswers[] = {
    { 171, &Seasons::sendRanking },
    { 172, &Seasons::sendRanking },
    { 323, &Seasons::sendCups },
    { 329, &Seasons::sendAwards },
    { 330, &Seasons::receive },
};
static const RegisterFeature<Seasons> kRegistration(kAnswers);

Seasons::Seasons(Player& owner)
    : Feature(owner)
{
    // The first award starts as received, so two are open. The counts grow with the number: award
    // 2 holds 100 and 10,000.
    for (int i = 1; i <= 3; ++i) {
        CountryAwardEntry award { .awardId = i,
            .camp = player.role.camp,
            .style = i - 1,
            .isReceived = i == 1,
            .values = { i, 120, 40 },
            .awards = { { 1, 1 }, { 1, 2 }, { 50 * i, 5000 * i } },
            .cityIds = { 101, 102 },
            .campScores = { 120, 90, 80, 110, 70, 60, 75, 100 } };
        setField(award.title, "Season " + std::to_string(i));
        setField(award.date, "2026-01-0" + std::to_string(i));
        setField(award.text, "Your country thanks you.");
        awards.push_back(award);
    }
    countAwards();
}

void Seasons::countAwards()
{
    setDot(player, &S2CContentTips::countryWarTasks, std::ranges::count(awards, 0, &CountryAwardEntry::isReceived));
}

void Seasons::sendRanking(const Request&)
{
    std::vector<CountryRankEntry> ranking;
    for (const Person& person : kPeople) {
        // size() is read before the entry is added: the first person gets rank 1 and 900, the
        // second rank 2 and 850.
        ranking.push_back({ .portrait = person.portrait,
            .camp = person.camp,
            .rank = static_cast<int>(ranking.size()) + 1,
            .exploit = 900 - 50 * static_cast<int>(ranking.size()),
            .awardTypes = { 1 },
            .awardIds = { 1 },
            .awardCounts = { 50 } });
        setField(ranking.back().name, person.name);
        setField(ranking.back().guildName, "Dawn Riders");
    }
    player.sendListWith(std::array { 168, 0, 1, 2, 3, 4, 5, 6, 7, 8, 0 }, ranking);
}

void Seasons::sendCups(const Request&)
{
    std::vector<CountryCupEntry> cups;
    std::vector<CountryCupCampEntry> camps;
    std::vector<CountryCupLordEntry> lords;
    for (int cup = 1; cup <= 3; ++cup)
        cups.push_back({ .zoneId = 1, .cupNumber = cup, .camp = cup });
    // The camp's number also picks the person, from kPeople[1] to kPeople[8], so nine people are
    // needed and the one at 0 is left out.
    for (int camp = 1; camp <= 8; ++camp) {
        camps.push_back({ .rank = camp, .camp = camp, .nationLevel = 2, .development = 500, .cityCount = 30 });
        setField(camps.back().kingName, kPeople[camp].name);
        setField(camps.back().swallowedCamps, "[0,0,0,0,0,0,0,0]");
        lords.push_back({ .camp = camp, .officialType = 6, .peerage = 5 });
        setField(lords.back().name, kPeople[camp].name);
    }
    player.sendList(273, cups);
    player.sendList(274, camps);
    player.sendList(275, lords);
}

void Seasons::receive(const Request& request)
{
    for (CountryAwardEntry& award : awards)
        if (award.awardId == request.word(1) && !award.isReceived) {
            // Marked and counted before the reward, so a repeated request finds no open award and
            // is refused at the end.
            award.isReceived = 1;
            countAwards();
            // The award keeps types, ids and counts in separate arrays; here they become triples,
            // for award 2 { 1, 1, 100 } and { 1, 2, 10000 }.
            return player.reward(request.id(), award.awardId,
                { { award.awards.types[0], award.awards.ids[0], award.awards.counts[0] },
                    { award.awards.types[1], award.awards.ids[1], award.awards.counts[1] } });
        }
    refuseAward(request);
}

} // namespace sample
