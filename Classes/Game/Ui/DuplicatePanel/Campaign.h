#pragma once

#include "Game/Data/ConfigManager.h"
#include "Game/Data/StageTables.h"
#include "Game/Protocol/DuplicateProcessor.h"

/// What holds for a whole chapter stands in the row of its first stage.
inline const DuplicateConfig* findChapterConfig(int chapter) { return findConfig<DuplicateConfig>(chapter, 1); }

/// In the order of their ids.
inline std::vector<const SpecialStageConfig*> expeditionStagesOf(int chapterId)
{
    std::vector<const SpecialStageConfig*> stages;
    for (int id = 1; id <= allConfigs<SpecialStageConfig>().size(); ++id) {
        if (const auto* stage = findConfig<SpecialStageConfig>(id); stage && stage->chapterId == chapterId)
            stages.push_back(stage);
    }
    return stages;
}
