/*
 * Works out what the activity window lists and marks with a dot, how each day of signing in
 * stands, and how invitations stand and sort. Nothing is cached here: results follow the config
 * tables, the player's data, the red dots and the server's list at the time of the call.
 * listCategories filters with isListed and orders with sortKeyOf, while listInvitations builds on
 * stateOf, hasInvitedEnough and hasPeerageFor. claimStep is the exception that sends a request.
 */
#include "Game/Ui/ActivityPanel/ActivityRules.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"

#include <algorithm>

ActivityProcessor& activities() { return *ActivityProcessor::sharedActivityProcessor(); }

void claimStep(int activityId)
{
    activities().requestNewActivityAwardRecieve(activityId);
    beginWait();
}

// --- The window

static bool isOneOf(int type, std::initializer_list<int> types) { return std::ranges::count(types, type) > 0; }

static bool isListed(int channel, int type)
{
    // These have a place elsewhere: in the shop, in a panel of their own, or on another's page.
    if (isOneOf(type, { kActivityGrowthFund, kActivityFirstRecharge, kActivityEverydayChargeFinal, kActivityPoints }))
        return false;
    // Drops the whole span from kActivityTotalChargeGift to kActivityComment by number, so a type
    // added between those two vanishes from the awards too.
    if (channel == UiActivityPanel::kAwards)
        return !isOneOf(type, { kActivityFestivalLogin, kActivityOnline, kActivityEverydayCharge })
            && (type < kActivityTotalChargeGift || type > kActivityComment);
    // A channel that is neither kAwards nor kActivities lists whatever passed the first check.
    return channel != UiActivityPanel::kActivities
        || !isOneOf(type, { kActivityNewZone, kActivityOnline, kActivityGrowUpGift, kActivityComment });
}

/// What the order does not name stands first.
static int sortKeyOf(int type)
{
    // The key is the position: kCategoryWish gets 1, kCategoryMonthCard 2. kCategorySubsidy isn't
    // named and gets 0, the same as kCategorySignIn, so sortBy decides between those two.
    static constexpr int kOrder[] = { kCategorySignIn, kCategoryWish, kCategoryMonthCard, kActivityGrowthFund,
        kActivityGrowUpGift, kActivityNewZone, kActivityOnline, kActivityFestivalLogin, kActivityEverydayCharge,
        kActivityEverydayChargeFinal, kActivityDailyTotalCharge, kActivityTotalChargeGift, kActivityTotalChargeReal,
        kActivityTotalConsume, kActivityDiscount, kActivityExchange, kCategoryAnnouncement };
    const int* found = std::ranges::find(kOrder, type);
    return found == std::end(kOrder) ? 0 : static_cast<int>(found - kOrder);
}

std::vector<int> listCategories(int channel, const S2CActivityList& list)
{
    static constexpr int kSubsidyNotOffered = 3;
    std::vector<int> types;
    if (channel == UiActivityPanel::kAwards)
        types = { kCategorySignIn, kCategoryWish };
    for (const ActivityGroup& slot : list.groups) {
        if (slot.isOpen < 1 || !isListed(channel, slot.type))
            continue;
        types.push_back(slot.type);
        // isListed refuses kActivityOnline in both named channels, so there it can enter the list
        // only here, behind an open kActivityNewZone.
        if (slot.type == kActivityNewZone) // the gifts for time online run as long as it does
            types.push_back(kActivityOnline);
    }
    if (channel == UiActivityPanel::kAwards && list.serverBuffState != kSubsidyNotOffered)
        types.push_back(kCategorySubsidy);
    if (channel == UiActivityPanel::kActivities)
        types.push_back(kCategoryAnnouncement);
    // Must follow the last push_back, since the types are gathered in the order of the server's
    // groups and not of the window.
    sortBy(types, sortKeyOf);
    return types;
}

static bool hasWelfareDot(const RedDotManager& dots, int type)
{
    switch (type) {
    case kCategorySignIn:
        return player().attributes.signin.signedToday == 0;
    case kCategorySubsidy:
        return dots.isSeverbuffTipsActived();
    case kCategoryWish:
        return dots.isWishGiftTipsActived();
    case kCategoryMonthCard:
        return dots.isMonthCardTipsActived();
    default:
        // Other types get no dot in this channel, even if the manager reports a tip for them.
        return isOneOf(type,
                   { kActivityNewZone, kActivityOnline, kActivityGrowUpGift, kActivityGrowthFund,
                       kActivityEverydayChargeFinal, kActivityExchange, kActivityComment, kActivityPoints })
            && dots.isActivityTipsActived(type);
    }
}

