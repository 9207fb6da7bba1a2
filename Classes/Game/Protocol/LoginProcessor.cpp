/*
 * Carries the player from the gateway to the game server and back: version check, registration or
 * login, zone list, zone choice and the switch of connection. Requests go out as records, and
 * kIncoming routes the answers to the process methods, which post messages for the rest of the
 * game. Logins and registrations that succeed meet in enterAccount, which stores the account id
 * and asks for the zones. The version comes first, because its answer brings the linkNumber from
 * which the check value of later requests is made. Typed names and passwords are kept in members
 * until the answer arrives.
 */
#include "Game/Protocol/LoginProcessor.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Net.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/base/Utf8.h"
#include "engine/device/Device.h"
#include "engine/store/Settings.h"

#include <ctime>

using engine::fieldText;

// The number under which UiManager finds the panel that listens to the gateway connection.
static constexpr int kLoginPanel = 0;

// Maps the id of an answer to its handler. Requests use the same numbers: an account login goes
// out as 4 and comes back as 4.
const Incoming<LoginProcessor> LoginProcessor::kIncoming[] = {
    { 0, &LoginProcessor::processRequestVersionResult },
    { 1, &LoginProcessor::processRegisteAccountResult },
    { 2, &LoginProcessor::processQuickRegisterResult },
    { 3, &LoginProcessor::processRegisterPhoneResult },
    { 4, &LoginProcessor::processLogonAccountResult },
    { 5, &LoginProcessor::processQuickLogonResult },
    { 6, &LoginProcessor::processLogonWithPhoneResult },
    { 7, &LoginProcessor::processBindingAccountResult },
    { 8, &LoginProcessor::processBindAccountWithPhoneResult },
    { 9, &LoginProcessor::processRequestZonelistResult },
    { 10, &LoginProcessor::processRequestActiveIDFAResult },
    { 11, &LoginProcessor::processRequestNoticeContentResult },
    { 12, &LoginProcessor::processSelectZoneResult },
    { 13, &LoginProcessor::processThirdPartyLogonResult },
    { 14, &LoginProcessor::processIdCardVerifyResult },
};

LoginProcessor* LoginProcessor::sharedLoginProcessor() { return shared(); }

int LoginProcessor::init()
{
    // The state runs from -1 before any request to 0 once the version is asked for, 1 when it is
    // answered and 2 when an account is entered.
    loginState = -1;
    gatewayIndex = -1;
    linkNumber = 0;
    accountId = 0;
    setField(account, {});
    setField(password, {});
    identity = {};
    hasNewFiles = false;
    // Handlers from an earlier init are taken off before they are registered again.
    clear();
    registerProorocal();
    logins.init();
    return 1;
}

// Removes the handlers only. The account, identity and link number survive, which reconnectGateway
// relies on.
void LoginProcessor::clear() { unregisterIncoming(kIncoming); }

void LoginProcessor::registerProorocal() { registerIncoming(kIncoming); }

// Computed anew for each request, so a changed linkNumber takes effect at once.
int64_t LoginProcessor::checkValue() const { return HelperUtils::cal_crc(linkNumber); }

// --- Versions ---

void LoginProcessor::requestVersion(int channel, const char* advertisingId)
{
    RequestVersion request { .channel = channel };
    setField(request.advertisingId, advertisingId);
    sendRecord(request);
    loginState = 0;
}

