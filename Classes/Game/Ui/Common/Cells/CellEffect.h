#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"

class UiBindComponent;

/// An effect on a node of a cell, such as the light around a chosen one. Hidden, and without its animation, until it is
/// needed: lists hold hundreds of cells.
class CellEffect {
public:
    CellEffect();
    ~CellEffect();
    CellEffect(const CellEffect&) = delete;
    CellEffect& operator=(const CellEffect&) = delete;

    void init(engine::Node* node, const char* layout);
    void play(bool loop);
    void stop();

private:
    engine::RefPtr<UiBindComponent> effect; // from the first play on
    engine::Node* node = nullptr; // borrowed from the cell's layout
    const char* layout = nullptr;
};

inline constexpr const char* kSelectEffectLayout = "ui/common/itemSelectEffect.csb";
