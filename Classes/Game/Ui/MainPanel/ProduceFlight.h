#pragma once

#include "engine/Forward.h"

struct ProduceCollected;

/// What was collected flies to its icon, which flashes when it arrives. Null when nothing shows that resource.
void flyProduce(engine::Node* root, const ProduceCollected& produce, engine::Node* icon);