void LoginProcessor::processRequestVersionResult(unsigned, const void* record, unsigned length)
{
    const auto* version = readRecord<S2CVersion>(record, length);
    if (!version)
        return;
    // A zero leaves the number from an earlier answer in force.
    if (version->linkNumber != 0)
        linkNumber = version->linkNumber;
    loginState = 1;

    GameOptions& options = *GameOptions::GetInst();
    const std::string_view reviewHost = fieldText(version->reviewGatewayHost);
    const int appVersion = HelperUtils::getVersionCode();
    options.reviewMode = version->reviewMode == 1;
    // An app newer than reviewVersion moves to the other gateway and skips the rest of this
    // answer. Comparing the hosts ends the cycle: once that host is in place, the same answer
    // takes the normal path below.
    if (appVersion != 0 && appVersion > version->reviewVersion && !reviewHost.empty()
        && options.intraGatewayServerIp != reviewHost) {
        options.reviewMode = true;
        options.intraGatewayServerIp = reviewHost;
        post(kGatewayReplaced);
        return;
    }
    post(kVersionAnswered);
    // The patch fields are stored before kVersionAccepted is posted, so its receivers can read
    // them. At kVersionAnswered they may still hold older values.
    patchAppVersion = version->patchAppVersion;
    patchVersion = version->patchVersion;
    patchSize = version->patchSize;
    setField(patchDigest, fieldText(version->patchDigest));
    // An outdated app gets the dialog and no kVersionAccepted; a version equal to the newest
    // passes.
    if (appVersion < version->newestVersion) {
        PlatformUtils::showUpdateAppDialog(std::string(fieldText(version->updateText)));
        return;
    }
    requestActiveIDFA();
    post(kVersionAccepted);
}

// The key of a stored setting. With another spelling, installations that already sent the id would
// send it again.
static constexpr const char* kAdvertisingIdSent = "QvpIdfaSended";

void LoginProcessor::requestActiveIDFA()
{
    const std::string advertisingId = engine::device::getIDFA();
    if (engine::settings::getInt(kAdvertisingIdSent) > 0 || advertisingId.empty()
        || advertisingId == "00000000-0000-0000-0000-000000000000")
        return;
    RequestActiveIDFA request;
    setFieldTerminated(request.advertisingId, advertisingId);
    sendRecord(request);
}

void LoginProcessor::processRequestActiveIDFAResult(unsigned, const void*, unsigned)
{
    // Set by the answer, not by the request, so an id whose answer got lost is sent again after
    // the next accepted version.
    engine::settings::setInt(kAdvertisingIdSent, 1);
}

// --- Accounts ---

void LoginProcessor::enterAccount(int id)
{
    loginState = 2;
    // Must be stored before requestZoneList, which sends it.
    accountId = id;
    requestZoneList();
    beginWait(); // or a second tap logs in once more
}

/// Puts the login in front of the remembered ones, unless it stands there as it is.
void LoginProcessor::rememberLogin(int id, const char* name, const char* secret, bool isPhone)
{
    const int index = logins.findUserItem(id);
    UserLoginItem first {};
    // If the login already stands first with the same name and password, nothing is written. At
    // most the size of each field is compared.
    if (index == 0 && logins.getUserItem(0, &first) && std::strncmp(first.account, name, sizeof(first.account)) == 0
        && std::strncmp(first.password, secret, sizeof(first.password)) == 0)
        return;
    engine::settings::writeTogether([&] {
        // Removal comes first: inserting at 0 would shift the old entry by one, and the index
        // would then point at its neighbour.
        logins.removeUserItem(index);
        logins.insertUserItem(0, name, secret, id, isPhone, false);
    });
}

void LoginProcessor::requestRegisterAccount(const char* name, const char* secret)
{
    // Registration and login share this record; the id tells them apart, 1 here and 4 in
    // requestLoginAccount.
    RequestAccount request { .id = 1, .check = checkValue() };
    setField(request.account, name);
    setField(request.password, secret);
    sendRecord(request);
}

void LoginProcessor::requestRegisterPhone(const char* phone)
{
    RequestRegisterPhone request { .check = checkValue() };
    setField(request.phone, phone);
    sendRecord(request);
}

void LoginProcessor::requestQuickRegister() { sendRecord(RequestQuickRegister { .check = checkValue() }); }

