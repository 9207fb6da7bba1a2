#pragma once

#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/PlayerAttributes.h"
#include "sample/server/Feature.h"
#include "sample/server/Works.h"

#include <list>

namespace sample {

class Gateway;

/// For new players: some gold for the camp that needs them most.
inline constexpr S2CCampRecommend kRecommendedCamp { .camp = 2, .awardEconomyType = 1, .awardCount = 100 };

/// A role in one zone, with a world of its own: what it owns, and everything around it.
class Player final : public Sender {
public:
    Player(const RoleBlock& role, int serverId, int now, bool veteran);

    void enter(Sender& client, int now);
    void enterMap(int stage);
    void leave(const Sender& client);
    void answer(const Request& request);
    void tick(int now);

    /// While the player is away, nobody hears it.
    void sendBytes(std::string_view record) override;

    int now() const { return clock; }
    int getServerId() const { return serverId; }
    template <class F> F* find() const
    {
        for (const std::unique_ptr<Feature>& feature : features)
            if (auto* found = dynamic_cast<F*>(feature.get()))
                return found;
        return nullptr;
    }

    /// A currency by its type; null for types that nobody holds.
    int32_t* economy(int type);
    /// Changes a currency, not below 0, and tells it.
    void earn(int economyType, int change);
    /// Of a currency, soldiers, forage or a prop.
    int held(const AwardTriple& thing);
    /// Takes all of the price, or nothing when something lacks.
    [[nodiscard]] bool pay(const Goods& price);
    void give(AwardTriple award);
    void give(const Goods& awards);
    /// Gives awards and tells the first five as the answer to a request.
    void reward(int requestId, int value, const Goods& awards);
    /// Tells the notification dots, after a change of `tips`.
    void sendTips() { send(tips); }
    void markSeen(int kind);
    void renewOwner();
    /// Into a record that tells whose it is.
    template <class Record> void sign(Record& record) const
    {
        record.ownerPortrait = role.portraitId;
        std::memcpy(record.ownerName, role.name, sizeof(record.ownerName));
    }
    void bookPayment(const TreasureConfig& treasure);
    int counter(int index) const;
    void setCounter(int index, int value);
    void addToCounter(int index, int change = 1) { setCounter(index, counter(index) + change); }

    const bool isVeteran; // the sample's own account, not a role made by the player
    RoleBlock role;
    S2CPlayerAttribute attributes;
    S2CContentTips tips { .friendRequests = 1, .signinAwards = 1 }; // each feature keeps its own fields
    Works works;

private:
    int serverId;
    int clock;
    Sender* client = nullptr; // null while away
    std::vector<std::unique_ptr<Feature>> features;
    Answers answers;
};

/// Every role of every zone.
class Players {
public:
    /// Answers a login, a new role or the return after a lost connection; null when nobody comes in by it.
    Player* letIn(const Request& request, Gateway& gateway, Sender& client, int now);

private:
    Player* logIn(const Request& request, Gateway& gateway, Sender& client, int now);
    Player* create(const Request& request, Gateway& gateway, Sender& client, int now);
    Player* comeBack(const Request& request, Sender& client, int now);
    Player* findRole(int accountId, int serverId);
    Player& add(int accountId, const RoleBlock& role, int serverId, int now, bool isVeteran);

    struct Role {
        Role(int account, const RoleBlock& role, int serverId, int now, bool isVeteran)
            : accountId(account)
            , player(role, serverId, now, isVeteran)
        {
        }
        int accountId;
        Player player;
    };
    std::list<Role> roles;
};

} // namespace sample
