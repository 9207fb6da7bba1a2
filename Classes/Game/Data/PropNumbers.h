#pragma once

/// The props that rules ask for, by their number in the tables.
enum PropNumber {
    kPassage = 1001, // to another country
    kQuarterToken = 1002,
    kNameLetter = 1003, // for a new name
    kContestTicket = 1004,
    kRaidToken = 1008, // for the first attack on bandits
    kLockTicket = 1009, // shuts a member of the nation out
    kBait = 1011, // lures barbarians
    kChallengeLetter = 1012, // for another's post
    kConvoyToken = 1013,
    kRobToken = 1014,
    kHeroExchangeTicket = 1031,
    kItemExchangeTicket = 1032,
    kSupportTicket = 1033,
    kTransferTicket = 1034,
    kTacticToken = 1055,
    kBanner = 1056, // for a line of soldiers
};
