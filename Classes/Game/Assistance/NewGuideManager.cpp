#include "Game/Assistance/NewGuideManager.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GuideTables.h"
#include "Game/Protocol/PlayerProcessor.h"

#include <utility>

NewGuideManager* NewGuideManager::m_pInstance = nullptr;

NewGuideManager* NewGuideManager::sharedNewGuideManager()
{
    if (!m_pInstance)
        m_pInstance = new NewGuideManager;
    return m_pInstance;
}

void NewGuideManager::purgeInstance()
{
    if (NewGuideManager* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}

void NewGuideManager::finishGroup(int group, int frame)
{
    static constexpr int kFirstOneOffGroup = 10'000;
    const auto* row = findConfig<GuideConfig>(frame, group);
    if (!row)
        return;
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    player.requestSetGuideValue(group, row->peerage);
    if (const int index = group - kFirstOneOffGroup; index < 0) {
        player.roleGuide.finishedGroup = group;
        player.attributes.counters[kCounterGuide] = row->peerage;
    } else if (index < std::ssize(player.roleGuide.dynamicGuides) && !player.isDynamicGuideFinish(group)) {
        player.roleGuide.dynamicGuides[index] = 1;
    }
}