bool hasCategoryDot(int channel, int type)
{
    const RedDotManager& dots = *RedDotManager::getInstance();
    if (channel == UiActivityPanel::kAwards)
        return hasWelfareDot(dots, type);
    // The range relies on the numeric order of the activity types, as the one in isListed does.
    const bool mayHaveOne = isOneOf(type, { kActivityFestivalLogin, kActivityPoints })
        || (type >= kActivityEverydayCharge && type <= kActivityExchange);
    return channel == UiActivityPanel::kActivities && mayHaveOne && dots.isActivityTipsActived(type);
}

// --- Signing in

SignDay signDayOf(int day, const SigninState& signin, int dayOfMonth)
{
    // signin.step is the day to sign next, or the one just signed if signedToday is 1. With step 5
    // and not yet signed, day 4 is Received, 5 Today and 6 Later. Once signed on the 8th of the
    // month, 5 is Received, 6 MakeUp and 7 Later. On the 5th, day 6 would be Later, as there is no
    // missed day to make up.
    const bool isSigned = signin.signedToday == 1;
    if (day < signin.step)
        return SignDay::Received;
    if (day == signin.step)
        return isSigned ? SignDay::Received : SignDay::Today;
    return day - 1 == signin.step && signin.step < dayOfMonth && isSigned ? SignDay::MakeUp : SignDay::Later;
}

const LoginAwardConfig* findSignAward(int year, int month, int day)
{
    static constexpr int kMonthFactor = 1'000'000, kDayFactor = 10'000;
    if (day < 1 || day > 31)
        return nullptr;
    // These ranges keep year, day and month in separate digits of the key. 7 March 2024 gives
    // 3,000,000 + 70,000 + 2,024 = 3,072,024; without such a row, 70,000 is looked up for every
    // month.
    const bool isDate = year >= 0 && year < kDayFactor && month >= 0 && month <= 12;
    const auto* own = isDate ? findConfig<LoginAwardConfig>(month * kMonthFactor + day * kDayFactor + year) : nullptr;
    return own ? own : findConfig<LoginAwardConfig>(day * kDayFactor);
}

// --- Wishes

int64_t daysUntil(const WishEntry& wish) { return int64_t { wish.day } - TimeUtils::calcGreenTime(serverNow()); }

// --- Invitations

InvitationState stateOf(const InvitationConfig& invitation)
{
    const auto& states = player().invitation.awardStates;
    // The id is the index into the states. One outside them becomes -1 and ends as Unknown, as
    // does a state other than 0, 1 or 2.
    const int state = invitation.id >= 0 && invitation.id < std::ssize(states) ? states[invitation.id] : -1;
    if (state == 0)
        return InvitationState::Open;
    return state == 1 || state == 2 ? InvitationState::Received : InvitationState::Unknown;
}

bool hasInvitedEnough(const InvitationConfig& invitation)
{
    return player().invitation.invitedCount >= invitation.count;
}

bool hasPeerageFor(const InvitationConfig& invitation) { return player().attributes.peerage >= invitation.peerage; }

std::vector<int> listInvitations()
{
    std::vector<const InvitationConfig*> rows;
    // The number of states limits how many rows are tried; a row that is absent or has no known
    // state is left out.
    for (int row = 1; row <= std::ssize(player().invitation.awardStates); ++row)
        if (const auto* found = findConfigByRow<InvitationConfig>(row);
            found && stateOf(*found) != InvitationState::Unknown)
            rows.push_back(found);
    sortBy(rows, [](const InvitationConfig* row) {
        // Tested before the state, so the binding award keeps key 0 even after it has been
        // received.
        if (row->id == kBindingInvitation)
            return 0;
        if (stateOf(*row) == InvitationState::Received)
            return 2;
        return hasInvitedEnough(*row) && hasPeerageFor(*row) ? 0 : 1;
    });
    std::vector<int> ids(rows.size());
    std::ranges::transform(rows, ids.begin(), &InvitationConfig::id);
    return ids;
}

std::string withInviteCode(std::string_view text, int code)
{
    std::string filled;
    bool hasCode = false;
    while (!text.empty()) {
        // With code 123, "%s: 5%% for %s" becomes "123: 5% for %s": only the first "%s" is
        // replaced, and a later one is copied character by character.
        const bool isCode = !hasCode && text.starts_with("%s");
        filled += isCode ? std::to_string(code) : std::string(1, text.front());
        hasCode |= isCode;
        // A placeholder and a "%%" are two characters long, so both are skipped whole; the second
        // "%" can't then start a "%s".
        text.remove_prefix(isCode || text.starts_with("%%") ? 2 : 1);
    }
    return filled;
}
