/*
 * Keeps one creation function for each stage id; the table is built at first use, so static
 * registrations can run in any order.
 */
#include "Game/Framework/GameStage.h"

#include <array>

static std::array<StageRegistration::Create, kStageCount>& registry()
{
    static std::array<StageRegistration::Create, kStageCount> classes {};
    return classes;
}

StageRegistration::StageRegistration(GameStageId id, Create create) { registry().at(id) = create; }

GameStage* createStage(GameStageId id)
{
    const StageRegistration::Create create = registry().at(id);
    return create ? create() : nullptr;
}
