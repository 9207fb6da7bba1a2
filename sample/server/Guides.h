#pragma once

#include "Game/Protocol/GuideRecords.h"
#include "sample/server/Player.h"

namespace sample {

/// How far the new-player guide and the main tasks are.
struct Guides : Feature {
    explicit Guides(Player& owner);
    void enter() override { player.send(mainTask); }

    void sendGuide(const Request&) { player.send(guide); }
    void setGuide(const Request& request);
    void finishMainTask(const Request& request);

    S2CRoleGuide guide {};
    S2CMainTask mainTask { .taskId = 1, .progress = 1, .state = 1 };
};

} // namespace sample
