#pragma once

#include "engine/widget/Layout.h"

struct GuideConfig;

/// The layer over all panels on which the new-player guide shows its steps.
// Not built yet.
class UiNewBibleLayout : public engine::Layout {
public:
    static UiNewBibleLayout* create();
    const GuideConfig* getNewGuideConfig() const { return nullptr; } // Not built yet.

protected:
    template <class T, class... Arguments> friend T* engine::make(Arguments&&...);
    UiNewBibleLayout() = default;
};
