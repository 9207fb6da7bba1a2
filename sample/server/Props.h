#pragma once

#include "Game/Data/PropTables.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "sample/server/Bag.h"

#include <random>

namespace sample {

/// Consumables, bags and speed-ups.
class Props final : public Feature {
public:
    explicit Props(Player& owner);
    bool take(AwardTriple& award) override;
    void markSeen(int kind) override;

    void sendProps(const Request&) { props.sendAll(); }
    void use(const Request& request);
    void sell(const Request& request);
    void useAtOnce(const Request& request);
    void buyAndUse(const Request& request);

    /// How a work is shortened: what is left of it costs nothing or gold, or speed-ups are used or bought.
    enum SpeedUp { kFree, kForGold, kWithProps, kBought };
    /// The seconds that it saves of those that are left; 0 when the player can't.
    int speedUp(SpeedUp mode, int propType, int count, int secondsLeft, int goldPrice);
    Bag<PropEntry>& all() { return props; }
    int count(int propType);
    bool consume(int propType, int count);

private:
    int countAtFirst(const PropMainConfig& type) const;
    void add(int propType, int count, bool isNew);
    Goods contentOf(int propType) const; // of one; of a random bag or a choice all that it may hold
    Goods drawFrom(const Goods& contents, int count, int& lastDrawn);
    Goods redeemTickets(int propType, int count);

    const std::vector<PropMainConfig> types;
    const std::vector<PropAccelConfig> speedUps;
    const std::vector<PropResourceConfig> resources;
    std::vector<PropBagConfig> bags; // of every kind
    Bag<PropEntry> props;
    std::minstd_rand luck; // the same in every run
};

} // namespace sample
