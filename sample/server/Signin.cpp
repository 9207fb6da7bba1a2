/*
 * Gives one award a day from the month's calendar and lets missed cells be bought. Both claims end
 * in giveAward(), which looks up the row of the present step, pays it and tells the new state. The
 * state lies in the player's attributes, and tick() moves it on when a day has passed.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Protocol/SigninRecords.h"
#include "Game/Runtime/GameDate.h"
#include "sample/server/Calendar.h"
#include "sample/server/Dots.h"
#include "sample/server/Tables.h"

namespace sample {

/// The month's calendar. Its step is the cell of the present claim: it stays when that is taken, and moves on with the
/// next day or for gold.
struct Signin : Feature {
    explicit Signin(Player& owner);
    void enter() override { tick(); }
    void tick() override;

    void sendStep(const Request&) { tell(); }
    void signIn(const Request& request);
    void makeUp(const Request& request);

    std::tm date() const { return gameDateOf(player.now()); }
    void giveAward(const Request& request);
    void tell();

    SigninState& state = player.attributes.signin;
    DayWatch days { player };
};

static constexpr int kMissedDays = 2; // of the sample's account
static constexpr int kMakeUpPrice = 73; // its row among the constants

static constexpr Answer<Signin> kAnswers[] = {
    { 100, &Signin::sendStep },
    { 101, &Signin::signIn },
    { 102, &Signin::makeUp },
};
static const RegisterFeature<Signin> kRegistration(kAnswers);

Signin::Signin(Player& owner)
    : Feature(owner)
{
    const std::tm now = date();
    // A veteran starts two cells behind the date: on the 10th at step 8, on the 1st and 2nd at
    // step 1.
    state = { .year = now.tm_year + 1900,
        .month = now.tm_mon + 1,
        .step = player.isVeteran ? std::max(1, now.tm_mday - kMissedDays) : 1 };
}

void Signin::tell()
{
    player.send(S2CSigninStep { .signin = state });
    setDot(player, &S2CContentTips::signinAwards, !state.signedToday);
}

void Signin::tick()
{
    if (days.countNewDays(player) == 0)
        return;
    const std::tm now = date();
    const int year = now.tm_year + 1900, month = now.tm_mon + 1;
    const bool isSameMonth = state.year == year && state.month == month;
    // signedToday is 0 or 1, so a claimed step 5 becomes 6 and an unclaimed one stays 5. A new
    // month starts at 1. The fresh state also sets signedToday back to 0.
    state = { .year = year, .month = month, .step = isSameMonth ? state.step + state.signedToday : 1 };
    tell();
}

void Signin::giveAward(const Request& request)
{
    const std::vector<LoginAwardConfig> rows = readTable<LoginAwardConfig>();
    // A row for the exact month comes first: step 5 of March 2024 has the id 3052024. Failing
    // that, 50000 serves for any month.
    const LoginAwardConfig* own = findRow(rows, state.month * 1'000'000 + state.step * 10'000 + state.year);
    if (const LoginAwardConfig* row = own ? own : findRow(rows, state.step * 10'000)) {
        const bool isDoubled = row->vipExt >= 1 && player.attributes.vipLevel >= row->vipExt;
        player.give(AwardTriple { row->awardType, row->awardParam, row->awardCount * (isDoubled ? 2 : 1) });
    }
    tell();
    accept(request);
}

void Signin::signIn(const Request& request)
{
    // Sets the mark and reads the old one in one go, so a second claim is refused and changes
    // nothing.
    if (std::exchange(state.signedToday, 1))
        return refuse(request);
    giveAward(request);
}

void Signin::makeUp(const Request& request)
{
    // Today's cell must be claimed first, and the step can't pass the date. pay() stands last, so
    // no gold is asked for when another condition fails.
    if (!state.signedToday || state.step >= date().tm_mday || !player.pay({ gold(constant(kMakeUpPrice)) }))
        return refuse(request);
    ++state.step;
    giveAward(request);
}

} // namespace sample
