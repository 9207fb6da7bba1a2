#pragma once

#include "Game/Protocol/LoginRecords.h"
#include "Game/Protocol/UserLoginItems.h"
#include "Game/Runtime/ProtocolProcessor.h"

#include <string>

/// The gateway: versions, accounts, notices and zones; then the way to the chosen game server.
class LoginProcessor : public SharedProcessor<LoginProcessor> {
public:
    static LoginProcessor* sharedLoginProcessor();

    int init();
    void clear();
    void registerProorocal();

    void requestVersion(int channel, const char* advertisingId);
    void requestRegisterAccount(const char* account, const char* password);
    void requestRegisterPhone(const char* phone);
    void requestQuickRegister();
    void requestLoginAccount(const char* account, const char* password);
    void requestLogonWithPhone(const char* phone, const char* smsAppKey, const char* countryCode, const char* smsCode);
    void requestQuickLogin(int accountId, const char* password);
    void requestBindingAccount(int guestAccountId, const char* account, const char* password);
    void requestBindAccountWithPhone(int accountId, const char* phone);
    void requestZoneList();
    /// Sends the device's advertising id, once per installation.
    void requestActiveIDFA();
    void requestNoticeContent();
    void requestSelectZone(int accountId, int zoneId);
    void requestThirdPartyLogin(int base, int channelType, const char* userId, const char* userName, const char* token);
    void requestTTThirdPartyLogin(const char* userId, int base, int channelType, const char* token);
    void requestBindAutoNym(const char* legalName, const char* identityNumber);
    void requestDelAccount() { }

    /// Leaves the gateway for the game server and starts the handlers of the game.
    void requestLoginGameServer(const char* host, unsigned short port);
    void reconnectGateway();

    /// The last zone with that id; 0 when there is none.
    int getZoneIdxbyId(int zoneId) const;
    std::string getZoneStatusString(int state) const;
    int getPlayerAge() const;
    /// 0 no identity number, 1 under 18, 2 of age.
    int verifyIdCardInfo() const;
    bool isOpenClientAvoidIndulge() const { return false; }

    UserLoginItems logins;
    int zoneCount = 0;
    ZoneItem zones[128] {}; // by zone id
    int ownZoneCount = 0;
    ZoneItem ownZones[128] {}; // where the account has a role, the last used first
    // They are for everybody and asked for once in a run, so they stay when another player logs in.
    static inline int noticeCount = 0;
    static inline LoginNotice notices[10] {};
    static inline LoginNotice announcement {};

    int64_t linkNumber = 0;
    int accountId = 0;
    char account[64] {}; // of the last login request
    char password[32] {};
    AccountIdentity identity {};
    int loginState = 0; // -1 started, 0 version asked, 1 version known, 2 logged in
    int gatewayIndex = -1; // the connection of the gateway

    // For the resource update.
    bool hasNewFiles = false;
    int patchAppVersion = 0;
    int patchVersion = 0;
    float patchSize = 0;
    char patchDigest[64] {};
    float dataPackageSize = 0;
    char dataPackageList[1024] {};

private:
    void processRequestVersionResult(unsigned, const void*, unsigned);
    void processRegisteAccountResult(unsigned, const void*, unsigned);
    void processQuickRegisterResult(unsigned, const void*, unsigned);
    void processRegisterPhoneResult(unsigned, const void*, unsigned);
    void processLogonAccountResult(unsigned, const void*, unsigned);
    void processQuickLogonResult(unsigned, const void*, unsigned);
    void processLogonWithPhoneResult(unsigned, const void*, unsigned);
    void processBindingAccountResult(unsigned, const void*, unsigned);
    void processBindAccountWithPhoneResult(unsigned, const void*, unsigned);
    void processRequestZonelistResult(unsigned, const void*, unsigned);
    void processRequestActiveIDFAResult(unsigned, const void*, unsigned);
    void processRequestNoticeContentResult(unsigned, const void*, unsigned);
    void processSelectZoneResult(unsigned, const void*, unsigned);
    void processThirdPartyLogonResult(unsigned, const void*, unsigned);
    void processIdCardVerifyResult(unsigned, const void*, unsigned);
    void processDelingAccountResult(unsigned, const void*, unsigned) { }

    int64_t checkValue() const;
    const S2CRegister* readRegistration(const void* record, unsigned length, const int (&tips)[3]);
    void enterAccount(int id);
    void rememberLogin(int id, const char* name, const char* secret, bool isPhone);

    static const Incoming<LoginProcessor> kIncoming[];
};
