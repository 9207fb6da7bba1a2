#pragma once

#include "Game/Protocol/LoginRecords.h"
#include "sample/server/Wire.h"

#include <map>

namespace sample {

/// Accounts, notices and zones. It knows two accounts from the start, "player" and "ruler", with the password "secret".
class Gateway {
public:
    explicit Gateway(unsigned short gamePort);

    void answer(const Request& request, Sender& client);

    /// The zone that the account has chosen, by the number that players see; 0 for none, and for nobody's account.
    int getChosenServer(int accountId) const;
    /// The zone stands among the account's own from now on, before the others.
    void noteRole(int accountId, int serverId);
    int getFirstAccount() const { return accounts.begin()->first; }
    int getRulerAccount() const { return getFirstAccount() + 1; }

private:
    struct Account {
        std::string name;
        std::string password;
        AccountIdentity identity {};
        int chosenServer = 0;
        std::map<int, int> roleMarks; // by server
    };
    using Entry = std::map<int, Account>::value_type; // with the account's id

    bool isChecked(const Request& request) const;
    Entry* find(std::string_view name);
    Entry& add(std::string_view name, std::string_view password);
    Entry& ofPhone(std::string_view phone); // made at the first call
    Entry& ofGuest(int accountId); // the same
    /// Null when the password or token is not the account's.
    Entry* recall(int accountId, std::string_view token);

    void sendVersion(const Request& request, Sender& client);
    void registerAccount(const Request& request, Sender& client);
    void registerPhone(const Request& request, Sender& client);
    void registerGuest(const Request& request, Sender& client);
    void logIn(const Request& request, Sender& client);
    void logInWithPhone(const Request& request, Sender& client);
    void logInAgain(const Request& request, Sender& client);
    void bindGuest(const Request& request, Sender& client);
    void bindPhone(const Request& request, Sender& client);
    void sendZones(const Request& request, Sender& client);
    void keepAdvertisingId(const Request& request, Sender& client);
    void sendNotices(const Request& request, Sender& client);
    void chooseZone(const Request& request, Sender& client);
    void logInFromChannel(const Request& request, Sender& client);
    void checkIdentity(const Request& request, Sender& client);

    using Answer = void (Gateway::*)(const Request&, Sender&);
    static const Answer kAnswers[15]; // by request id

    std::map<int, Account> accounts;
    std::vector<ZoneItem> zones;
    int lastRoleMark = 1; // the last used zone has the highest
};

} // namespace sample
