/*
 * Fills the client's lists of lords, cups, season awards, season ranks, running battles and hired
 * heroes from server records, and sends some of the requests for them. A handler first lets the
 * list check and copy the record; when that fails it stops, so neither the values beside the list
 * nor the listeners change. Lists with an order of their own are sorted again after a change,
 * before listeners hear of it. Lords are held twice, in the full list and by city, and a change to
 * one lord goes to both.
 */
#include "Game/Framework/BigEventManager.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"

#include <tuple>

/// Lists with a word before their count.
static constexpr CountedRecord kLateCount { .countAt = 8, .head = 12 };

// --- Requests ---

void CountryWarProcessor::requestDayCountryRankPlayers(int first, int second) { sendWords(171, 0, first, second); }

void CountryWarProcessor::requestTotalCountryRankPlayers(int first, int second) { sendWords(172, 0, first, second); }

void CountryWarProcessor::reuqestCountryCupRanking(int zoneId, int cupNumber) { sendWords(323, zoneId, cupNumber); }

void CountryWarProcessor::requestRewardCountryWarList() { sendWords(329, 0); }

void CountryWarProcessor::requestRecieveCountryWarReward(int awardId) { sendWords(330, awardId); }

// --- Lords ---

static int secondWord(const void* record)
{
    // The record must hold at least eight bytes. Both callers come here only after a list was
    // accepted with a 12-byte head, where this word sits at offset 4, just ahead of the count at
    // 8. Copying the bytes avoids any demand on the record's alignment.
    int32_t words[2];
    std::memcpy(words, record, sizeof(words));
    return words[1];
}

void CountryWarProcessor::processLordLordListResponse(unsigned, const void* record, unsigned length)
{
    if (lords.replace(record, length, kLateCount))
        lordListValue = secondWord(record);
}

void CountryWarProcessor::processLordCityLordListResponse(unsigned, const void* record, unsigned length)
{
    // The lords go into a fixed array, so the count must be kept beside it. Value and count keep
    // their old contents when the record is refused.
    if (const std::optional<int> count = copyEntries<CountryLord>(record, length, cityLords.lords, kLateCount)) {
        cityLords.value = secondWord(record);
        cityLords.count = *count;
    }
}

void CountryWarProcessor::processLordAppointPlayerListResponse(unsigned, const void* record, unsigned length)
{
    lordCandidates.replace(record, length);
}

void CountryWarProcessor::processLordLordItemBroadInfo(unsigned, const void* record, unsigned length)
{
    const auto* change = readRecord<S2CCountryLord>(record, length);
    if (!change)
        return;
    lords.update(change->lord);
    // Walks the filled part of the array only, since entries past count may be left over from a
    // longer list.
    for (CountryLord& lord : std::span(cityLords.lords, static_cast<size_t>(cityLords.count)))
        if (lord.lordId == change->lord.lordId) {
            lord = change->lord;
            break;
        }
}

// --- Cups and seasons ---

void CountryWarProcessor::processCountryCupCupResponse(unsigned, const void* record, unsigned length)
{
    if (cups.replace(record, length, kLooseList))
        post(kCupsArrived);
}

void CountryWarProcessor::processCountryCupCampResponse(unsigned, const void* record, unsigned length)
{
    if (cupCamps.replace(record, length, kLooseList))
        post(kCupCampsArrived);
}

void CountryWarProcessor::processCountryCupLordResponse(unsigned, const void* record, unsigned length)
{
    if (cupLords.replace(record, length, kLooseList))
        post(kCupLordsArrived);
}

static bool isReceivedLater(const CountryAwardEntry& a, const CountryAwardEntry& b)
{
    // An award with isReceived 0 sorts before one with 1, so what can still be claimed stands at
    // the top.
    return a.isReceived < b.isReceived;
}

void CountryWarProcessor::processCountryWarRewardList(unsigned, const void* record, unsigned length)
{
    if (!seasonAwards.replace(record, length, kLooseList))
        return;
    // Sorted before the post, so listeners see the final order.
    seasonAwards.sort(isReceivedLater);
    post(kSeasonAwardsArrived);
}

