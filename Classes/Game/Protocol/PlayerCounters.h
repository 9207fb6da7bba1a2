#pragma once

// The numbers of the player's counters that features name in code. Tables name others in their columns.
inline constexpr int kCounterGuide = 0; // the guide's step; from 100 on the guide is complete
inline constexpr int kCounterSevenDays = 1; // unlocked days of the seven-day goals
inline constexpr int kCounterSurprise = 2; // 2 to 4: surprise gifts left, by kind
inline constexpr int kCounterQuiz = 5;
inline constexpr int kCounterSevenDaysClosed = 6;
inline constexpr int kCounterExpeditionAttempts = 11; // + chapter 0 to 6: attempts used today
inline constexpr int kCounterExpeditionProgress = 18; // + chapter 0 to 6: the highest open stage
inline constexpr int kCounterTechDonations = 25; // 25 and 26: donations left, by kind
inline constexpr int kCounterTechDonationTime = 27; // server time of the last recovered donation
inline constexpr int kCounterNationMails = 29; // sent today
inline constexpr int kCounterGuildSupply = 33;
inline constexpr int kCounterMonthCardDays = 35; // + card 1 to 3: days left
inline constexpr int kCounterVipPack = 47; // + VIP level: 1 taken
inline constexpr int kCounterVipFree = 63; // + VIP level: 1 taken
inline constexpr int kCounterMonthCardDaily = 78; // + card 1 to 3: 1 taken today
inline constexpr int kCounterRecharge = 81; // + "TreasureParam": how often the offer was bought
inline constexpr int kCounterGroupEntry = 91; // 1 shows the optional entries
inline constexpr int kCounterMonthCardPack = 143; // 1 taken today
inline constexpr int kCounterStorePoints = 149; // bought in the nation store
inline constexpr int kCounterPeerageSalary = 151; // below 1: not received today
inline constexpr int kCounterCelebrityAward = 152; // below 1: not received today
inline constexpr int kCounterShopRefresh = 153; // + shop kind 0 to 3: refreshes today
inline constexpr int kCounterPrestigeToday = 162;
inline constexpr int kCounterVersusJoined = 165;
inline constexpr int kCounterGuildMails = 166; // sent today
inline constexpr int kCounterPointsToday = 169;
inline constexpr int kCounterPoints = 170;
inline constexpr int kCounterDayTreasure = 170; // + "TreasureParam" 1 to 4: how often it was bought
inline constexpr int kCounterWeekTreasure = 174; // + "TreasureParam": how often it was bought
inline constexpr int kCounterVersusWeekAward = 221; // 1: may be taken

// Between this client and its server only: no table names them.
inline constexpr int kCounterHostingUses = 192;
inline constexpr int kCounterTokensBought = 193; // today
inline constexpr int kCounterArenaChallenges = 194; // left today
inline constexpr int kCounterArenaResets = 195; // bought today
inline constexpr int kCounterWatchSupports = 196; // sent today
inline constexpr int kCounterTraded = 197; // amount used of the trade allowance
inline constexpr int kCounterFriendGiftsGiven = 198; // today
inline constexpr int kCounterFriendGiftsReceived = 199; // today
inline constexpr int kCounterRechargeTickets = 209; // used today
inline constexpr int kCounterTotalRecharge = 210;
