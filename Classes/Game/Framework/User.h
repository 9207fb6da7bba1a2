#pragma once

#include "Game/Framework/HeroMission.h"

#include <deque>
#include <string>

inline constexpr int kWorldMap = 0, kVersusMap = 1; // stage types

/// The board of a battle, in pixels where it is no count.
struct BattleMapAttribute {
    int cols;
    int rows;
    int cellWidth;
    int cellHeight;
    int anchorX;
    int anchorY;
    int soldierRows; // per cell
    int soldierCols;
    int soldierSlots;
    int slotWidth;
    int slotHeight;
};

/// The logged-in player's state.
class User {
public:
    static constexpr int kMissions = 16;

    static User* sharedUser();
    static void purgeManager();
    virtual ~User() = default;

    virtual int getServerID() const { return serverId; }
    virtual void setServerID(int id) { serverId = id; }
    virtual std::string getServerName() const { return serverName; }
    virtual void setServerName(std::string name) { serverName = std::move(name); }
    virtual int getServerIId() const { return serverIId; }
    virtual void setServerIId(int id) { serverIId = id; }
    virtual float getRenderTime() const { return renderTime; }
    virtual void setRenderTime(float time) { renderTime = time; }
    /// 0 campaign stage, 1 friend, 2 arena, 3 special stage, 4 capture, 5 convoy, 6 barbarian, 7 transfer robbery,
    /// 8 gathering robbery, 10 bandit, 11 contest, 12 versus capture, 13 encampment robbery, 14 nation fight,
    /// 1024 watching, 2048 mercenary borrow.
    virtual int getCurrentBattleType() const { return currentBattleType; }
    virtual void setCurrentBattleType(int type) { currentBattleType = type; }
    virtual int getMinisterParam() const { return ministerParam; }
    virtual void setMinisterParam(int param) { ministerParam = param; }
    virtual bool getLogonTrigger() const { return logonTrigger; }
    virtual void setLogonTrigger(bool on) { logonTrigger = on; }
    virtual int getConvoyIDParam() const { return convoyIDParam; }
    virtual void setConvoyIDParam(int id) { convoyIDParam = id; }
    /// Whether the player attacks in a robbery.
    virtual bool getIsRobber() const { return isRobber; }
    virtual void setIsRobber(bool on) { isRobber = on; }
    virtual int getRobIDParam() const { return robIDParam; }
    virtual void setRobIDParam(int id) { robIDParam = id; }
    /// Whether the player defends in a capture.
    virtual bool getIsCaptureProtect() const { return isCaptureProtect; }
    virtual void setIsCaptureProtect(bool on) { isCaptureProtect = on; }
    virtual int getGatherResId() const { return gatherResId; }
    virtual void setGatherResId(int id) { gatherResId = id; }
    virtual int getWatcherType() const { return watcherType; }
    virtual void setWatcherType(int type) { watcherType = type; }
    virtual int getChatChannel() const { return chatChannel; }
    virtual void setChatChannel(int channel) { chatChannel = channel; }
    virtual int getHeroListSoldierTab() const { return heroListSoldierTab; }
    virtual void setHeroListSoldierTab(int tab) { heroListSoldierTab = tab; }
    virtual int getHeroListCountryTab() const { return heroListCountryTab; }
    virtual void setHeroListCountryTab(int tab) { heroListCountryTab = tab; }
    virtual int getHeroListQualityTab() const { return heroListQualityTab; }
    virtual void setHeroListQualityTab(int tab) { heroListQualityTab = tab; }
    virtual bool getWillPlayerLevelUpEffect() const { return willPlayerLevelUpEffect; }
    virtual void setWillPlayerLevelUpEffect(bool on) { willPlayerLevelUpEffect = on; }
    virtual bool getWillFinshTaskEffect() const { return willFinshTaskEffect; }
    virtual void setWillFinshTaskEffect(bool on) { willFinshTaskEffect = on; }
    virtual bool getIsCaptureConsecBattle() const { return isCaptureConsecBattle; }
    virtual void setIsCaptureConsecBattle(bool on) { isCaptureConsecBattle = on; }
    /// A defence that waits; it becomes the running one when a battle ends.
    virtual bool getIsCaptureWaitingProtect() const { return isCaptureWaitingProtect; }
    virtual void setIsCaptureWaitingProtect(bool on) { isCaptureWaitingProtect = on; }
    virtual int getOpenMagicItemType() const { return openMagicItemType; }
    virtual void setOpenMagicItemType(int type) { openMagicItemType = type; }

