/*
 * Keeps what belongs to the player's session: a clock that follows the server, the hero teams by
 * mission, the times of gifts and quiz, and log lines waiting to be sent. sharedUser() makes the
 * single instance on demand, and purgeManager() ends it. requestGameData() asks for the player's
 * data, and gameDataLoadFinish() then either renews the panels after a reconnection or sets the
 * timers and enters the manor. Adding and removing a hero act on currentMission, whereas clearing,
 * copying and comparing take a mission number.
 */
#include "Game/Framework/User.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/Renewal.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/IntegrationProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/GameDate.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/SteadyClock.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/base/Log.h"

static User* instance = nullptr;

User* User::sharedUser()
{
    if (!instance) {
        instance = new User;
        instance->setServerTime(TimeUtils::currentTime()); // the device's, until the server tells its own
    }
    return instance;
}

void User::purgeManager()
{
    // Pointers obtained from sharedUser() earlier are invalid from here on; the next call makes a
    // new object with default state.
    delete instance;
    instance = nullptr;
}

void User::setServerTime(int time)
{
    serverTime = time;
    localTime = steadyTime();
}

// The last known server time plus what has passed since: told 1000 when the local clock stood at
// 50, it gives 1015 when that clock reaches 65.
int User::getServerTime() const { return serverTime + (steadyTime() - localTime); }

int User::getMonthDay() const { return gameDateOf(getServerTime()).tm_mday; }

void User::setGameServerInfo(const char* host, int port)
{
    // Takes 32 characters at most and reads no further, even if the field has no terminator. A
    // null or empty host leaves the old one in place, while the port is set regardless.
    if (host && *host)
        gameServerHost.assign(host, strnlen(host, 32));
    gameServerPort = port;
}

BattleMapAttribute User::getBattleMapAttribute() const
{
    const GameOptions& options = *GameOptions::GetInst();
    const int rows = options.soldierRow, columns = options.soldierCol;
    // A slot is a cell divided by its soldiers: 100 wide with 5 columns gives 20. With a count of
    // 0 the size is 0, which avoids a division by zero.
    return {
        .cols = 11,
        .rows = 3,
        .cellWidth = options.chessGridWidth,
        .cellHeight = options.chessGridHeight,
        .anchorX = options.chessBoardAnchorX,
        .anchorY = options.chessBoardAnchorY,
        .soldierRows = rows,
        .soldierCols = columns,
        .soldierSlots = rows * columns,
        .slotWidth = columns ? options.chessGridWidth / columns : 0,
        .slotHeight = rows ? options.chessGridHeight / rows : 0,
    };
}

// --- Hero teams ---

static bool isMission(int mission) { return mission >= 0 && mission < User::kMissions; }
// A stored count of 9 is read as 5 and one of -1 as 0, so the loops over a team stay within its
// five places.
static int countOf(const DTOHeroMission& team) { return std::clamp<int>(team.count, 0, 5); }

const DTOHeroMission& User::getMission(int mission) const
{
    // Static because the method returns a reference, which has to outlive the call.
    static constexpr DTOHeroMission kEmpty {};
    return isMission(mission) ? missions[mission] : kEmpty;
}

int User::getDeployCountByMission(int mission) const { return countOf(getMission(mission)); }

int User::getMissionHeroIdByPos(int row, int column, int mission) const
{
    const DTOHeroMission& team = getMission(mission);
    for (int i = 0; i < countOf(team); ++i)
        if (team.rows[i] == row && team.columns[i] == column)
            return team.heroIds[i];
    // 0 can stand for an empty place because addMissionHeroIdAtPos() accepts positive ids only.
    return 0;
}

void User::clearMission(int mission)
{
    if (isMission(mission))
        missions[mission] = {};
}

void User::copyMission(int mission, DTOHeroMission& out) const
{
    // For a number that is no mission, out keeps what the caller had put there.
    if (isMission(mission))
        out = missions[mission];
}

void User::flushMission(int mission, const DTOHeroMission& team)
{
    if (isMission(mission))
        missions[mission] = team;
}

