/*
 * Keeps the client's picture of the nations, their officials, members, log and store, and carries
 * the duels for posts. init() ties record numbers to handlers; a handler stores its record and, in
 * most cases, posts a message so that listeners read the new state. Requests leave the stored
 * lists alone, which change when the server's records arrive. Duel records go to the two deploy
 * lists of heroBag() instead, and the enemy's dispatch opens the battle stage. Several lookups
 * hand out pointers into the stored lists rather than copies.
 */
#include "Game/Protocol/NationProcessor.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

#include <tuple>

// Ties each record number to its handler. The peerage handlers, 265 to 268, are defined in
// NationPeerage.cpp.
const Incoming<NationProcessor> NationProcessor::kIncoming[] = {
    { 260, &NationProcessor::processNationEntryList },
    { 261, &NationProcessor::processOfficialList },
    { 262, &NationProcessor::processNationSync },
    { 263, &NationProcessor::processOfficialSync },
    { 264, &NationProcessor::processNationOfficialAppointPlayerListResponse },
    { 265, &NationProcessor::processNationPeerageCountResponse },
    { 266, &NationProcessor::processNationPeeragePlayerResponse },
    { 267, &NationProcessor::processNationPeeragePortraitChange },
    { 268, &NationProcessor::processNationPeerageTaskList },
    { 310, &NationProcessor::processNationLogResponse },
    { 311, &NationProcessor::processMemberList },
    { 315, &NationProcessor::processCountrySurpriseSync },
    { 316, &NationProcessor::processNationStoreGoodsList },
    { 318, &NationProcessor::processNationScoreInfoSync },
    { 351, &NationProcessor::processSelfDispatchHeros },
    { 352, &NationProcessor::processOtherDispatchHeros },
    { 353, &NationProcessor::processSelfDeployHeros },
    { 354, &NationProcessor::processOtherDeployHeros },
};

NationProcessor* NationProcessor::sharedNationProcessor() { return shared(); }

