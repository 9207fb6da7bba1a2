/*
 * Holds the rules and texts of convoys apart from the panels that show them. The first part
 * answers questions about the player's group from the shared convoys() state, the second decides
 * whether a convoy may start and what its captain is asked, and the third computes route, clock
 * and yield. Most functions only return a value; the require functions and mayStartConvoy() can
 * also show the player a tip.
 */
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"

#include "Game/Data/Columns.h"
#include "Game/Data/Figure.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarConvoyTroop.h"

static constexpr int kGoldCart = 1; // a task's style

// --- The player's group

bool isInConvoyGroup() { return convoys().ownGroup.groupId > 0; }

bool isConvoyCaptain() { return war::isPlayer(convoys().getCaptainIdInMembers(convoys().ownGroup.members)); }

int convoyGroupFrame(bool isInGroup, bool isCaptain, bool isUnderWay)
{
    static constexpr int kAlone = 0, kCaptain = 10, kMember = 20, kUnderWay = 5;
    // A captain under way gets 10 + 5 = 15, a member at rest 20. Outside a group isCaptain is
    // ignored.
    return (!isInGroup ? kAlone : isCaptain ? kCaptain : kMember) + (isUnderWay ? kUnderWay : 0);
}

std::string groupOpCaption(ConvoyGroupOp operation)
{
    // Creating a group and inviting have no entry, so they yield an empty caption.
    static constexpr std::pair<ConvoyGroupOp, int> kCaptions[]
        = { { kJoinGroup, 1241 }, { kLeaveGroup, 1242 }, { kDismissGroup, 1243 }, { kKickOut, 1246 } };
    for (const auto& [known, text] : kCaptions)
        if (known == operation)
            return gameText(text);
    return "";
}

int groupOpResultText(int requestId, bool isDone)
{
    static constexpr struct {
        int requestId, done, failed;
    } kTexts[] = {
        { kCreateGroupRequest, 1263, 1264 },
        { kDismissGroupRequest, 1269, 1270 },
        { kJoinGroupRequest, 1265, 1266 },
        { kLeaveGroupRequest, 1267, 1268 },
        { kKickOutRequest, 1271, 1272 },
    };
    for (const auto& texts : kTexts)
        if (texts.requestId == requestId)
            return isDone ? texts.done : texts.failed;
    return 0;
}

bool requireLeaderPeerage(int peerage)
{
    static constexpr int kHighestBarredPeerage = 71; // a constant of the game
    static constexpr int kPeerageNeededFormat = 536;
    // The game's constant is the highest peerage still refused, so the needed one lies one above:
    // a value of 9 asks for 10.
    const int needed = Figure::getInstance()->getInitValue(kHighestBarredPeerage) + 1;
    if (peerage >= needed)
        return true;
    // Without a row for the needed peerage the answer is still no, but without a tip.
    if (const auto* row = findConfig<PeerageConfig>(needed))
        showMessageWarnFormat(kPeerageNeededFormat, needed, row->name);
    return false;
}

bool requireFreePlace(int memberCount)
{
    static constexpr int kFullText = 1273;
    return require(memberCount < kConvoyPlaces, kFullText);
}

// --- Starting a convoy

bool mayStartConvoy(const ConvoyTaskConfig& task)
{
    static constexpr int kNoGroupText = 1247, kNotCaptainText = 1248, kTooLittleGoldText = 1260, kNoTokenText = 1049;
    // The chain stops at the first condition that fails, so the player gets one tip at most. Gold
    // matters only for the gold cart.
    return CountryManager::getInstance()->isCountryWarStateConvoyable() // also not while his own is under way
        && require(isInConvoyGroup(), kNoGroupText) && require(isConvoyCaptain(), kNotCaptainText)
        && require(task.style != kGoldCart || player().attributes.gold >= task.consume, kTooLittleGoldText)
        && require(countTokens(kConvoyToken) > 0, kNoTokenText);
}

