#pragma once

#include "Game/Framework/GameStage.h"
#include "sample/server/DirectServer.h"
#include "sample/server/Player.h"
#include "tests/support/DrawingCheck.h"
#include "tests/support/UiTest.h"

#include <set>

/// The sample's player in his home city, with the stand-in server answering. Each gesture of UiTest is a step: it waits
/// until its widget can be touched, and afterwards for the answers and the animations; then the look is checked.
///
///     tap("btn_mail");
///     tap(row("list_mails", 0));
///     tap("btn_get");
///     EXPECT_EQ(player().attributes.gold, 5100);
///
/// With PICTURES=folder in the environment each step leaves a picture there.
class Journey : public UiTest {
protected:
    static constexpr double kPatience = 30; // seconds of the game

    enum class Account { Player, Newcomer }; // the second makes a role at his first login

    explicit Journey(Account who = Account::Player)
        : account(who)
    {
        enterGame();
    }
    ~Journey() override { leaveGame(); }

    /// A step without a finger, after the test has done something itself: waits as after a tap, and checks the look.
    void look(const std::string& what = "look");
    /// Runs frames until this holds, then looks. False, and a failure, when it has not after so many seconds.
    bool waitUntil(const std::function<bool()>& holds, double seconds = kPatience);
    bool waitForPanel(int kind, double seconds = kPatience);
    bool waitForStage(int stage, double seconds = kPatience);
    /// Frame by frame; then looks.
    void wait(double seconds);
    /// Both clocks jump, as if the phone had lain aside: hours cost nothing. Then one tick comes, and it looks.
    void skip(int seconds);
    /// Through the loading screen, for journeys that begin elsewhere.
    void goToStage(int stage);
    /// Closes all windows, also those that opened by themselves.
    void closeWindows();
    bool isInStage(int stage) const;

    /// The server's side of the player: player().earn(kGold, 100), player().find<sample::Heroes>().
    sample::Player& player() { return *server->getLastPlayer(); }
    bool logged(std::string_view part) const;
    /// By taps from the logo to the home city, as the sample's player or with the account that the phone remembers.
    /// Or only until this widget can be tapped.
    void walkIn(const char* until = nullptr);
    /// Ends the client and enters the game again. The phone's folder and the server's state stay.
    void restartClient();

    std::optional<sample::DirectServer> server;
    Account account; // who enters the game next

    // For the sweep.
    void enterGame();
    void leaveGame();
    void runFrame(double seconds) override;
    void beforeGesture(const std::function<bool()>& isPossible) override;
    void afterGesture(const std::string& what) override;
    /// Until the server has answered, no stage is loading, and what opened has come to rest.
    void settle();
    void checkFirstFrame(const std::string& what);
    void checkLook(const std::string& what);
    void checkTroops(const std::string& what); // those in the scene are those that the client knows
    void checkLog(const std::string& what);
    static const char* picturesFolder() { return std::getenv("PICTURES"); }
    void leavePicture(const std::string& name);
    void complain(const std::string& what, const std::string& finding); // once for each

private:
    void logIn();
    bool runUntil(const std::function<bool()>& holds, double seconds);
    void complainOfLasting(const std::string& what, const std::function<std::vector<std::string>()>& check);

    bool hasRole = account == Account::Player;
    std::vector<std::string> logLines;
    DrawingCheck drawing;
    size_t linesChecked = 0;
    std::set<std::string> complaints;
    int steps = 0;
};