/// The answer of a registration that succeeded; else shows the tip of its result.
const S2CRegister* LoginProcessor::readRegistration(const void* record, unsigned length, const int (&tips)[3])
{
    // Cleared even if the answer turns out unreadable, so a new account does not inherit the
    // identity of the previous one.
    identity = {};
    const auto* answer = readRecord<S2CRegister>(record, length);
    if (!answer)
        return nullptr;
    // Ends the wait for refusals too; on success enterAccount starts another one for the zones.
    endWait();
    // Results 1 to 3 pick the first to third tip, and any other value counts as success. For a
    // phone registration, result 2 shows tip 524.
    if (answer->result >= 1 && answer->result <= 3) {
        showMessageWarn(tips[answer->result - 1]);
        return nullptr;
    }
    return answer;
}

void LoginProcessor::processRegisteAccountResult(unsigned, const void* record, unsigned length)
{
    if (const S2CRegister* answer = readRegistration(record, length, { 509, 510, 511 })) {
        post(kAccountAnswered, &answer->account);
        logins.insertUserItem(0, answer->account, answer->password, answer->accountId, false, false);
        enterAccount(answer->accountId);
    }
}

void LoginProcessor::processQuickRegisterResult(unsigned, const void* record, unsigned length)
{
    if (const S2CRegister* answer = readRegistration(record, length, { 509, 510, 511 })) {
        post(kAccountAnswered, &answer->account);
        // The last argument is true for quick registrations alone; the other logins are stored
        // with false.
        logins.insertUserItem(0, answer->account, answer->password, answer->accountId, false, true);
        enterAccount(answer->accountId);
    }
}

void LoginProcessor::processRegisterPhoneResult(unsigned, const void* record, unsigned length)
{
    if (const S2CRegister* answer = readRegistration(record, length, { 509, 524, 523 })) {
        post(kAccountAnswered, &answer->account);
        // The flag before the last marks a phone login, as isPhone does in rememberLogin.
        logins.insertUserItem(0, answer->account, answer->password, answer->accountId, true, false);
        enterAccount(answer->accountId);
    }
}

void LoginProcessor::requestLoginAccount(const char* name, const char* secret)
{
    setField(identity.identityNumber, {});
    setField(identity.legalName, {});
    RequestAccount request { .id = 4, .check = checkValue() };
    setField(request.account, name);
    setField(request.password, secret);
    sendRecord(request);
    // The answer's handler saves the login from these two members. Sending another login before
    // the answer arrives would replace them, and the wrong password could be remembered.
    setField(account, name);
    setField(password, secret);
}

static bool isRefused(int result, int wrongLoginTip)
{
    // Results other than 1 and 2 count as success. Result 2 gets the caller's tip, because
    // password and phone logins word it differently.
    if (result != 1 && result != 2)
        return false;
    showMessageWarn(result == 1 ? 509 : wrongLoginTip);
    return true;
}

void LoginProcessor::processLogonAccountResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CLogon>(record, length);
    if (!answer)
        return;
    // Has the size of the answer's own field, since the message carries a pointer to the whole
    // array.
    static constexpr char kNobody[sizeof(answer->account)] = ""; // ends the wait without a greeting
    if (isRefused(answer->result, 513))
        return post(kAccountAnswered, &kNobody);
    post(kAccountAnswered, &answer->account);
    // Uses the name and password as typed, not the name in the answer.
    rememberLogin(answer->accountId, account, password, false);
    identity = answer->identity;
    enterAccount(answer->accountId);
}

void LoginProcessor::requestQuickLogin(int id, const char* secret)
{
    RequestQuickLogin request { .check = checkValue(), .accountId = id };
    setField(request.password, secret);
    sendRecord(request);
}

void LoginProcessor::processQuickLogonResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CLogon>(record, length);
    if (!answer)
        return;
    endWait();
    if (isRefused(answer->result, 513))
        return;
    // The name for the message comes from the remembered logins. An account that is not among them
    // still enters, but without that message.
    UserLoginItem saved;
    if (logins.getUserItem(logins.findUserItem(answer->accountId), &saved))
        post(kAccountAnswered, &saved.account);
    identity = answer->identity;
    enterAccount(answer->accountId);
}

