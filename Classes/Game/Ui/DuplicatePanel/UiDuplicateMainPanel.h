#pragma once

#include "Game/Framework/UiTemplate.h"

class UiResourceItem;

/// The campaign: a chapter's stages on its map.
// Not built yet.
class UiDuplicateMainPanel : public UiTemplate {
public:
    UiResourceItem* getTokenResItem() const { return nullptr; }
};
