/*
 * Leads the login panel through its forms by tapping and typing, with records from receive() in
 * the place of the gateway's answers. The tests check which form is shown, which tip appears and
 * which requests went out. A login ends at the server form once both an accepted answer and the
 * zones have come. Channel and code service are replaced by objects local to a test; they are
 * registered globally, so the test takes them out again before it ends. SavedLoginsTest starts
 * with three accounts already stored.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/User.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Runtime/SMSSDK.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/UiLoginPanel.h"
#include "engine/base/Utf8.h"
#include "engine/file/Files.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ListView.h"
#include "tests/Ui/LoginPanel/LoginTest.h"
#include "tests/support/HttpServer.h"
#include "tests/support/UnreadableKey.h"

namespace {

using engine::fieldText;

TEST_F(LoginTest, LeadsFromFormToForm)
{
    tap("btn_start_game");
    EXPECT_TRUE(isShown("node_select")) << "nobody has logged in here yet";
    tap("btn_mobile");
    EXPECT_TRUE(isShown("node_mobile_login"));
    // Back leads from the phone form to the ordinary one and only then to the choice, not straight
    // to where the player came from.
    tap("node_mobile_login,btn_back");
    EXPECT_TRUE(isShown("node_ordinary_login"));
    tap("node_ordinary_login,btn_back");
    EXPECT_TRUE(isShown("node_select"));
    // With no stored account there is nothing to go back to.
    EXPECT_FALSE(isShown("node_select,btn_back"));
    tap("btn_tourist");
    sent<RequestQuickRegister>();

    receive(S2CRegister { .id = 2, .accountId = 5, .account = "guest5", .password = "token", .result = 0 });
    receiveZones(1);
    EXPECT_TRUE(isShown("node_server"));
    EXPECT_EQ(text("txt_accountid"), "Guest");
    tap("btn_bind_account");
    type("node_tourist_bind,editor_account", "nora_9");
    type("node_tourist_bind,editor_passport", "secret");
    type("node_tourist_bind,editor_confirm_passport", "secret");
    tap("btn_bind");
    // The id comes from the answer to the guest registration above.
    EXPECT_EQ(sent<RequestBindAccount>().accountId, 5);
    // The request gets no answer. Once the wait has run out, the form can be left again.
    step(8); // the wait ends
    tap("node_tourist_bind,btn_back");
    EXPECT_TRUE(isShown("node_server"));
}

TEST_F(LoginTest, AChannelMayLogInBesideTheOwnAccountsButNotInTheirPlace)
{
    // Counts the logins asked for, and makes the notifier public so that the test can report a
    // success itself.
    struct Channel : QuickSDK {
        void login() override { ++logins; }
        using QuickSDK::loginNotifier;
        int logins = 0;
    } channel;
    QuickSDK::setInstance(&channel);
    QuickSDKManager::getInstance()->setupQKSdk();
    // Forgets the earlier requests first, so the result tells whether this one success made the
    // panel send request 13.
    const auto succeed = [&] {
        forget();
        channel.loginNotifier->onLoginSuccess("id", "name", "token");
        step(0.1);
        return sentCount(13) > 0;
    };
    // The panel is opened anew so that it starts with the channel in place.
    UiManager::getInstance()->closeUi(kUiLoginPanel);
    open(kUiLoginPanel);
    step(0.2);
    EXPECT_FALSE(succeed()) << "the gateway refuses it until it has told its version";
    receive(S2CVersion {});
    step(1.1);
    tap("btn_start_game");
    EXPECT_EQ(channel.logins, 1) << "after a logout nothing else asks it";
    EXPECT_TRUE(succeed());
    // The wait for the channel's login must run out before another way to log in can be tried.
    step(8); // no answer
    tap("btn_ordinary");
    type("node_ordinary_login,editor_account", "ann");
    type("node_ordinary_login,editor_passport", "secret");
    tap("node_ordinary_login,btn_login");
    EXPECT_FALSE(succeed()) << "her account is on its way";
    receive(S2CLogon { .accountId = 5, .account = "ann", .result = 0 });
    receiveZones(1);
    // Once the own account is logged in, a late success of the channel must not replace it.
    EXPECT_FALSE(succeed());
    // The channel lives on this test's stack, so the global pointer must not outlast it.
    QuickSDK::setInstance(nullptr);
}

/// Looking the server up and connecting hold up the frames.
TEST_F(LoginTest, SaysThatItConnectsBeforeItDoes)
{
    UiManager::getInstance()->closeUi(kUiLoginPanel);
    UiManager::getInstance()->openUi(kUiLoginPanel);
    // No frame has passed since the panel opened: the text is there while the index is still
    // negative, which means no connection.
    EXPECT_TRUE(isShown("txt_info"));
    EXPECT_LT(Net::sharedNet()->getCurrentNetIdx(), 0);
    step(0.2);
    EXPECT_GE(Net::sharedNet()->getCurrentNetIdx(), 0);
}

TEST_F(LoginTest, ANewVersionIsNoLongerTheQuestionOnceTheGatewayIsGone)
{
    // The version is far above the local one, so the question comes up after a moment. It is a
    // lambda because the test needs the same question again after the connection is lost.
    const auto receivePatch = [this] {
        receive(S2CVersion { .patchVersion = 1'000'000, .patchSize = 5 });
        step(1.5);
        return showsText("Please update the game");
    };
    ASSERT_TRUE(receivePatch());
    UiManager::getInstance()->getUi<UiLoginPanel>(kUiLoginPanel)->NetLoseConnected();
    step(0.5);
    // This OK belongs to the message about the lost connection. No question about the update may
    // be left under it.
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel)) << "a second OK would begin a download that nobody sees";
    step(1);
    EXPECT_TRUE(receivePatch()) << "the next connection asks anew";
}

TEST_F(LoginTest, ALoginDuringAnUpdateLeadsNobodyPastIt)
{
    HttpServer updates;
    // The server sends two of the four bytes and then nothing more, which keeps the download
    // running for the rest of the test.
    updates.answers["patch_1000000.zip"] = { .body = "half", .sent = 2, .fallsSilent = true };
    GameOptions::GetInst()->downloadResourceURL = updates.url();
    receive(S2CVersion { .patchVersion = 1'000'000, .patchSize = 5 });
    step(1.5);
    tap("btn_sure");
    // The login is accepted and the zones arrive in the middle of the download. Together they
    // would normally open the server form.
    receive(S2CThirdPartyLogon { .accountId = 5 });
    receiveZones(1);
    EXPECT_FALSE(isShown("node_server")) << "the game would begin with the old files";
    EXPECT_TRUE(isShown("node_resource_download"));
}

TEST_F(LoginTest, LogsInOnceHoweverLateTheZonesCome)
{
    tap("btn_start_game");
    tap("btn_ordinary");
    type("node_ordinary_login,editor_account", "ann");
    type("node_ordinary_login,editor_passport", "secret");
    tap("node_ordinary_login,btn_login");
    receive(S2CLogon { .accountId = 5, .account = "ann", .result = 0 });
    // The login is accepted but the zones are missing. The button must stay out of reach in this
    // gap, or a second login could be sent.
    step(3); // the greeting goes
    EXPECT_FALSE(canTap("node_ordinary_login,btn_login"));
    receiveZones(2);
    EXPECT_TRUE(canTap("btn_enter"));
}

TEST_F(LoginTest, ARefusedChannelLoginCanBeTriedAgainAtOnce)
{
    // The wait is started by hand, since no channel is there to begin one. The refusal must end it
    // at once rather than leave it to run out.
    beginWait();
    receive(S2CThirdPartyLogon { .result = 1 });
    EXPECT_EQ(takeTip(), 509);
    EXPECT_FALSE(isWaiting());
}

TEST_F(LoginTest, ChecksANewAccount)
{
    tap("btn_start_game");
    MessageCenter::sharedMessageCenter()->postMessage(kRegistrationChosen);
    // The names fail for being too short with 5 letters, starting with a digit, holding a space,
    // or being too long with 17. A password of 32 characters is refused and one of 31 passes; tip
    // 0 means that none appeared.
    static const struct {
        std::string account, password, repeated;
        int tip;
    } kForms[] = {
        { "abcde", "x", "x", 510 },
        { "1bcdef", "x", "x", 510 },
        { "ab cdef", "x", "x", 510 },
        { "abcdefghijklmnopq", "x", "x", 510 },
        { "abcdef", "", "", 516 },
        { "abcdef", std::string(32, 'p'), std::string(32, 'p'), 515 },
        { "abcdef", "password", "passwort", 518 },
        { "abcdef", std::string(31, 'p'), std::string(31, 'p'), 0 },
    };
    for (const auto& [account, password, repeated, expected] : kForms) {
        type("node_ordinary_register,editor_account", account);
        type("node_ordinary_register,editor_passport", password);
        type("node_ordinary_register,editor_confirm_passport", repeated);
        EXPECT_EQ(tapForTip("node_ordinary_register,btn_register"), expected) << account;
        const auto* box = find<engine::EditBox>("node_ordinary_register,editor_confirm_passport");
        // Two passwords that differ empty the repeated one, so it has to be typed again. The other
        // refusals leave what was typed.
        EXPECT_EQ(box->getString(), expected == 518 ? "" : repeated);
    }
    EXPECT_EQ(sentCount(1), 1);
    // The longest password allowed arrives whole.
    EXPECT_EQ(fieldText(sent<RequestAccount>().password).size(), 31);
}

TEST_F(LoginTest, NeverSendsACutPassword)
{
    tap("btn_start_game");
    tap("btn_ordinary");
    // The account is checked before the password: with both empty, the tip is the account's. A
    // name of three letters may log in here, though registration refuses one of five.
    static const struct {
        std::string account, password;
        int tip;
    } kForms[] = { { "", "", 514 }, { "ann", "", 516 }, { std::string(32, 'a'), "x", 510 },
        { "ann", std::string(32, 'x'), 515 }, { "ann", "secret", 0 } };
    for (const auto& [account, password, expected] : kForms) {
        type("node_ordinary_login,editor_account", account);
        type("node_ordinary_login,editor_passport", password);
        EXPECT_EQ(tapForTip("node_ordinary_login,btn_login"), expected) << account;
    }
    EXPECT_EQ(sentCount(4), 1);
}

/// The service that sends codes, in the hands of the test.
struct CodeService : smssdk::Service {
    // Nothing is sent out. Both calls note the number in the same field, so it holds that of the
    // latest call.
    void getCode(int, const std::string& phone, const std::string&, const std::string&) override { asked = phone; }
    void commitCode(const std::string& phone, const std::string&, const std::string&) override { asked = phone; }
    std::string asked;
};

TEST_F(LoginTest, LogsInWithTheNumberThatWasChecked)
{
    CodeService service;
    smssdk::setService(&service);
    // The message carries the address of this lambda's own parameter, which is gone once the call
    // returns, so a receiver has to read it before then.
    const auto post
        = [](int message, int result) { MessageCenter::sharedMessageCenter()->postMessage(message, &result); };
    tap("btn_start_game");
    tap("btn_mobile");
    EXPECT_EQ(tapForTip("btn_securityCode"), 527);
    // One digit too few, one too many, and a right length that begins with a sign.
    for (const char* wrong : { "1380000000", "138000000012", "+3800000001" }) {
        type("editor_phone", wrong);
        EXPECT_EQ(tapForTip("btn_securityCode"), 524) << wrong;
    }
    type("editor_phone", "13800000001");
    tap("btn_securityCode");
    EXPECT_EQ(service.asked, "13800000001");

    post(kCodeSent, 1);
    EXPECT_FALSE(find<engine::Widget>("btn_securityCode")->isEnabled());
    // The wait is 50 seconds: 49 ticks leave one, and the next enables the button and restores its
    // text.
    for (int second = 0; second < 49; ++second)
        TimeUtils::refreshBySecond();
    EXPECT_EQ(text("txt_getCode"), "Again in 1 s");
    TimeUtils::refreshBySecond();
    EXPECT_TRUE(find<engine::Widget>("btn_securityCode")->isEnabled());
    EXPECT_EQ(text("txt_getCode"), "Get code");
    // An interval of zero must not disable the button, because no tick would come to enable it
    // again.
    GameOptions::GetInst()->smsSendInterval = 0;
    post(kCodeSent, 1);
    EXPECT_TRUE(find<engine::Widget>("btn_securityCode")->isEnabled()) << "there is no wait to end";

    EXPECT_EQ(tapForTip("node_mobile_login,btn_login"), 528);
    type("editor_security_code", "1234");
    EXPECT_EQ(tapForTip("node_mobile_login,btn_login"), 0);
    // Result 0 is a failed check, which brings a tip. The login waits for the 1 posted below.
    post(kCodeChecked, 0);
    EXPECT_EQ(takeTip(), 521);
    type("editor_phone", "13999999999"); // somebody else's, while the check runs
    post(kCodeChecked, 1);
    // The number is the one that was checked, not the one now in the field. Otherwise a player
    // could check his own number and log in with another.
    EXPECT_EQ(fieldText(sent<RequestPhoneLogon>().phone), "13800000001");
    // The service is local to this test and must not stay registered.
    smssdk::setService(nullptr);
}

struct SavedLoginsTest : LoginTest {
    SavedLoginsTest()
    {
        // Each account is inserted at the front, so counting down from 3 leaves them as user1,
        // user2, user3. The third is the one marked as a login by phone.
        for (int id = 3; id > 0; --id)
            login.logins.insertUserItem(0, ("user" + std::to_string(id)).c_str(), "pass", id, id == 3, false);
        tap("btn_start_game");
    }
    void remove(int accountId)
    {
        // Just the id is filled in; it is enough to find the login to delete.
        const UserLoginItem item { .accountId = accountId };
        MessageCenter::sharedMessageCenter()->postMessage(kDeleteLogin, &item);
    }
    std::string shownAccount() const { return text("node_account_list,txt_account"); }
};

TEST_F(SavedLoginsTest, LogsInAgainWithAnyOfThem)
{
    EXPECT_EQ(shownAccount(), "user1");
    tap("btn_arrow");
    // The open list hides the login button, so an account has to be chosen before the login goes
    // on.
    EXPECT_FALSE(isShown("node_account_list,btn_login"));
    tap(find<engine::ListView>("list_account")->getItem(2));
    EXPECT_EQ(shownAccount(), "user3");
    tap("node_account_list,btn_login");
    EXPECT_EQ(sent<RequestQuickLogin>().accountId, 3);
    receive(S2CLogon { .id = 5, .result = 2 });
    EXPECT_FALSE(isWaiting()) << "a refused player can try again";
    // The account used last has moved to the front, even though the login was refused.
    UserLoginItem first;
    login.logins.getUserItem(0, &first);
    EXPECT_EQ(first.accountId, 3);
    EXPECT_TRUE(first.isPhone) << "it used to forget that the login is one by phone";
}

TEST_F(SavedLoginsTest, LogsInWithAPasswordThatCouldNotBeReadAtTheStart)
{
    {
        // The key is unreadable until the closing brace, so init() loads the logins without their
        // passwords. The login below has to fetch the password once the key is back.
        const UnreadableKey away(folder);
        login.logins.init();
    }
    tap("btn_arrow");
    tap(find<engine::ListView>("list_account")->getItem(2));
    tap("node_account_list,btn_login");
    EXPECT_EQ(fieldText(sent<RequestQuickLogin>().password), "pass");
    // Read afresh from storage: the login must not have saved the other accounts with the
    // passwords that were missing at the start.
    UserLoginItems saved;
    saved.init();
    for (const int id : { 1, 2, 3 }) {
        UserLoginItem item {};
        EXPECT_TRUE(saved.getUserItem(saved.findUserItem(id), &item));
        EXPECT_EQ(fieldText(item.password), "pass") << id;
    }
}

TEST_F(SavedLoginsTest, ForgetsOne)
{
    tap("btn_arrow");
    tap(find<engine::ListView>("list_account")->getItem(1));
    // The account shown is user2, so deleting user1 leaves it in place. Deleting the shown one
    // moves on to user3, and with the last one gone the choice of login appears.
    remove(1);
    EXPECT_EQ(shownAccount(), "user2");
    remove(2);
    EXPECT_EQ(shownAccount(), "user3");
    remove(3);
    EXPECT_TRUE(isShown("node_select"));
}

TEST_F(SavedLoginsTest, AnotherPlayerAcceptsTheTermsForHimself)
{
    tap("btn_other");
    EXPECT_TRUE(isShown("node_select"));
    // The box starts empty for another player, and going back to the stored accounts doesn't tick
    // it again. The login is refused until he does so himself.
    EXPECT_FALSE(find<engine::CheckBox>("CheckBox_1")->isSelected());
    tap("node_select,btn_back");
    EXPECT_EQ(tapForTip("node_account_list,btn_login"), 1528);
    tap("CheckBox_1");
    EXPECT_EQ(tapForTip("node_account_list,btn_login"), 0);
    EXPECT_EQ(sentCount(6), 1);
}

TEST_F(LoginTest, ReadsTheNotices)
{
    receiveList<LoginNotice>(11, {});
    EXPECT_FALSE(isOpen(kUiLoginNoticePanel)) << "there is nothing to read";
    receiveList<LoginNotice>(
        11, { { .title = "First", .content = "One<br>line" }, { .title = "Second", .content = "Two" } });
    ASSERT_TRUE(isOpen(kUiLoginNoticePanel));
    // The first notice is chosen at the start. Its line break doesn't appear as text, so the two
    // words read as one.
    EXPECT_EQ(text("txt_notice"), "Oneline");
    tap(find<engine::ListView>("list_items")->getItem(1));
    EXPECT_EQ(text("txt_notice"), "Two");
}

TEST_F(LoginTest, RepairsTheGame)
{
    // A damaged patch and a high local version stand for an update that went wrong.
    const std::string patch = engine::files::writablePath() + "res/patch.pkg";
    engine::files::write(patch, "broken");
    engine::settings::setInt("localVersion", 99);
    receiveZones(1);
    tap("btn_fix_version");
    step(1);
    // The patch may be gone or replaced by a good one; it must not be the broken file.
    EXPECT_FALSE(engine::files::exists(patch) && engine::files::read(patch) == "broken");
    EXPECT_LT(engine::settings::getInt("localVersion"), 99);
    // The login may not go on with the files just changed. The player confirms first, and the game
    // returns to its login stage.
    EXPECT_EQ(posted(kLoginMayGoOn), 0);
    tap("btn_sure");
    step(1);
    EXPECT_TRUE(GameManager::getInstance()->isInStage(kLoginStage));
    EXPECT_TRUE(isOpen(kUiLoginPanel));
}

} // namespace