int NationProcessor::init()
{
    // Has to come before the registration, since clear() unregisters the same table and would
    // otherwise take the handlers away again.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void NationProcessor::clear()
{
    // Of the stored lists only the candidates are emptied here. The others keep their entries
    // until a new record replaces them.
    candidates.clear();
    unregisterIncoming(kIncoming);
}

// --- Requests ---

void NationProcessor::requestEvolutionLevelUp() { sendWords(299, 0); }

void NationProcessor::requestNationAnnounce(const char* text)
{
    RequestNationAnnounce request {};
    // A null text is sent as an empty announcement.
    setField(request.announcement, text ? text : "");
    sendRecord(request);
}

void NationProcessor::requestNationLog() { sendWords(365, 0); }

void NationProcessor::requestMemberList() { sendWords(366, 0); }

void NationProcessor::requestMemberLock(int playerId) { sendWords(367, playerId); }

void NationProcessor::requestMemberOpen(int playerId) { sendWords(368, playerId); }

void NationProcessor::requestNationStoreData() { sendWords(371, 0); }

void NationProcessor::requestBuyNationStoreItem(int goodsId) { sendWords(372, goodsId); }

void NationProcessor::requestNationScoreInfo(int camp) { sendWords(373, camp); }

void NationProcessor::requestNationOfficialCantonOpen(int cityId) { sendWords(300, cityId); }

void NationProcessor::requestNationOfficialCantonCancel(int cityId) { sendWords(301, cityId); }

void NationProcessor::requestNationOfficialApplyRequest(int postId) { sendWords(302, postId); }

void NationProcessor::requestNationOfficialResignRequest() { sendWords(303, 0); }

void NationProcessor::requestNationOfficialAppointPlayerList() { sendWords(304, 0); }

void NationProcessor::requestNationOfficialAppointRequest(int playerId, int postId)
{
    // The post goes first and the player second, the reverse of the parameters.
    sendWords(305, postId, playerId);
}

void NationProcessor::requestNationOfficialDismissRequest(int postId) { sendWords(306, postId); }

void NationProcessor::requestNationOfficialReplace(int postId) { sendWords(307, postId); }

void NationProcessor::requestChallenge(int postId)
{
    sendWords(437, postId);
    // Set when the challenge is sent, ahead of the enemy's dispatch record that loads the battle
    // stage.
    user().setCurrentBattleType(kNationBattle);
}

void NationProcessor::requestCancelChallenge() { sendWords(438); }

void NationProcessor::requestFinishDeploy() { sendDeploy(439, 0); }

void NationProcessor::requestPvPBattleRetreat() { sendWords(440, 0); }

// --- Answers ---

void NationProcessor::processNationEntryList(unsigned, const void* record, unsigned length)
{
    // Copies as many nations as the record holds, so the member array must be at least that long.
    // No message is posted for this list.
    if (const auto* arrived = readRecord<S2CNationEntries>(record, length))
        std::copy(std::begin(arrived->nations), std::end(arrived->nations), nations);
}

void NationProcessor::processNationSync(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CNation>(record, length);
    if (!arrived)
        return;
    // A camp outside the known range gives null and its entry is dropped, while the announcement
    // is still taken and the message posted.
    if (NationEntry* nation = getNationEntryByCamp(arrived->nation.camp))
        *nation = arrived->nation;
    std::copy(std::begin(arrived->announcement), std::end(arrived->announcement), announcement);
    post(kNationChanged);
}

void NationProcessor::processOfficialList(unsigned, const void* record, unsigned length)
{
    officials.replace(record, length);
}

void NationProcessor::processOfficialSync(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2COfficial>(record, length);
    // update() tells how many entries it changed, and the message goes out once for each. An
    // unreadable record counts as 0 and posts nothing.
    for (int updated = arrived ? officials.update(arrived->official) : 0; updated > 0; --updated)
        post(kOfficialsChanged);
}

void NationProcessor::processNationOfficialAppointPlayerListResponse(unsigned, const void* record, unsigned length)
{
    if (candidates.replace(record, length))
        post(kOfficialCandidatesArrived);
}

void NationProcessor::processNationLogResponse(unsigned, const void* record, unsigned length)
{
    if (log.replace(record, length, kLooseList))
        post(kNationLogArrived);
}

/// Smaller sorts first: who is online, then by post, then who was there last.
static auto memberOrder(const NationMemberEntry& member)
{
    // False sorts before true, so each test names what should come later. Someone online with
    // officialType 3 precedes someone online with type 0, who precedes anyone offline. The login
    // time is negated to put the latest first, and widened before that because the lowest 32-bit
    // value has no positive counterpart.
    return std::tuple(
        member.isOnline != 1, member.officialType == 0, member.officialType, -int64_t { member.lastLogin });
}

void NationProcessor::processMemberList(unsigned, const void* record, unsigned length)
{
    // This record has its count at byte 8 in a head of 12 bytes, so the layout is passed along.
    if (!members.replace(record, length, { .countAt = 8, .head = 12 }))
        return;
    members.sort(
        [](const NationMemberEntry& a, const NationMemberEntry& b) { return memberOrder(a) < memberOrder(b); });
    post(kNationMembersArrived);
}

void NationProcessor::processNationStoreGoodsList(unsigned, const void* record, unsigned length)
{
    if (storeGoods.replace(record, length))
        post(kNationStoreArrived);
}

void NationProcessor::processCountrySurpriseSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readHead<S2CCountrySurprise>(record, length)) {
        countrySurprise = *arrived;
        post(kCountrySurpriseChanged);
    }
}

// --- Duels. Their lists have no fixed length. ---

void NationProcessor::processSelfDispatchHeros(unsigned, const void* record, unsigned length)
{
    // Dispatch and deploy records of the player's side fill the same list, so the later one
    // replaces the earlier. Neither posts a message.
    heroBag().selfDeployList.replace(record, length, false, true);
}

void NationProcessor::processSelfDeployHeros(unsigned, const void* record, unsigned length)
{
    heroBag().selfDeployList.replace(record, length, false, true);
}

void NationProcessor::processOtherDispatchHeros(unsigned, const void* record, unsigned length)
{
    // The enemy's dispatch is what starts the battle on screen. The list is filled first, so the
    // stage can find the enemy's heroes, and a record that could not be taken loads nothing.
    if (heroBag().enemyDeployList.replace(record, length, false, true))
        GameManager::getInstance()->loadStage(kBattleStage);
}

void NationProcessor::processOtherDeployHeros(unsigned, const void* record, unsigned length)
{
    // Unlike the dispatch, this loads no stage and only tells listeners that the enemy's
    // deployment has arrived.
    if (heroBag().enemyDeployList.replace(record, length, false, true))
        post(kBattleDeployed);
}

// --- Lookups ---

NationEntry* NationProcessor::getNationEntryByCamp(int camp)
{
    // Camps count from 1 and the array from 0, so camp 1 is nations[0]. Camp 0 or one past the
    // last gives null, which callers must check.
    return camp >= 1 && camp <= static_cast<int>(std::size(nations)) ? &nations[camp - 1] : nullptr;
}