    /// The server's clock, kept as the difference to one that nobody can set.
    void setServerTime(int time);
    int getServerTime() const;
    int getMonthDay() const;
    void setServerDay(int day) { serverDay = day; }
    int getServerDay() const { return serverDay; }
    void setCountryCup(int cup) { countryCup = cup; }
    int getCountryCup() const { return countryCup; }
    void setServerWeekStartTimestamp(int time) { serverWeekStart = time; }
    int getServerWeekStartTimestamp() const { return serverWeekStart; }

    /// 0 world map and home city, 1 versus map.
    void setStageType(int type) { stageType = type; }
    int getStageType() const { return stageType; }
    void updateRenderTime(float dt) { renderTime += dt; }
    BattleMapAttribute getBattleMapAttribute() const;

    void setGameServerInfo(const char* host, int port);
    std::string getGameServerIP() const { return gameServerHost; }
    int getGameServerPort() const { return gameServerPort; }

    // Hero teams. Without an index an operation works on the current one.
    void setMissionType(int mission) { currentMission = mission; }
    int getMissionType() const { return currentMission; }
    const DTOHeroMission& getMission(int mission) const;
    int getDeployCount() const { return getDeployCountByMission(currentMission); }
    int getDeployCountByMission(int mission) const;
    int getMissionHeroIdByPos(int row, int column) const { return getMissionHeroIdByPos(row, column, currentMission); }
    int getMissionHeroIdByPos(int row, int column, int mission) const; // 0 when nobody stands there
    void clearMission(int mission);
    void copyMission(int mission, DTOHeroMission& out) const;
    void flushMission(int mission, const DTOHeroMission& team);
    /// The order of the heroes does not count.
    bool isMissionEqual(int mission, const DTOHeroMission& team) const;
    bool addMissionHeroIdAtPos(int heroId, int row, int column);
    void removeMissionHeroId(int heroId);
    bool hasHeroIdInMission(int mission, int heroId) const;
    bool hasHeroTypeInMission(int heroType) const;
    bool isMissionNeedSoldiers() const { return false; }
    bool isInCountryWarMission() const;
    bool isInCountryWarAttackMission() const;

    // Free draws, surprise gifts and the quiz
    bool isDrawCardFree(int kind) const;
    void randomNextSuprise(int type);
    int getNextSupriseTime(int type) const; // type 3 is the quiz
    void randomNextAnswerProblem();
    int getNextAnswerProblemTime() const { return nextQuizTime; }

    // Where the country-war guide sends the player next
    struct CityTask {
        bool isActive = false;
        int cityId = -1;
    };
    void clearCountryWarTask();
    void activeCountryWarTaskHire(int cityId) { hireTask = { true, cityId }; }
    void activeCountryWarTaskCamp(int cityId) { campTask = { true, cityId }; }
    void activeCountryWarTaskFight(int cityId) { fightTask = { true, cityId }; }

    /// Lines for the server, sent by checkClientLog().
    void addClientLog(const char* tag, const char* text);
    void checkClientLog();

    /// Asks for everything that the game needs after a login; gameDataLoadFinish() follows with the last answer.
    void requestGameData();
    void gameDataLoadFinish();
    bool isReconnected = false; // until the last answer: it leads home only after a login

    int zoneFlags[8] = { 1, 1, 1, 1, 1, 1, 1, 1 }; // above 0: the camp takes new players
    CityTask campTask;
    CityTask hireTask;
    CityTask fightTask;

private:
    int serverId = -1;
    std::string serverName;
    int serverIId = -1;
    float renderTime = 0;
    int currentBattleType = 0;
    int ministerParam = -1;
    bool logonTrigger = false;
    int convoyIDParam = -1;
    bool isRobber = false;
    int robIDParam = -1;
    bool isCaptureProtect = false;
    int gatherResId = 0;
    int watcherType = 0;
    int chatChannel = 0;
    int heroListSoldierTab = 4;
    int heroListCountryTab = 10;
    int heroListQualityTab = 6;
    bool willPlayerLevelUpEffect = false;
    bool willFinshTaskEffect = false;
    bool isCaptureConsecBattle = false;
    bool isCaptureWaitingProtect = false;
    int openMagicItemType = -1;

    int serverTime = 0; // when the server last sent it
    int localTime = 0; // the steady clock at that moment
    int serverDay = 0;
    int countryCup = 0;
    int serverWeekStart = 0;
    int stageType = 0;

    int currentMission = 0;
    DTOHeroMission missions[kMissions] {};

    int nextQuizTime = 0;
    int nextSupriseTimes[3] = {};

    std::string gameServerHost;
    int gameServerPort = 0;
    std::deque<std::string> clientLog;
};

inline User& user() { return *User::sharedUser(); }
/// Seconds since 1970 by the server's clock.
inline int serverNow() { return user().getServerTime(); }
inline bool isOnVersusMap() { return user().getStageType() == kVersusMap; }