static std::string joinNames(std::span<const std::string> names)
{
    std::string joined;
    for (const std::string& name : names)
        joined += (joined.empty() ? "" : ",") + name;
    return joined;
}

std::string convoyStartQuestion(const ConvoyTaskConfig& task, std::span<const GroupMemberMain> members)
{
    static constexpr int kAloneText = 1261, kTogetherFormat = 495, kNotReadyFormat = 496;
    std::vector<std::string> ready, notReady;
    for (const GroupMemberMain& member : members) {
        // An id below 1 is an empty place and goes into neither list.
        if (member.playerId < 1)
            continue;
        const bool lacksGold = task.style >= kGoldCart && member.gold < task.consume;
        const bool isReady = member.convoyTokens > 0 && member.isBusy != 1 && !lacksGold;
        (isReady ? ready : notReady).emplace_back(engine::fieldText(member.name));
    }
    // A single member who is not ready changes the question: it then names only those who hold the
    // convoy back.
    if (!notReady.empty())
        return formatText(kNotReadyFormat, joinNames(notReady));
    // The first ready name is left out as the captain's own, so he has to lead the member list.
    // Ready members A, B and C give "B,C"; a single one gives the text for going alone.
    return ready.size() > 1 ? formatText(kTogetherFormat, joinNames(std::span(ready).subspan(1)))
                            : gameText(kAloneText);
}

// --- On the road

const ConvoyTaskConfig* findConvoyTask(int kind) { return kind > 0 ? findConfig<ConvoyTaskConfig>(kind - 1) : nullptr; }

std::string convoyRoute(int startCity, int targetCity)
{
    static constexpr int kRouteFormat = 501;
    const auto *start = findConfig<CityConfig>(startCity), *target = findConfig<CityConfig>(targetCity);
    return start && target ? formatText(kRouteFormat, start->name, target->name) : "";
}

std::string convoyCargo(int remaining) { return formatted("%d/%d", remaining, kConvoyLoads); }

// With 50 of 200 seconds left this gives 100 - 25 = 75. It is not clamped: past the end it rises
// above 100.
double ConvoyClock::percent(int now) const { return duration == 0 ? 100 : 100 - secondsLeft(now) * 100.0 / duration; }

ConvoyClock convoyClock(const ConvoyMovement& movement, int now)
{
    // A start at 1000, a duration of 300 and 40 held seconds end at 1340. While the convoy is
    // held, both the end and now grow by a second each second, so the time left stands still.
    return { movement.startTime + movement.duration + convoyHeldSeconds(movement, now), movement.duration };
}

ConvoyClock convoyClock(const ConvoyInfo& convoy)
{
    if (const ConvoyMovement* movement = findMovement(convoy))
        return convoyClock(*movement, serverNow());
    // Without a movement there are no held seconds to add, so the end follows from the record
    // alone.
    return { convoy.startTime + convoy.duration, convoy.duration };
}

std::optional<ConvoyYield> convoyYield(const ConvoyInfo& convoy)
{
    const ConvoyTaskConfig* task = findConvoyTask(convoy.task);
    const auto* level = findConfig<ConvoyAwardConfig>(convoy.level);
    // Kinds count from 1 and the award array from 0, so a kind equal to its size is the last valid
    // one. The exploit array is read at the same index and must be as long.
    if (!task || !level || convoy.task > std::ssize(level->award))
        return std::nullopt;
    const auto share = [&convoy](int64_t flat, int64_t byLevel) {
        // Flat 100, level part 300 and 60 percent give 240; a bonus of 50 percent makes it 360.
        // Fractions are dropped twice, here by the integer division and again after the bonus.
        const int64_t carried = convoy.awardPercent * (flat + byLevel) / 100;
        return truncate((static_cast<float>(convoy.bonusPercent) / 100 + 1) * static_cast<float>(carried));
    };
    return ConvoyYield { share(task->awardExt, level->award[convoy.task - 1]),
        share(task->exploitExt, level->exploit[convoy.task - 1]) };
}
