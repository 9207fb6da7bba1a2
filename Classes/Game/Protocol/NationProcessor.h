#pragma once

#include "Game/Protocol/EntryList.h"

struct PeerageTaskConfig;

#pragma pack(push, 1)

struct PeerageTaskEntry {
    int32_t taskId;
    int32_t progress;
    int32_t unused;
    int32_t state; // 1 completed and rewarded
};
static_assert(sizeof(PeerageTaskEntry) == 16);

#pragma pack(pop)

/// The nation: officials, peerage and duels.
class NationProcessor : public ProtocolProcessor {
public:
    static NationProcessor* sharedNationProcessor();
    ~NationProcessor() override;

    virtual int init();
    void clear();

    std::vector<const PeerageTaskConfig*> getPeerageTasks(int) { return {}; }
    PeerageTaskEntry* getPeerageTaskEntryById(int taskId) { return peerageTasks.getById(taskId); }
    /// 4 not met, 5 met, 6 completed.
    int isPeerageTaskFinished(int) { return 4; }

    EntryList<PeerageTaskEntry, 20> peerageTasks;

private:
    static NationProcessor* _instance;
};