bool User::isMissionEqual(int mission, const DTOHeroMission& team) const
{
    // Without a team of its own to compare, a number that is no mission counts as equal.
    if (!isMission(mission))
        return true;
    const DTOHeroMission& own = missions[mission];
    if (countOf(own) != countOf(team))
        return false;
    // The order of the heroes does not matter: each own entry is searched for in the other team by
    // id, row and column together. As the counts are equal, finding all of them is enough,
    // provided that no entry occurs twice.
    for (int i = 0; i < countOf(own); ++i) {
        int j = 0;
        while (j < countOf(team)
            && (team.heroIds[j] != own.heroIds[i] || team.rows[j] != own.rows[i] || team.columns[j] != own.columns[i]))
            ++j;
        if (j == countOf(team))
            return false;
    }
    return true;
}

bool User::addMissionHeroIdAtPos(int heroId, int row, int column)
{
    if (heroId <= 0 || !isMission(currentMission))
        return false;
    DTOHeroMission& team = missions[currentMission];
    // The count is also the index of the next free place: with three heroes the new one goes to
    // index 3 and the count becomes 4.
    const int place = countOf(team);
    if (place >= 5) {
        showMessageWarn(477);
        return false;
    }
    team.heroIds[place] = heroId;
    team.rows[place] = row;
    team.columns[place] = column;
    team.count = place + 1;
    return true;
}

void User::removeMissionHeroId(int heroId)
{
    if (!isMission(currentMission))
        return;
    // The team is rebuilt from a copy so that later heroes move up without a gap: 7, 8, 9 without
    // 8 becomes 7, 9 with a count of 2. Just the first match is left out, and an unknown id
    // changes nothing.
    const DTOHeroMission old = missions[currentMission];
    DTOHeroMission team {};
    bool isRemoved = false;
    for (int i = 0; i < countOf(old); ++i) {
        if (!isRemoved && old.heroIds[i] == heroId) {
            isRemoved = true;
            continue;
        }
        team.heroIds[team.count] = old.heroIds[i];
        team.rows[team.count] = old.rows[i];
        team.columns[team.count] = old.columns[i];
        ++team.count;
    }
    if (isRemoved)
        missions[currentMission] = team;
}

bool User::hasHeroIdInMission(int mission, int heroId) const
{
    const DTOHeroMission& team = getMission(mission);
    for (int i = 0; i < countOf(team); ++i)
        if (team.heroIds[i] == heroId)
            return true;
    return false;
}

bool User::hasHeroTypeInMission(int heroType) const
{
    // An id for which no hero is found arrives as null and counts as not of this type.
    const auto isOfType = [heroType](const auto* hero) { return hero && hero->heroType == heroType; };
    const DTOHeroMission& team = getMission(currentMission);
    const int count = std::clamp<int>(team.count, 0, std::size(team.heroIds));
    return std::any_of(team.heroIds, team.heroIds + count, [&](int key) {
        // The ids of a mercenary team are keys into the heroes held by countryWar(), so they must
        // not be looked up in the player's own bag.
        if (currentMission == kMercenaryMission)
            return isOfType(countryWar().getMercenaryHeroByKeyID(key));
        return isOfType(heroBag().getHeroEntryById(key));
    });
}

static bool isOneOf(int value, std::initializer_list<int> values)
{
    return std::find(values.begin(), values.end(), value) != values.end();
}

bool User::isInCountryWarMission() const { return isOneOf(currentMission, { 2, 3, 4, 5, 6, 7, 9, 10, 11, 14 }); }

// Each of these numbers is also in the list above, so a new attack mission has to be added to
// both.
bool User::isInCountryWarAttackMission() const { return isOneOf(currentMission, { 2, 7, 10, 11, 14 }); }

// --- Free draws, surprise gifts and the quiz ---

bool User::isDrawCardFree(int kind) const
{
    const S2CDrawCardState& draws = player().drawCard;
    // Both times are on the server's clock. Kinds other than 0 and 2 give false.
    return (kind == 0 && getServerTime() >= draws.nextFreeCoinDraw)
        || (kind == 2 && getServerTime() >= draws.nextGoldDiscount);
}