void CountryWarProcessor::updateCountrywarAwardReceiveStatus(int awardId)
{
    // An unknown id changes nothing. The sort moves the marked award behind the unreceived ones,
    // so the pointer must not be used after it: it may then point to another award.
    if (CountryAwardEntry* award = seasonAwards.getById(awardId)) {
        award->isReceived = 1;
        seasonAwards.sort(isReceivedLater);
    }
}

void CountryWarProcessor::processCountryAwardRankingResponse(unsigned, const void* record, unsigned length)
{
    static constexpr CountedRecord kLayout { offsetof(S2CCountryAwardRanking, count), sizeof(S2CCountryAwardRanking),
        true };
    if (!seasonRanks.replace(record, length, kLayout))
        return;
    // The cast relies on the list having accepted the record with a head of this full size.
    seasonRanking = *static_cast<const S2CCountryAwardRanking*>(record);
    // The count is taken from the list, so that the head agrees with the entries held and not with
    // what the record states.
    seasonRanking.count = seasonRanks.getCount();
    post(kSeasonRankingArrived);
}

// --- Battles that go on ---

/// Smaller sorts first: the player's battles, those of the player's country, then by kind and age.
static auto battleOrder(const CountryBattleEntry& battle)
{
    // A battle has two players and two camps, and a match with either one is enough. The results
    // are negated because false sorts before true: a battle of the player's country with kind 2
    // and id 9 gives (true, false, 2, 9) and comes before a foreign one of kind 1 and id 3, (true,
    // true, 1, 3).
    const auto holds = [](const int32_t(&pair)[2], int value) { return pair[0] == value || pair[1] == value; };
    return std::tuple(!holds(battle.playerIds, player().role.playerId),
        !holds(battle.camps, player().getCountryWarSide()), battle.battleKind, battle.battleId);
}

static bool isBattleBefore(const CountryBattleEntry& a, const CountryBattleEntry& b)
{
    return battleOrder(a) < battleOrder(b);
}

void CountryWarProcessor::processCountryBattleList(unsigned, const void* record, unsigned length)
{
    if (battles.replace(record, length))
        battles.sort(isBattleBefore);
}

void CountryWarProcessor::processCountryBattleListAdd(unsigned, const void* record, unsigned length)
{
    static constexpr int kMostBattles = 99;
    const auto* arrived = readRecord<S2CCountryBattleEntry>(record, length);
    // With 99 battles held, a new one is dropped and no older one makes room for it.
    if (!arrived || battles.getCount() >= kMostBattles)
        return;
    battles.append(arrived->battle);
    battles.sort(isBattleBefore);
}

void CountryWarProcessor::processCountryBattleListRemove(unsigned, const void* record, unsigned length)
{
    if (const auto* gone = readRecord<S2CRemoved>(record, length))
        battles.remove(gone->removedId);
}

void CountryWarProcessor::processCountryNoticePublish(unsigned, const void* record, unsigned length)
{
    // Copies the head instead of demanding a full record, so a shorter notice is passed on too,
    // with zero in the fields it lacks.
    BigEventManager::getInstance()->pushNotice(copyHead<S2CNoticePublish>(record, length));
}

// --- Hired and lent heroes ---

void CountryWarProcessor::processCountryMercenaryHires(unsigned, const void* record, unsigned length)
{
    if (mercenaries.replace(record, length, kLooseList))
        post(kMercenariesArrived);
}

void CountryWarProcessor::processCountrySupportPoolHeros(unsigned, const void* record, unsigned length)
{
    if (supporters.replace(record, length, kLooseList))
        post(kSupportersArrived);
}

bool CountryWarProcessor::isMercenaryHero(int heroId) const
{
    // Looks through mercenaryPosts, not the mercenaries list filled above. The test for a positive
    // id keeps a query for hero 0 from matching a post whose heroId is 0.
    return heroId > 0
        && std::any_of(std::begin(mercenaryPosts), std::end(mercenaryPosts),
            [heroId](const MercenaryPostEntry& post) { return post.heroId == heroId; });
}
