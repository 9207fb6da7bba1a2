#pragma once

/// The logged-in player's state.
class User {
public:
    static User* sharedUser();
    static void purgeManager();

    /// The server's clock, kept as the difference to the device's.
    void setServerTime(int time);
    int getServerTime() const;

    /// 1 while the versus map is the current world, 0 on the country-war map and in the home city.
    void setStageType(int type) { stageType = type; }
    int getStageType() const { return stageType; }

private:
    int stageType = 0;
    int serverTime = 0; // when the server last sent it
    int localTime = 0; // the device's time at that moment
};
