/*
 * Answers what a client asks before it enters the game: registering, logging in, binding accounts,
 * reading notices and choosing a zone. A request's id picks a method from kAnswers, which reads
 * the request's record, in most cases tests its check, looks into the accounts map and sends an
 * answer. Guest ids and tokens follow from each other, and phone ids and tokens from the phone, so
 * recall can rebuild such an account that an earlier run of the server made. Accounts live in
 * memory only. The chosen zone and the role marks kept in them link the login to the rest of the
 * server, through getChosenServer and noteRole.
 */
#include "sample/server/Gateway.h"

#include "Game/Runtime/HelperUtils.h"
#include "engine/base/Utf8.h"

#include <climits>

namespace sample {

using engine::fieldText;

// Goes out to the client in sendVersion, and isChecked expects its checksum back. Both must keep
// using the same number, or the checked requests are refused.
static constexpr int64_t kLinkNumber = 20'240'305;
// The two accounts of the constructor get 1001 and 1002.
static constexpr int kFirstAccount = 1001;
static constexpr int kFirstGuest = 100'001; // apart from the others: a later run must not give their ids away
// Phone accounts take the ids from here to 1,999,999,999, which still fits an int. The guests'
// range ends below it, and recall relies on that border.
static constexpr int kFirstPhone = 1'000'000'000;
// Tells a guest's token from a password that he has chosen himself; recall branches on it.
static constexpr const char* kGuestToken = "guest-";

// Results of the account answers; each answer has its own numbers for the others.
static constexpr int kDone = 0, kWrongCheck = 1;

// The position is the request id, so the order must not change. The id of the answer can be
// another number: registerPhone stands at 2 and answers with 3, registerGuest stands at 3 and
// answers with 2.
const Gateway::Answer Gateway::kAnswers[] = {
    &Gateway::sendVersion,
    &Gateway::registerAccount,
    &Gateway::registerPhone,
    &Gateway::registerGuest,
    &Gateway::logIn,
    &Gateway::logInWithPhone,
    &Gateway::logInAgain,
    &Gateway::bindGuest,
    &Gateway::bindPhone,
    &Gateway::sendZones,
    &Gateway::keepAdvertisingId,
    &Gateway::sendNotices,
    &Gateway::chooseZone,
    &Gateway::logInFromChannel,
    &Gateway::checkIdentity,
};

// A zone has two numbers: zone 3 is sent with iid 103 and serverId 3. The client chooses by iid,
// while chosen zones and role marks are kept by serverId.
static ZoneItem makeZone(int number, const char* name, int state, unsigned short port)
{
    ZoneItem zone { .iid = 100 + number, .serverId = number, .port = port, .state = state };
    setField(zone.name, name);
    setField(zone.host, "127.0.0.1");
    setField(zone.flagList, "1,1,1,1,1,1,1,1");
    return zone;
}

// The zones share one port, so the number of the chosen zone is what tells them apart afterwards.
Gateway::Gateway(unsigned short gamePort)
{
    static constexpr const char* kNames[] = { "First Light", "Old Bridge", "Grey Tower", "Red Meadow", "Long Shore",
        "High Pass", "Still Lake", "North Gate", "Three Mills", "Black Ford", "White Cliff", "New Harbour" };
    // The third zone gets state 2, the others among the first ten get state 1, and the last two
    // get 0.
    for (int i = 0; i < static_cast<int>(std::size(kNames)); ++i)
        zones.push_back(makeZone(i + 1, kNames[i], i == 2 ? 2 : i < 10 ? 1 : 0, gamePort));
    // The order matters: getFirstAccount takes the lowest id in the map and getRulerAccount the
    // one after it. Both accounts start with mark 1 on server 1, below the marks that noteRole
    // gives.
    add("player", "secret").second.roleMarks[1] = 1;
    add("ruler", "secret").second.roleMarks[1] = 1;
}

// A request id outside the table is dropped without an answer; the bounds keep the index inside
// the array.
void Gateway::answer(const Request& request, Sender& client)
{
    if (request.id() >= 0 && request.id() < static_cast<int>(std::size(kAnswers)))
        std::invoke(kAnswers[request.id()], this, request, client);
}

// Reads the check through one record type whatever the request is, so the check has to stand at
// the same place in the other records that are tested here.
bool Gateway::isChecked(const Request& request) const
{
    return request.as<RequestQuickRegister>().check == HelperUtils::cal_crc(kLinkNumber);
}

// --- Accounts ---

Gateway::Entry* Gateway::find(std::string_view name)
{
    // The map is ordered by id, so a name takes a walk through it. An account made by ofPhone has
    // the phone as its name and is found here too.
    const auto found = std::find_if(
        accounts.begin(), accounts.end(), [name](const Entry& entry) { return entry.second.name == name; });
    return found == accounts.end() ? nullptr : &*found;
}

Gateway::Entry& Gateway::add(std::string_view name, std::string_view password)
{
    // The size counts guests and phone accounts as well, so numbers can be skipped. Nothing is
    // erased from the map, so the size only grows and no number comes twice.
    const int id = kFirstAccount + static_cast<int>(accounts.size());
    // References to map entries stay valid when others are added, so callers may hold on to the
    // result.
    return *accounts.emplace(id, Account { std::string(name), std::string(password) }).first;
}

/// What the client keeps instead of a password. It names the phone, so that any run of the server knows it again.
static std::string tokenOfPhone(std::string_view phone)
{
    // The phone stands before the hyphen, where recall cuts it out again; the checksum of its
    // number follows.
    return std::string(phone) + "-" + std::to_string(HelperUtils::cal_crc(std::atol(std::string(phone).c_str())));
}

Gateway::Entry& Gateway::ofPhone(std::string_view phone)
{
    // A known phone returns its account, so repeated logins do not make new ones.
    if (Entry* known = find(phone))
        return *known;
    // Keeps the last nine digits: a phone that ends in 123456789 gets the id 1,123,456,789. The
    // same phone gets the same id in any run.
    const int id = kFirstPhone + static_cast<int>(std::atol(std::string(phone).c_str()) % 1'000'000'000);
    Entry& made = *accounts.emplace(id, Account { std::string(phone), tokenOfPhone(phone) }).first;
    setField(made.second.identity.phone, phone);
    return made;
}

/// Follows from the id, so that any run of the server knows the guest again.
static std::string tokenOfGuest(int accountId) { return kGuestToken + std::to_string(accountId); }

// An entry that exists already is left as it is, since emplace does not overwrite. A guest who has
// bound a name and a password therefore keeps them.
Gateway::Entry& Gateway::ofGuest(int accountId)
{
    return *accounts.emplace(accountId, Account { "guest" + std::to_string(accountId), tokenOfGuest(accountId) }).first;
}

// First rebuilds the account if the id and the token allow it, then compares the stored password.
// The rebuilding steps do not touch an account that exists, so for it the stored password decides.
Gateway::Entry* Gateway::recall(int accountId, std::string_view token)
{
    // The token can be computed from the id alone, so it is tested before there is an account.
    if (accountId >= kFirstGuest && token == tokenOfGuest(accountId))
        ofGuest(accountId);
    // Without a hyphen, find gives npos and the whole token is taken as the phone.
    const std::string phone(token.substr(0, token.find('-')));
    if (!accounts.contains(accountId) && HelperUtils::isValidPhoneNumber(phone) && token == tokenOfPhone(phone))
        ofPhone(phone);
    // A guest who has kept his account, by a password that only an earlier run knew.
    if (accountId >= kFirstGuest && accountId < kFirstPhone && !token.starts_with(kGuestToken))
        accounts.emplace(accountId, Account { "guest" + std::to_string(accountId), std::string(token) });
    // The id made by ofPhone comes from the phone and not from the request. If the client sent
    // another id, nothing is found here and the result is null.
    const auto found = accounts.find(accountId);
    return found != accounts.end() && found->second.password == token ? &*found : nullptr;
}

// Leaves the result at its initial value; registerAccount and registerPhone set it only when they
// refuse.
static S2CRegister registered(int id, int accountId, std::string_view name, std::string_view password)
{
    S2CRegister answer { .id = id, .accountId = accountId };
    setField(answer.account, name);
    setField(answer.password, password);
    return answer;
}

// Refuses with 1 for a wrong check, 2 for an empty name or password and 3 for a name in use. The
// account id stays 0 then, and the name and password are sent back in either case.
void Gateway::registerAccount(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestAccount>();
    const std::string_view name = fieldText(asked.account), password = fieldText(asked.password);
    S2CRegister answer = registered(1, 0, name, password);
    if (!isChecked(request))
        answer.result = kWrongCheck;
    else if (name.empty() || password.empty())
        answer.result = 2;
    else if (find(name))
        answer.result = 3;
    else
        answer.accountId = add(name, password).first;
    client.send(answer);
}

// The client gets the token in the place of a password and can show it to logInAgain later. Unlike
// logInWithPhone, this refuses a phone that has an account already.
void Gateway::registerPhone(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestRegisterPhone>();
    const std::string_view phone = fieldText(asked.phone);
    S2CRegister answer = registered(3, 0, phone, tokenOfPhone(phone));
    if (!isChecked(request))
        answer.result = kWrongCheck;
    else if (!HelperUtils::isValidPhoneNumber(std::string(phone)))
        answer.result = 2;
    else if (find(phone))
        answer.result = 3;
    else
        answer.accountId = ofPhone(phone).first;
    client.send(answer);
}

void Gateway::registerGuest(const Request& request, Sender& client)
{
    if (!isChecked(request))
        return client.send(S2CRegister { .id = 2, .result = kWrongCheck });
    // Takes the lowest free id: 100,001 for the first guest of a run, then 100,002. Guests whom
    // recall has brought back in this run are stepped over.
    int id = kFirstGuest;
    while (accounts.contains(id))
        ++id;
    const Account& account = ofGuest(id).second;
    client.send(registered(2, id, account.name, account.password));
}

void Gateway::logIn(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestAccount>();
    const std::string_view name = fieldText(asked.account), password = fieldText(asked.password);
    // Starts as a refusal, which stands unless the check is right.
    S2CLogon answer { .id = 4, .result = kWrongCheck };
    setField(answer.account, name);
    if (isChecked(request)) {
        const Entry* found = find(name);
        // An unknown name and a wrong password give the same result 2.
        answer.result = found && found->second.password == password ? kDone : 2;
        if (answer.result == kDone) {
            answer.accountId = found->first;
            answer.identity = found->second.identity;
        }
    }
    client.send(answer);
}

// Also serves as registration: the first login with a valid phone makes the account.
void Gateway::logInWithPhone(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestPhoneLogon>();
    const std::string_view phone = fieldText(asked.phone);
    S2CPhoneLogon answer { .result = kWrongCheck };
    if (isChecked(request)) {
        // The client has had the code checked by the service that sent it.
        const bool isKnown = HelperUtils::isValidPhoneNumber(std::string(phone)) && !fieldText(asked.smsCode).empty();
        answer.result = isKnown ? kDone : 2;
        if (isKnown) {
            // A binding to the map entry, not a copy. The password sent back is the phone's token,
            // by which recall knows the account in a later run.
            const auto& [id, account] = ofPhone(phone);
            answer.accountId = id;
            setField(answer.account, account.name);
            setField(answer.password, account.password);
            answer.identity = account.identity;
        }
    }
    client.send(answer);
}

// For a client that has kept its id and its password or token from before. The id is sent back
// even when the login is refused.
void Gateway::logInAgain(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestQuickLogin>();
    S2CLogon answer { .id = 5, .accountId = asked.accountId, .result = kWrongCheck };
    if (isChecked(request)) {
        const Entry* found = recall(asked.accountId, fieldText(asked.password));
        answer.result = found ? kDone : 2;
        if (found) {
            setField(answer.account, found->second.name);
            answer.identity = found->second.identity;
        }
    }
    client.send(answer);
}

void Gateway::bindGuest(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestBindAccount>();
    const std::string_view name = fieldText(asked.account), password = fieldText(asked.password);
    // May be the end of the map; it is used only after the comparison below has ruled that out.
    const auto guest = accounts.find(asked.accountId);
    S2CBindAccount answer { .id = 7, .accountId = asked.accountId };
    setField(answer.account, name);
    if (!isChecked(request))
        answer.result = kWrongCheck;
    else if (guest == accounts.end())
        answer.result = 2;
    else if (name.empty() || password.empty())
        answer.result = 3;
    else if (find(name))
        answer.result = 4;
    else {
        // The account keeps its id, and with it the chosen zone and the role marks. From here on
        // the guest token no longer matches the stored password; the new one does.
        guest->second.name = name;
        guest->second.password = password;
    }
    client.send(answer);
}

// Notes the phone in the identity only: the account keeps its name and password. The refusals are
// numbered as in bindGuest, with 3 for an invalid phone.
void Gateway::bindPhone(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestBindAccountPhone>();
    const std::string_view phone = fieldText(asked.phone);
    const auto account = accounts.find(asked.accountId);
    S2CBindAccount answer { .id = 8, .accountId = asked.accountId };
    if (!isChecked(request))
        answer.result = kWrongCheck;
    else if (account == accounts.end())
        answer.result = 2;
    else if (!HelperUtils::isValidPhoneNumber(std::string(phone)))
        answer.result = 3;
    else if (find(phone))
        answer.result = 4;
    else
        setField(account->second.identity.phone, phone);
    client.send(answer);
}

void Gateway::logInFromChannel(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestThirdPartyLogin>();
    S2CThirdPartyLogon answer { .result = kWrongCheck };
    if (isChecked(request) && !fieldText(asked.userId).empty()) {
        // User 42 of a channel gets the account "channel 42", made at the first login. An empty
        // user id is refused with the same number as a wrong check.
        const std::string name = "channel " + std::string(fieldText(asked.userId));
        const Entry* known = find(name);
        // Both sides are references, so id and account name the entry in the map itself.
        const auto& [id, account] = known ? *known : add(name, "");
        answer.accountId = id;
        answer.identity = account.identity;
        answer.result = kDone;
    }
    client.send(answer);
}

void Gateway::checkIdentity(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestGatewayAutoNym>();
    S2CIdCardVerify answer {};
    setField(answer.identityNumber, fieldText(asked.identityNumber));
    setField(answer.legalName, fieldText(asked.legalName));
    const auto account = accounts.find(asked.accountId);
    // Tests that the account exists and that the number has 18 characters; its content is not
    // looked at.
    answer.result = account != accounts.end() && fieldText(asked.identityNumber).size() == 18 ? 0 : 1;
    // Result 0 implies that the account was found, so the iterator may be used here.
    if (answer.result == 0) {
        setField(account->second.identity.identityNumber, fieldText(asked.identityNumber));
        setField(account->second.identity.legalName, fieldText(asked.legalName));
    }
    client.send(answer);
}

// --- Versions, notices and zones ---

void Gateway::sendVersion(const Request&, Sender& client)
{
    client.send(S2CVersion { .linkNumber = kLinkNumber, .reviewVersion = INT_MAX });
}

void Gateway::keepAdvertisingId(const Request&, Sender& client) { client.sendWords(10, 0); }

static LoginNotice makeNotice(int kind, const char* title, const char* content)
{
    LoginNotice notice { .kind = kind };
    setField(notice.title, title);
    setField(notice.content, content);
    return notice;
}

void Gateway::sendNotices(const Request&, Sender& client)
{
    client.sendList(11,
        std::vector {
            makeNotice(1, "Welcome", "This is the sample game.<br>Its server forgets everything when it ends."),
            makeNotice(
                1, "The country war", "Eight countries fight over one map. <color=42,198,74>Yours needs you.</>"),
            makeNotice(2, "Announcement",
                "<size=28>All zones are open</><br><br>The lantern festival has begun: a gift waits for you each day, "
                "and "
                "its lanterns buy goods at the exchange.<br><br>The season of the country war lasts four weeks. Its "
                "awards "
                "come by mail."),
        });
}

// An unknown account or a wrong check gets no answer at all, not even an empty list.
void Gateway::sendZones(const Request& request, Sender& client)
{
    const auto account = accounts.find(request.as<RequestZoneList>().accountId);
    if (!isChecked(request) || account == accounts.end())
        return;
    // A copy, because the marks differ from account to account while the zones are shared by them.
    std::vector<ZoneItem> list = zones;
    for (ZoneItem& zone : list)
        if (const auto mark = account->second.roleMarks.find(zone.serverId); mark != account->second.roleMarks.end())
            zone.roleMark = mark->second;
    client.sendList(9, list);
}

// As in sendZones, a refused request stays without an answer.
void Gateway::chooseZone(const Request& request, Sender& client)
{
    const auto asked = request.as<RequestSelectZone>();
    const auto account = accounts.find(asked.accountId);
    // Compares the iid but stores the serverId below: a request for 103 is kept as 3.
    const auto zone
        = std::find_if(zones.begin(), zones.end(), [&asked](const ZoneItem& item) { return item.iid == asked.zoneId; });
    if (!isChecked(request) || account == accounts.end() || zone == zones.end())
        return;
    account->second.chosenServer = zone->serverId;
    client.send(S2CSelectZone {});
}

// Zone numbers start at 1, so 0 is free to mean none.
int Gateway::getChosenServer(int accountId) const
{
    const auto account = accounts.find(accountId);
    return account == accounts.end() ? 0 : account->second.chosenServer;
}

// The counter is shared by the accounts and only rises, so the server noted last has the account's
// highest mark. A role on server 5 and then one on server 1 give, for the first calls, 2 and 3. An
// unknown account changes nothing.
void Gateway::noteRole(int accountId, int serverId)
{
    if (const auto account = accounts.find(accountId); account != accounts.end())
        account->second.roleMarks[serverId] = ++lastRoleMark;
}

} // namespace sample