void LoginProcessor::requestLogonWithPhone(
    const char* phone, const char* smsAppKey, const char* countryCode, const char* smsCode)
{
    RequestPhoneLogon request { .check = checkValue() };
    setField(request.phone, phone);
    setFieldTerminated(request.smsAppKey, smsAppKey);
    setFieldTerminated(request.countryCode, countryCode);
    setFieldTerminated(request.smsCode, smsCode);
    sendRecord(request);
}

void LoginProcessor::processLogonWithPhoneResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CPhoneLogon>(record, length);
    if (!answer)
        return;
    endWait();
    if (isRefused(answer->result, 526))
        return;
    post(kAccountAnswered, &answer->account);
    // Here the answer brings the password itself, so the members filled by requestLoginAccount
    // play no part.
    rememberLogin(answer->accountId, answer->account, answer->password, true);
    identity = answer->identity;
    enterAccount(answer->accountId);
}

void LoginProcessor::requestBindingAccount(int guestAccountId, const char* name, const char* secret)
{
    // Holds the guest's id until the answer, which finds the guest's remembered login by it. The
    // password is kept for the entry that replaces it.
    accountId = guestAccountId;
    setField(account, name);
    setField(password, secret);
    RequestBindAccount request { .check = checkValue(), .accountId = guestAccountId };
    setField(request.account, name);
    setField(request.password, secret);
    sendRecord(request);
}

static bool isBindingRefused(int result, const int (&tips)[4])
{
    // Results 1 to 4 are refusals and index the caller's tips from 0: result 4 shows the fourth
    // tip.
    if (result < 1 || result > 4)
        return false;
    showMessageWarn(tips[result - 1]);
    return true;
}

void LoginProcessor::processBindingAccountResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CBindAccount>(record, length);
    if (!answer)
        return;
    endWait();
    if (isBindingRefused(answer->result, { 509, 512, 510, 511 }))
        return;
    post(kAccountAnswered, &answer->account);
    engine::settings::writeTogether([&] {
        // The new login is inserted only if the guest's was there to remove. This has to run
        // before enterAccount, which overwrites accountId with the id from the answer.
        if (logins.removeUserItem(logins.findUserItem(accountId))) // the guest's
            logins.insertUserItem(0, answer->account, password, answer->accountId, false, false);
    });
    enterAccount(answer->accountId);
}

void LoginProcessor::requestBindAccountWithPhone(int id, const char* phone)
{
    RequestBindAccountPhone request { .check = checkValue(), .accountId = id };
    setField(request.phone, phone);
    sendRecord(request);
}

void LoginProcessor::processBindAccountWithPhoneResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CBindAccount>(record, length);
    if (!answer)
        return;
    endWait();
    // Called for its tip alone; an accepted binding changes neither the account nor the remembered
    // logins.
    isBindingRefused(answer->result, { 509, 512, 510, 523 });
}

void LoginProcessor::requestThirdPartyLogin(
    int base, int channelType, const char* userId, const char* userName, const char* token)
{
    RequestThirdPartyLogin request { .check = checkValue(), .base = base, .channelType = channelType };
    setField(request.userName, userName);
    setField(request.userId, userId);
    setField(request.token, token);
    sendRecord(request);
    setField(account, userName);
    // This login has no password, so one typed earlier must not stay next to the new name.
    setField(password, {});
}

void LoginProcessor::requestTTThirdPartyLogin(const char* userId, int base, int channelType, const char* token)
{
    // The user id also serves as the user name.
    requestThirdPartyLogin(base, channelType, userId, userId, token);
}

