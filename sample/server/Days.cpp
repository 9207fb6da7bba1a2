/*
 * Gives the player a fresh set of allowances each day and lets his requests use up some of them.
 * The constructor and tick() fill the counters from one table, tick() only when the day has
 * changed. A surprise and the start of a quiz each need a counter above 0 and take from it. The
 * quiz then runs through question, which ask() sets to 1, check() reads to size the award, and
 * askNext() raises until the last one is done.
 */
#include "Game/Data/HelpTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/QuizRecords.h"
#include "sample/server/Calendar.h"
#include "sample/server/Tables.h"

namespace sample {

/// What a day brings: surprises, the quiz, and everything that may be done so many times a day.
struct Days : Feature {
    explicit Days(Player& owner);
    void tick() override;

    void surprise(const Request& request);
    void ask(const Request&);
    void help(const Request& request);
    void check(const Request& request);
    void askNext(const Request&);

    int question = 0; // 0 while no quiz runs
    DayWatch days { player };
    DayWatch weeks { player, gameWeek };
};

/// The counters that begin anew, with what they begin.
static constexpr struct {
    int first;
    int count = 1;
    // A row fills count counters that lie side by side: the surprises' row sets three of them to
    // 2.
    int value = 0;
} kOfTheDay[] = {
    { .first = kCounterSurprise, .count = 3, .value = 2 },
    { .first = kCounterQuiz, .value = 1 },
    { .first = kCounterArenaChallenges, .value = 5 },
    { .first = kCounterArenaResets },
    { .first = kCounterExpeditionAttempts, .count = 7 },
    { .first = kCounterNationMails },
    { .first = kCounterGuildMails },
    { .first = kCounterPeerageSalary },
    { .first = kCounterCelebrityAward },
    { .first = kCounterShopRefresh, .count = 4 },
    { .first = kCounterRecharge + 1, .count = 6 },
    { .first = kCounterDayTreasure + 1, .count = 4 },
    { .first = kCounterVersusJoined },
    { .first = kCounterTokensBought },
    { .first = kCounterRechargeTickets },
    { .first = kCounterTraded },
    { .first = kCounterPrestigeToday },
    { .first = kCounterPointsToday },
    { .first = kCounterWatchSupports },
    { .first = kCounterHostingUses },
    { .first = kCounterFriendGiftsGiven },
    { .first = kCounterFriendGiftsReceived },
};

// check() cuts its list of three gifts to the question's number, so more questions need more gifts
// there.
static constexpr int kQuestions = 3; // of one quiz

static constexpr Answer<Days> kAnswers[] = {
    { 80, &Days::surprise },
    { 159, &Days::ask },
    { 160, &Days::help },
    { 161, &Days::check },
    { 162, &Days::askNext },
};
static const RegisterFeature<Days> kRegistration(kAnswers);

Days::Days(Player& owner)
    : Feature(owner)
{
    // Rows that begin at 0 are passed over with a count of 0, so what those counters hold already
    // stays until the first new day.
    for (const auto& [first, count, value] : kOfTheDay)
        std::fill_n(player.attributes.counters + first, value > 0 ? count : 0, value);
}

void Days::tick()
{
    // The fills below set values and add nothing, so several days away bring one day's allowance.
    if (days.countNewDays(player) == 0)
        return;
    for (const auto& [first, count, value] : kOfTheDay)
        std::fill_n(player.attributes.counters + first, count, value);
    for (const MallDayFreeConfig& gift : readTable<MallDayFreeConfig>())
        player.attributes.counters[gift.counter] = 0;
    if (weeks.countNewDays(player) > 0)
        std::fill_n(player.attributes.counters + kCounterWeekTreasure + 1, 3, 0);
    player.send(player.attributes);
}

void Days::surprise(const Request& request)
{
    static constexpr AwardTriple kGifts[] = { gold(20), coin(2000), money(9, 5) }; // as the bubbles show
    // A kind out of range is drawn to the nearest, 7 to 2, so that it fits both kGifts and the
    // three counters.
    const int kind = std::clamp(request.word(1), 0, 2), counter = kCounterSurprise + kind;
    if (player.counter(counter) < 1)
        return;
    player.setCounter(counter, player.counter(counter) - 1);
    player.give(kGifts[kind]);
    player.send(S2CAwardTips { .id = 88, .award = kGifts[kind] });
}

/// A quiz counts when it begins.
void Days::ask(const Request&)
{
    if (player.counter(kCounterQuiz) < 1)
        return;
    player.setCounter(kCounterQuiz, 0);
    // The number is the problem's id as well, so a quiz asks problems 1, 2 and 3 in this order.
    question = 1;
    player.send(S2CQuestion { .number = question, .problemId = question });
}

void Days::help(const Request&) { player.earn(kGold, -10); }

void Days::check(const Request& request)
{
    const std::vector<ProblemConfig> problems = readTable<ProblemConfig>();
    const ProblemConfig* problem = findRow(problems, request.word(1));
    // An unknown problem id leaves problem null and counts as a wrong answer.
    const bool isRight = problem && problem->answer == request.word(2);
    S2CProblemAnswerResult result { .canContinue = question < kQuestions };
    result.isClosing = !result.canContinue && !isRight; // nothing to show but the end
    if (isRight) {
        Goods gifts { coin(500), money(kWood, 1'000), gold(10) }; // one more with each question
        // Question 1 brings the coins, question 2 the wood too, question 3 all three. With no quiz
        // running, 0 is raised to 1.
        gifts.resize(static_cast<size_t>(std::clamp(question, 1, kQuestions)));
        result.awards = slotsOf(gifts);
        player.give(gifts);
    }
    player.send(result);
}

void Days::askNext(const Request&)
{
    if (question == 0 || question >= kQuestions) {
        question = 0;
        return player.sendWords(153);
    }
    ++question;
    player.send(S2CQuestion { .number = question, .problemId = question });
}

} // namespace sample
