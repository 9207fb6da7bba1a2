#pragma once

#include "engine/widget/Layout.h"

/// The layer over all panels on which the new-player guide shows its steps.
// Not built yet.
class UiNewBibleLayout : public engine::Layout {
public:
    static UiNewBibleLayout* create();

protected:
    template <class T, class... Arguments> friend T* engine::make(Arguments&&...);
    UiNewBibleLayout() = default;
};
