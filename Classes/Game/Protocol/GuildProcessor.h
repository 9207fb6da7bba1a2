#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/GuildWorkRecords.h"

/// The guild, and the timed works that its members shorten.
class GuildProcessor : public ProtocolProcessor {
public:
    static GuildProcessor* sharedGuildProcessor();
    ~GuildProcessor() override;

    virtual int init();
    void clear();

    void requestInfo() { }
    void requestGuildTechList() { sendWords(277, 0); }
    void requestGuildGiftList() { sendWords(295); }
    void cancelGuildSupplySupplyItem(int) { }
    /// Whether one of the guild's three strategy targets is this city.
    bool isStrategyTarget(int) const { return false; }

    EntryList<GuildWorkEntry, 50> works; // the player's own

private:
    static GuildProcessor* _instance;
};
