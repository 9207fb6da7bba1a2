#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/NationRecords.h"

#include <string>

struct PeerageTaskConfig;

/// The nation: officials, peerage and duels.
class NationProcessor : public ProtocolProcessor {
public:
    static NationProcessor* sharedNationProcessor();
    ~NationProcessor() override;

    virtual int init();
    void clear();

    std::string getOfficialName(int) { return {}; }
    std::vector<const PeerageTaskConfig*> getPeerageTasks(int) { return {}; }
    PeerageTaskEntry* getPeerageTaskEntryById(int taskId) { return peerageTasks.getById(taskId); }
    /// 4 not met, 5 met, 6 completed.
    int isPeerageTaskFinished(int) { return 4; }

    EntryList<PeerageTaskEntry, 20> peerageTasks;

private:
    static NationProcessor* _instance;
};
