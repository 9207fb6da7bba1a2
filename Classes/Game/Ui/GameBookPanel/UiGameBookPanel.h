#pragma once

#include "Game/Framework/UiTemplate.h"

/// Explains the game, page by page.
// Not built yet.
class UiGameBookPanel : public UiTemplate {
public:
    /// Opens the page about a panel; the section counts on from its first page.
    void setUiKind(int, int /*section*/) { }
};