template <class Test>
static void appendOfficials(EntryList<OfficialEntry, 500>& officials, std::vector<OfficialEntry*>& list, Test isWanted)
{
    // Adds to the caller's list without emptying it, so results of several calls can be gathered.
    // The pointers lead into officials itself: changes through them alter the stored entry, and
    // they should not be kept past the next list from the server.
    for (OfficialEntry& official : officials)
        if (isWanted(official))
            list.push_back(&official);
}

void NationProcessor::getOfficialEntryByCamp(int camp, std::vector<OfficialEntry*>& list)
{
    appendOfficials(officials, list, [camp](const OfficialEntry& official) { return official.camp == camp; });
}

void NationProcessor::getCentralOfficialEntryByCamp(int camp, std::vector<OfficialEntry*>& list)
{
    // Only posts above kGovernor count as central, so the governors themselves are left out.
    appendOfficials(officials, list,
        [camp](const OfficialEntry& official) { return official.camp == camp && official.officialType > kGovernor; });
}

void NationProcessor::getOfficialEntryByCityId(int cityId, std::vector<OfficialEntry*>& list)
{
    appendOfficials(officials, list, [cityId](const OfficialEntry& official) { return official.cityId == cityId; });
}

OfficialEntry* NationProcessor::getOfficialEntryByPlayerId(int playerId)
{
    const auto found = std::find_if(officials.begin(), officials.end(),
        [playerId](const OfficialEntry& official) { return official.playerId == playerId; });
    // Null means that the player holds no post in the stored list.
    return found == officials.end() ? nullptr : found;
}

// Uses the same limit as the central officials: a governor may not, the posts above may.
bool NationProcessor::isMeCantonable() const { return player().attributes.officialType > kGovernor; }

int NationProcessor::getCantonCount(int camp) const
{
    const auto& cities = countryWar().cities;
    return static_cast<int>(std::count_if(cities.begin(), cities.end(), [camp](const CountryCity& city) {
        // Counts by who holds the city now. The canton flag alone is not enough: a city of another
        // kind is left out even with the flag set.
        return city.holderCamp == camp && city.isCanton == 1
            && (city.cityKind == kCapitalCity || city.cityKind == kCantonCity);
    }));
}

std::string NationProcessor::getOfficialName(int officialType) const
{
    const auto* config = findConfig<OfficialTypeConfig>(officialType);
    // An unknown type gets the shared text for none, so callers can show the result without a
    // check.
    return config ? config->name : gameText(kNoneText);
}

std::string NationProcessor::getOfficialName(int officialType, int cityId) const
{
    static constexpr int kNationScope = 1, kCityScope = 2;
    const auto* config = findConfig<OfficialTypeConfig>(officialType);
    // A post of the whole nation needs no city, so cityId is ignored here.
    if (config && config->scope == kNationScope)
        return config->name;
    // A city post is shown as the city's name, a hyphen and the post's name. An unknown city, like
    // any other scope, falls through to the text for none.
    if (config && config->scope == kCityScope)
        if (const auto* city = findConfig<CityConfig>(cityId))
            return city->name + "-" + config->name;
    return gameText(kNoneText);
}

bool NationProcessor::isNationOfficialReplacable(int fighting, int exploit) const
{
    // These are the numbers under which the constants are looked up, not percentages themselves.
    static constexpr int kFightingPercent = 69, kExploitPercent = 70; // constants of the game
    const auto isBelow = [](int value, int base, int percent) {
        // The base is widened before multiplying, because 30,000,000 at 80 percent passes through
        // 2,400,000,000, more than a 32-bit int holds. A value equal to the limit is enough.
        return value < int64_t { base } * Figure::getInstance()->getInitValue(percent) / 100;
    };
    // The first failed condition decides the text, in the order letter, fighting, exploit. A
    // player who lacks both the letter and the exploit is told only about the letter. 0 stands for
    // no refusal.
    const int refusal = propBag().getItemCount(kChallengeLetter) < 1                          ? 933
        : isBelow(player().calculateTotalDeployHeroFighting(), fighting, kFightingPercent)    ? 931
        : isBelow(player().getEconomyByType(kAwardMoney, kExploit), exploit, kExploitPercent) ? 932
                                                                                              : 0;
    // The check itself shows the warning, so call it when the player acts and not merely to draw a
    // button.
    if (refusal != 0)
        showMessageWarn(refusal);
    return refusal == 0;
}
