#pragma once

/// The logged-in player's state.
class User {
public:
    static User* sharedUser();
    static void purgeManager();

    /// The server's clock, kept as the difference to the device's.
    void setServerTime(int time);
    int getServerTime() const;

private:
    int serverTime = 0; // when the server last sent it
    int localTime = 0; // the device's time at that moment
};
