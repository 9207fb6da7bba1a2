#pragma once

// What the steps of auto-play say again and again. For sources only.

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/Hosting/CommonHosting.h"
#include "Game/Assistance/HostingManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"

namespace hosting {

inline bool isInStage(int stage) { return GameManager::getInstance()->getcurrStage() == stage; }
inline void closePanels()
{
    UiManager::getInstance()->closeNormalPanels();
    for (const int kind : { kUiMessageAwardAllPanel, kUiMessageBoxPanel }) // what came late lies above them
        closePanel(kind);
}

/// In an open panel, on top or not; else null.
inline engine::Node* find(int kind, std::string_view path)
{
    const auto* panel = findOpenPanel<UiTemplate>(kind);
    return panel ? CommonHosting::findNodeByPath(panel->getRootNode(), path) : nullptr;
}

/// The same, unless the node itself is hidden.
inline engine::Node* findShown(int kind, std::string_view path)
{
    engine::Node* node = find(kind, path);
    return node && node->isVisible() ? node : nullptr;
}

/// Null unless it is open over a battle.
template <class Panel = UiTemplate> Panel* findBattlePanel(int kind)
{
    return isInStage(kBattleStage) ? findOpenPanel<Panel>(kind) : nullptr;
}

/// Whatever its background.
inline bool isLastOpened(int kind)
{
    const UiTemplate* last = UiManager::getInstance()->getLastOpenedUi();
    return last && last->getKindID() == kind && last->isOpen();
}

/// False for null.
inline bool tap(engine::Node* node)
{
    if (node)
        HostingManager::getInstance()->simulateClickEventOnScreenWithNode(node);
    return node;
}

inline bool tap(int kind, std::string_view path) { return tap(find(kind, path)); }

/// Only in the top panel.
inline bool press(int kind, std::string_view path)
{
    return CommonHosting::focusUiNode(kind, path, kFocusFinishesGuide, true);
}

/// What a battle waits for that is no task's, be it one of others, the defence of an own slot or what a task has given
/// up: that it begins, or that he leaves it. The way back is hidden while he may attack once more.
inline bool passBattle()
{
    static constexpr int kResults[] = { kUiWatchBattleResultPanel, kUiContendWatchBattleResultPanel,
        kUiCaptureBattleResultSequencePanel, kUiCaptureBattleResultPanel, kUiContendBattleResultPanel };
    return isInStage(kBattleStage)
        && (tap(findShown(kUiBattleBeforeDeployPanel, "btn_fight"))
            || std::ranges::any_of(kResults, [](int kind) { return tap(findShown(kind, "btn_back")); }));
}

inline bool pressMain(std::string_view name)
{
    return CommonHosting::focusMainUiNode(name, kFocusFinishesGuide, true, 0.5f);
}

} // namespace hosting
