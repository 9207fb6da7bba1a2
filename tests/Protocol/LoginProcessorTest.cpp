/*
 * Checks the way from the gateway to the game server and the logins remembered on the device.
 * Requests keep what the player typed, and the answer decides whether it is saved, since a logon
 * answer brings no password along. Saved logins are checked by loading a second UserLoginItems
 * from the settings, which shows what the next start would find. The last tests switch between
 * gateway and game and check which records are still heard.
 */
#include "Game/Protocol/LoginProcessor.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Net.h"
#include "engine/base/Utf8.h"
#include "engine/file/Files.h"
#include "engine/store/Settings.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/UnreadableKey.h"

namespace {

// The folder is needed by UnreadableKey, which makes the key for saved logins unavailable for a
// while.
struct LoginProcessorTest : GameTest {
    TemporaryFolder folder;
    LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();

    LoginProcessorTest()
    {
        login.init();
        // Drops what init() itself has caused, so that the tests see only their own posts and
        // requests.
        forget();
    }
    // Takes any list, so it serves for the live logins and for a copy freshly read from the
    // settings. A missing index fails the test and gives an empty item.
    static UserLoginItem savedLogin(const UserLoginItems& logins, int index)
    {
        UserLoginItem item {};
        EXPECT_TRUE(logins.getUserItem(index, &item));
        return item;
    }
};

TEST_F(LoginProcessorTest, SendsTheCheckValueOfTheLastLinkNumber)
{
    receive(S2CVersion { .linkNumber = 123'456'789'012 });
    // A link number of 0 must not replace the earlier one, or the check value below would be that
    // of 0. The answer is still announced like the first.
    receive(S2CVersion { .linkNumber = 0 }); // keeps the earlier one
    login.requestQuickRegister();
    const int64_t check = sent<RequestQuickRegister>().check;
    EXPECT_EQ(check, HelperUtils::cal_crc(123'456'789'012));
    EXPECT_EQ(
        allPosted(), (std::vector<int> { kVersionAnswered, kVersionAccepted, kVersionAnswered, kVersionAccepted }));
}

TEST_F(LoginProcessorTest, LogsInAndAsksForTheZones)
{
    login.requestLoginAccount("ann", "secret");
    receive(S2CLogon { .accountId = 5, .account = "ann", .result = 0 });
    EXPECT_EQ(login.loginState, 2);
    EXPECT_EQ(sent<RequestZoneList>().accountId, 5);
    // The answer carries no password; this one was kept from the request until the logon
    // succeeded.
    EXPECT_EQ(engine::fieldText(savedLogin(login.logins, 0).password), "secret");

    // Starts with a text, so that an empty name can be told from no announcement at all.
    std::string greeted = "still waiting";
    whenPosted(kAccountAnswered, [&greeted](const void* name) { greeted = static_cast<const char*>(name); });
    receive(S2CLogon { .accountId = 6, .account = "bo", .result = 2 });
    EXPECT_EQ(greeted, "") << "a refusal ends the wait and greets nobody";
    // The refused account 6 replaces neither the current account nor a saved login.
    EXPECT_EQ(login.accountId, 5);
    EXPECT_EQ(login.logins.getUserItemCount(), 1);
}

TEST_F(LoginProcessorTest, GreetsAGuestByNameAndNotByPassword)
{
    std::string greeted;
    whenPosted(kAccountAnswered, [&greeted](const void* name) { greeted = static_cast<const char*>(name); });
    receive(S2CRegister { .id = 2, .accountId = 8, .account = "guest8", .password = "secret", .result = 0 });
    EXPECT_EQ(greeted, "guest8");
    EXPECT_TRUE(savedLogin(login.logins, 0).isGuest);
}

TEST_F(LoginProcessorTest, RemembersSixteenLogins)
{
    UserLoginItems& logins = login.logins;
    // Each login goes in at the front, so the seventeenth pushes out the oldest, id 1. From front
    // to back the ids are then 17 to 2.
    for (int id = 1; id <= 17; ++id)
        EXPECT_TRUE(logins.insertUserItem(0, ("user" + std::to_string(id)).c_str(), "hidden-word", id, false, false));
    EXPECT_EQ(logins.getUserItemCount(), 16);
    EXPECT_EQ(logins.findUserItem(1), -1);
    // Index 16 lies just behind the last login. Removing there and inserting at 17 are both
    // refused.
    EXPECT_FALSE(logins.removeUserItem(16));
    EXPECT_FALSE(logins.insertUserItem(17, "late", "", 99, false, false));

    // Reads the logins back from the settings, not from memory.
    UserLoginItems again;
    again.init();
    EXPECT_EQ(savedLogin(again, 0).accountId, 17);
    EXPECT_EQ(engine::fieldText(savedLogin(again, 15).password), "hidden-word");
    // The password can be read back through the list, but its plain text must not be in the
    // settings file.
    EXPECT_EQ(engine::files::read(engine::settings::path()).find("hidden-word"), std::string::npos);
}

TEST_F(LoginProcessorTest, ForgetsADeletedLoginWhole)
{
    login.logins.insertUserItem(0, "ann", "hidden-word", 1, false, false);
    login.logins.insertUserItem(0, "13800000001", "token", 2, true, false);
    // Removes the phone login; ann moves up from index 1 to 0 and is removed by the second call.
    // Both numbered sets of keys must disappear, the one left over by the move as well.
    login.logins.removeUserItem(0);
    login.logins.removeUserItem(0);
    for (const char* key : { "QvpAcc", "QvpPwd", "QvpAccID", "QvpIsPhone", "QvpIsGuest" })
        for (const char* index : { "0", "1" })
            EXPECT_EQ(engine::settings::getText(std::string(key) + index, "gone"), "gone") << key << index;
}

TEST_F(LoginProcessorTest, MovesAKnownLoginToTheFront)
{
    login.logins.insertUserItem(0, "ann", "a", 1, false, false);
    login.logins.insertUserItem(0, "bo", "b", 2, false, false);
    // The account is recognised by its id 1, not by its name, which has changed. It takes the new
    // name and password and moves ahead of bo instead of being added as a third login.
    receive(S2CPhoneLogon { .accountId = 1, .account = "ann2", .password = "new", .result = 0 });
    EXPECT_EQ(login.logins.getUserItemCount(), 2);
    EXPECT_EQ(engine::fieldText(savedLogin(login.logins, 0).account), "ann2");
    EXPECT_TRUE(savedLogin(login.logins, 0).isPhone);
}

TEST_F(LoginProcessorTest, SavesAPasswordThatHasChanged)
{
    // The second pass must overwrite the stored password, and the third, with nothing changed,
    // must neither lose it nor add a login.
    for (const char* secret : { "old", "new", "new" }) {
        login.requestLoginAccount("ann", secret);
        receive(S2CLogon { .accountId = 5, .account = "ann", .result = 0 });
        UserLoginItems again;
        again.init();
        EXPECT_EQ(engine::fieldText(savedLogin(again, 0).password), secret);
        EXPECT_EQ(again.getUserItemCount(), 1);
    }
}

TEST_F(LoginProcessorTest, ASaveThatFailsTouchesNoOtherLogin)
{
    // Loads the saved logins anew and joins them as name/password from front to back.
    const auto saved = [] {
        UserLoginItems again;
        again.init();
        std::string all;
        for (int i = 0; i < again.getUserItemCount(); ++i) {
            const UserLoginItem item = savedLogin(again, i);
            all.append(engine::fieldText(item.account)).append("/").append(engine::fieldText(item.password)) += ' ';
        }
        return all;
    };
    login.logins.insertUserItem(0, "guest1", "token1", 1, false, true);
    login.logins.insertUserItem(0, "guest2", "token2", 2, false, true);
    {
        // Until the end of this block the key can't be read, so guest3 can't be saved. The
        // following init() then drops it from memory too, which is why it never comes back.
        const UnreadableKey away(folder);
        login.logins.insertUserItem(0, "guest3", "token3", 3, false, true);
        login.logins.init(); // as at the next start
    }
    EXPECT_EQ(saved(), "guest2/token2 guest1/token1 ");
    // The list in memory was loaded without the key. It has to read the stored logins again before
    // saving, or guest4 would overwrite guest1 and guest2.
    login.logins.insertUserItem(0, "guest4", "token4", 4, false, true);
    EXPECT_EQ(saved(), "guest4/token4 guest2/token2 guest1/token1 ") << "read again, now that it is possible";
    {
        const UnreadableKey away(folder);
        login.logins.init();
        // Unlike guest3, this login stays in memory because no init() follows. The next save that
        // succeeds writes it together with guest6, ahead of the stored ones.
        login.logins.insertUserItem(0, "guest5", "token5", 5, false, true); // and the player goes on without a restart
    }
    login.logins.insertUserItem(0, "guest6", "token6", 6, false, true);
    EXPECT_EQ(saved(), "guest6/token6 guest5/token5 guest4/token4 guest2/token2 guest1/token1 ");
}

TEST_F(LoginProcessorTest, ReplacesABoundGuest)
{
    login.logins.insertUserItem(0, "guest", "token", 7, false, true);
    login.requestBindingAccount(7, "ann", "secret");
    // Account 7 is the guest's own id, so his entry is replaced. The password comes from the
    // binding request.
    receive(S2CBindAccount { .accountId = 7, .account = "ann", .result = 0 });
    EXPECT_EQ(login.logins.getUserItemCount(), 1);
    EXPECT_EQ(engine::fieldText(savedLogin(login.logins, 0).password), "secret");
    EXPECT_FALSE(savedLogin(login.logins, 0).isGuest);
}

TEST_F(LoginProcessorTest, ListsZonesByIdAndTheOwnOnesByUse)
{
    receiveList<ZoneItem>(
        9, { { .iid = 30, .roleMark = 1 }, { .iid = 10 }, { .iid = 20, .roleMark = 5 }, { .iid = 20 } });
    // Sorted by id the zones are 10, 20, 20 and 30. Own zones are those with a roleMark, highest
    // first: zone 20 with 5 before zone 30 with 1.
    EXPECT_EQ(login.zones[0].iid, 10);
    EXPECT_EQ(login.ownZoneCount, 2);
    EXPECT_EQ(login.ownZones[0].iid, 20);
    EXPECT_EQ(login.getZoneIdxbyId(20), 2); // the last one
    // An unknown zone gives 0, which is also the index of the first zone; the caller can't tell
    // the two apart.
    EXPECT_EQ(login.getZoneIdxbyId(99), 0);
    // There is room for 128 zones; the last two are dropped.
    receiveList(9, std::vector<ZoneItem>(130, ZoneItem { .roleMark = 1 }));
    EXPECT_EQ(login.zoneCount, 128);
}

TEST_F(LoginProcessorTest, KeepsTheAnnouncementApart)
{
    std::vector<LoginNotice> notices(12);
    // Kind 2 makes this the announcement. Eleven others remain, of which ten are kept.
    notices[3] = { .title = "Big news", .kind = 2 };
    receiveList(11, notices);
    EXPECT_EQ(login.noticeCount, 10);
    EXPECT_EQ(engine::fieldText(login.announcement.title), "Big news");
}

TEST_F(LoginProcessorTest, KnowsMinorsByTheirIdentityNumber)
{
    // The digits from the seventh on are the date of birth. Class 0 is an invalid number, 1 a
    // minor and 2 an adult; the eighteenth birthday itself already counts as adult.
    const struct {
        const char* number;
        int ageClass;
    } people[] = {
        // the clock stands at 2024-03-05
        { "11010120060305001", 0 }, // one digit short
        { "110101200603060011", 1 }, // eighteen tomorrow
        { "110101200603050011", 2 },
    };
    for (const auto& [number, ageClass] : people) {
        // Starts empty for each person, so that nothing of the previous one remains.
        login.identity = {};
        setField(login.identity.identityNumber, number);
        EXPECT_EQ(login.verifyIdCardInfo(), ageClass) << number;
    }
}

TEST_F(LoginProcessorTest, HandsTheConnectionOverToTheGameAndBack)
{
    int isOpen = 0;
    whenPosted(kGameConnectionOpened, [&isOpen](const int& data) { isOpen = data; });
    // The name has 33 characters, one more than the field holds. Opening the game connection also
    // gives up the gateway, whose index becomes -1.
    login.requestLoginGameServer("a-host-name-that-fills-its-field!", 7000);
    EXPECT_EQ(isOpen, 1);
    EXPECT_EQ(login.gatewayIndex, -1);
    EXPECT_EQ(User::sharedUser()->getGameServerIP().size(), 32U); // the field has no room for more
    forget();

    receive(S2CPlayerLogin { .result = 0 });
    EXPECT_EQ(allPosted(), std::vector<int> { kPlayerHasNoRole });
    // While the game connection is open, the login processor still takes this record and the
    // account id changes.
    receive(S2CRegister { .id = 2, .accountId = 8, .result = 0 }); // no handler of the game wants 2
    EXPECT_EQ(login.accountId, 8);
    forget();

    login.reconnectGateway();
    // After the return both gateway records are handled again, each with its usual announcements.
    receive(S2CVersion {});
    receive(S2CSelectZone {});
    EXPECT_EQ(allPosted(), (std::vector<int> { kVersionAnswered, kVersionAccepted, kZoneSelected }));
}

TEST_F(LoginProcessorTest, HearsTheGatewayThatCouldNotBeReachedAtFirst)
{
    login.requestLoginGameServer("game", 7000);
    useSockets(); // that lead nowhere
    login.reconnectGateway();
    // The attempt has failed, but the processor must be listening again all the same: the version
    // record below is handled without another reconnectGateway().
    EXPECT_LT(login.gatewayIndex, 0);
    forget();
    receive(S2CVersion {}); // once the network is back
    EXPECT_EQ(allPosted(), (std::vector<int> { kVersionAnswered, kVersionAccepted }));
}

} // namespace
