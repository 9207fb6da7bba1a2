#pragma once

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"

// The panel manager in short words. A class names the kind for which it is registered; one that serves several kinds
// needs the number too.

/// Null when it cannot open.
inline UiTemplate* openPanel(int kind) { return UiManager::getInstance()->openUi(kind); }
template <class Panel> Panel* openPanel(int kind = RegisterUi<Panel>::kindOfClass)
{
    return dynamic_cast<Panel*>(openPanel(kind));
}
/// Opens the panel, then calls its setter: openPanel(&UiHeroOperatePanel::setHeroID, heroId)
template <class Panel, class Setter, class... Values> Panel* openPanel(Setter Panel::* setter, Values&&... values)
{
    Panel* panel = openPanel<Panel>();
    if (panel)
        (panel->*setter)(std::forward<Values>(values)...);
    return panel;
}

inline bool isPanelOpen(int kind) { return UiManager::getInstance()->isUiOpen(kind); }
/// Null unless it is open.
template <class Panel> Panel* findOpenPanel(int kind = RegisterUi<Panel>::kindOfClass)
{
    return isPanelOpen(kind) ? UiManager::getInstance()->getUi<Panel>(kind) : nullptr;
}
/// For a panel that is not on the stack; the top of that goes by popPanel().
inline void closePanel(int kind) { UiManager::getInstance()->closeUi(kind); }
inline void popPanel() { UiManager::getInstance()->popUi(); }
/// For a panel that may lie open below others, where openPanel would leave it. The caller's own window may close on the
/// way, so what is needed of that is copied first.
inline void closePanelsAbove(int kind)
{
    const UiManager& panels = *UiManager::getInstance();
    while (panels.isUiInStack(kind) && panels.getTopUiKindInStack() != kind) {
        endWait(); // each window that comes to the top on the way has asked for its own
        popPanel();
    }
}

/// Whether the player has reached a feature. The second tells him what it takes when he has not.
bool isFeatureOpen(int feature);
bool requireFeature(int feature);