void User::randomNextSuprise(int type)
{
    // Type 3 is the quiz, which has its own counter, time and range.
    if (type == 3)
        return randomNextAnswerProblem();
    if (type < 0 || type > 3)
        return;
    const GameOptions& options = *GameOptions::GetInst();
    // The counters of types 0 to 2 are found by adding the type, so they must stay next to each
    // other from kCounterSurprise on.
    if (player().getCounter(kCounterSurprise + type) > 0)
        nextSupriseTimes[type] = getServerTime() + HelperUtils::Random(options.minSupriseTime, options.maxSupriseTime);
    else
        nextSupriseTimes[type] += 10;
}

int User::getNextSupriseTime(int type) const
{
    if (type == 3)
        return nextQuizTime;
    return type >= 0 && type < 3 ? nextSupriseTimes[type] : 0;
}

void User::randomNextAnswerProblem()
{
    const GameOptions& options = *GameOptions::GetInst();
    // With a counter below 1 the quiz time stays as it was.
    if (player().getCounter(kCounterQuiz) >= 1)
        nextQuizTime = getServerTime() + HelperUtils::Random(options.minAnswerTime, options.maxAnswerTime);
}

void User::clearCountryWarTask() { campTask = hireTask = fightTask = {}; }

// --- Lines for the server ---

#pragma pack(push, 4)
struct RequestClientLog {
    int32_t id = 176;
    char line[64];
};
// 4 bytes of id and 64 of text, without padding.
static_assert(sizeof(RequestClientLog) == 68);
#pragma pack(pop)

void User::addClientLog(const char* tag, const char* text)
{
    if (!text || !*text)
        return;
    std::string line = text;
    // 63 characters are the most that fit into the record's 64 with a terminator. A tag of 3 and a
    // text of 70 make 74 with the colon, and the last 11 are cut.
    if (tag && *tag)
        line = (std::string(tag) + ":" + text).substr(0, 63);
    clientLog.push_back(std::move(line));
}

void User::checkClientLog()
{
    for (const std::string& line : clientLog) {
        // A new record for each line, so nothing of a longer line is left behind a shorter one.
        RequestClientLog request {};
        setFieldTerminated(request.line, line);
        sendRecord(request);
    }
    clientLog.clear();
}

// --- After the login ---

void User::requestGameData()
{
    engine::log("User::requestGameData");
    campaign().requestDuplicateData();
    heroBag().requestAllHeros();
    heroBag().requestAllSouls();
    itemBag().requestAllItems();
    propBag().requestAllMagicItems();
    player().requestRoleGuideSync();
    player().requestMissionData();
    ActivityProcessor::sharedActivityProcessor()->requestNewActivity();
    arena().requestEnterArena();
    guild().requestGuildTechList();
    guild().requestGuildGiftList();
    player().requestCountrySituationRequest();
    player().requestInviteList();
    itemBag().requestAllPieces();
    IntegrationProcessor::sharedIntegrationProcessor()->requestIntegrationInfo();
    // Captures nothing and looks the player up when it runs, since the session may have changed
    // during the delay.
    const auto askForDelivery = [] {
        if (player().role.playerId != 0) // else he has left again
            mall().requestThirdPartyManualReceive();
    };
    HelperUtils::performFuntionDelay(GameManager::getInstance()->getRootScene(), askForDelivery, 2, 0);
}

void User::gameDataLoadFinish()
{
    // The flag is cleared as it is read, so it serves for one reconnection and the next login
    // takes the full path below.
    if (std::exchange(isReconnected, false)) { // he stays where he is
        post(kEconomyChanged);
        return renewPanels();
    }
    // The timers depend on the player's counters and are therefore set here, when the data is in,
    // and not in requestGameData().
    for (int type = 0; type < 3; ++type)
        randomNextSuprise(type);
    randomNextAnswerProblem();
    GameManager::getInstance()->loadStage(kManorStage, kLoginStage);
    player().onPlayerLogin();
}