void LoginProcessor::processThirdPartyLogonResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CThirdPartyLogon>(record, length);
    if (!answer) {
        // Unlike the other logins, this one ends the wait even when the answer cannot be read.
        endWait();
        return;
    }
    if (answer->result == 6) {
        // The wait goes on behind the box until button 0 is pressed.
        showMessageBox(0, 530, nullptr, [](UiMessageBoxPanel*, int button) {
            if (button == 0)
                endWait();
        });
        return;
    }
    if (answer->result == 1) {
        endWait();
        showMessageWarn(509);
        return;
    }
    // Nothing is added to the remembered logins on this path.
    identity = answer->identity;
    enterAccount(answer->accountId);
}

void LoginProcessor::requestBindAutoNym(const char* legalName, const char* identityNumber)
{
    // Uses the stored accountId, so an account has to be entered first.
    RequestGatewayAutoNym request { .accountId = accountId };
    setField(request.legalName, legalName);
    setField(request.identityNumber, identityNumber);
    sendRecord(request);
}

void LoginProcessor::processIdCardVerifyResult(unsigned, const void* record, unsigned length)
{
    const auto answer = copyHead<S2CIdCardVerify>(record, length);
    // A refusal may stop short of the identity fields, while a success must have the full size
    // because both texts are read below. Anything shorter is dropped without a message.
    if (length < (answer.result == 0 ? sizeof(answer) : offsetof(S2CIdCardVerify, identityNumber)))
        return;
    // After a refusal the identity known before stays in place.
    if (answer.result == 0) {
        setField(identity.identityNumber, fieldText(answer.identityNumber));
        setField(identity.legalName, fieldText(answer.legalName));
    }
    post(kIdentityAnswered, &answer.result);
}

/// The day as yyyymmdd.
static int today()
{
    const time_t now = TimeUtils::currentTime();
    tm date {};
    localtime_r(&now, &date);
    // 5 March 2024 becomes 20240305, so later days have larger numbers and can be subtracted to
    // compare ages.
    return (date.tm_year + 1900) * 10'000 + (date.tm_mon + 1) * 100 + date.tm_mday;
}

static int birthDateOf(std::string_view identityNumber)
{
    // Takes the eight characters from the seventh on, so 20000306 at that place gives the number
    // 20000306. The start is limited to the length because substr throws beyond it; a number that
    // is too short gives 0.
    return std::atoi(std::string(identityNumber.substr(std::min<size_t>(6, identityNumber.size()), 8)).c_str());
}

int LoginProcessor::getPlayerAge() const
{
    // Dropping the last four digits leaves full years. Born 20000306, on 20240305 the difference
    // is 239999 and the age 23; a day later it is 240000 and 24. Without an identity number the
    // result is the current year, so ask verifyIdCardInfo first.
    return (today() - birthDateOf(fieldText(identity.identityNumber))) / 10'000;
}

int LoginProcessor::verifyIdCardInfo() const
{
    const std::string_view number = fieldText(identity.identityNumber);
    // 0 means that no complete number is known, 1 a player under 18 and 2 an adult.
    if (number.size() < 18)
        return 0;
    // 180'000 is eighteen years in yyyymmdd terms. Born 20060306, the difference is 179999 on
    // 20240305, still a minor, and 180000 the next day.
    return today() - birthDateOf(number) < 180'000 ? 1 : 2;
}

// --- Notices and zones ---

void LoginProcessor::requestNoticeContent() { sendWords(11); }

void LoginProcessor::processRequestNoticeContentResult(unsigned, const void* record, unsigned length)
{
    std::vector<LoginNotice> arrived;
    // An answer that cannot be read leaves the earlier notices in place.
    if (!copyEntries(record, length, arrived))
        return;
    noticeCount = 0;
    for (const LoginNotice& notice : arrived) {
        // Kind 2 goes to the single announcement, where the last one wins; if none arrives, the
        // earlier one stays. The others fill the array, and those beyond its size are dropped.
        if (notice.kind == 2)
            announcement = notice;
        else if (noticeCount < static_cast<int>(std::size(notices)))
            notices[noticeCount++] = notice;
    }
    post(kNoticesArrived);
}

