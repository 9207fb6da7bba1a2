#pragma once

#include "engine/base/Ref.h"

/// Base of every panel.
class UiTemplate : public engine::Ref {
public:
    bool isOpen() const { return false; }
};
