#pragma once

#include "Game/Protocol/ActivitySteps.h"

#include <string>

class ActivityProcessor;
struct InvitationConfig;
struct LoginAwardConfig;
struct SigninState;
struct WishEntry;

ActivityProcessor& activities();
/// Asks for a step's award, and waits.
void claimStep(int activityId);

// --- The window

/// What the window lists beside the server's activity types.
enum ActivityCategory {
    kCategorySignIn = 17,
    kCategorySubsidy = 18,
    kCategoryAnnouncement = 19,
    kCategoryWish = 20,
    kCategoryMonthCard = 21,
    kActivityCategories
};

/// In the order of the window's list.
std::vector<int> listCategories(int channel, const S2CActivityList& list);
bool hasCategoryDot(int channel, int type);

// --- Signing in

enum class SignDay { Received, Today, MakeUp, Later };
SignDay signDayOf(int day, const SigninState& signin, int dayOfMonth);
/// The month's own award of this day, else that of every month; may be null.
const LoginAwardConfig* findSignAward(int year, int month, int day);

// --- Wishes

enum WishState { kWishNone = 0, kWishMade = 1, kWishReceived = 2 };
/// Below 0 when its day is past.
int64_t daysUntil(const WishEntry& wish);

// --- Invitations

inline constexpr int kBindingInvitation = 0; // the award of the one who enters a code

enum class InvitationState { Open, Received, Unknown };
InvitationState stateOf(const InvitationConfig& invitation);
bool hasInvitedEnough(const InvitationConfig& invitation);
bool hasPeerageFor(const InvitationConfig& invitation);
/// The binding award and what can be taken, then what can't yet, then what has been.
std::vector<int> listInvitations();
/// The first "%s" becomes the code and "%%" a per cent sign: the text is the table's, and no format.
std::string withInviteCode(std::string_view text, int code);