void LoginProcessor::requestZoneList()
{
    sendRecord(RequestZoneList { .check = checkValue(), .accountId = accountId });
}

/// The zone that the account used last comes first.
static bool compare(const ZoneItem& a, const ZoneItem& b) { return a.roleMark > b.roleMark; }
static bool compareId(const ZoneItem& a, const ZoneItem& b) { return a.iid < b.iid; }

void LoginProcessor::processRequestZonelistResult(unsigned, const void* record, unsigned length)
{
    const std::optional<int> count = copyEntries<ZoneItem>(record, length, zones);
    if (!count)
        return;
    zoneCount = *count;
    ownZoneCount = 0;
    // A zone with a roleMark other than 0 is copied to the own zones, so the two lists can be
    // sorted differently afterwards.
    for (int i = 0; i < zoneCount; ++i)
        if (zones[i].roleMark != 0)
            ownZones[ownZoneCount++] = zones[i];
    std::sort(ownZones, ownZones + ownZoneCount, compare);
    // Sorted by id, so positions from getZoneIdxbyId hold only until the next list arrives.
    std::sort(zones, zones + zoneCount, compareId);
    post(kZoneListArrived);
}

int LoginProcessor::getZoneIdxbyId(int zoneId) const
{
    // Position 0 needs no test, as it is also the answer for an unknown id. Callers cannot tell
    // the two apart.
    for (int i = zoneCount - 1; i > 0; --i)
        if (zones[i].iid == zoneId)
            return i;
    return 0;
}

std::string LoginProcessor::getZoneStatusString(int state) const
{
    // State 2 looks up the entry State2 under ServerState.
    return GameOptions::GetInst()->GetString("ServerState", ("State" + std::to_string(state)).c_str(), "");
}

void LoginProcessor::requestSelectZone(int id, int zoneId)
{
    sendRecord(RequestSelectZone { .check = checkValue(), .accountId = id, .zoneId = zoneId, .unused = 0 });
}

void LoginProcessor::processSelectZoneResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CSelectZone>(record, length))
        post(kZoneSelected, arrived);
}

// --- Between the gateway and the game server ---

void LoginProcessor::requestLoginGameServer(const char* host, unsigned short port)
{
    Net& net = *Net::sharedNet();
    // The new connection is opened before the gateway is given up, so after a failure the gateway
    // connection and its listener remain.
    const int isOpen = net.open(host, port, false);
    if (isOpen) {
        // The index is -1 until reconnectGateway has stored one, and then there is nothing to
        // disconnect here.
        if (gatewayIndex >= 0)
            net.disconnect(gatewayIndex);
        gatewayIndex = -1;
        player().init();
        net.setListener(GameManager::getInstance());
        user().setGameServerInfo(host, port);
    }
    // Posted for a failure too; receivers must look at the value.
    post(kGameConnectionOpened, &isOpen);
}

void LoginProcessor::reconnectGateway()
{
    Net& net = *Net::sharedNet();
    const GameOptions& options = *GameOptions::GetInst();
    // Taken off before the close, so the old listener does not hear of a connection that is ended
    // on purpose.
    net.setListener(nullptr);
    net.close();
    // Also when it cannot be reached now: the login tries again.
    player().clear();
    // Registers this processor's handlers afresh while the account and link number stay.
    clear();
    registerProorocal();
    // The host may be the one that a version answer put into the options. If opening fails, the
    // connection is left without a listener.
    if (!net.open(
            options.intraGatewayServerIp.c_str(), static_cast<unsigned short>(options.intraGatewayServerPort), false))
        return;
    // Kept so that requestLoginGameServer can disconnect the gateway once the game server is
    // reached.
    gatewayIndex = net.getCurrentNetIdx();
    // If the panel does not exist or is no NetListener, the cast gives null and no listener is
    // set.
    net.setListener(dynamic_cast<NetListener*>(UiManager::getInstance()->getUi(kLoginPanel)));
}
