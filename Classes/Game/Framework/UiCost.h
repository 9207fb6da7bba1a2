#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

/// A price: what bindCost() gives. It is red while the player has less, and otherwise as the layout colours it.
class UiCost : public engine::Ref {
public:
    bool init(engine::Text* number, engine::ImageView* image);

    /// In a currency or a resource, with its small icon.
    void show(int type, int kind, int price);
    /// In anything else, of which the player has `held`.
    void showAgainst(int held, int price);

private:
    engine::Text* label = nullptr;
    engine::ImageView* icon = nullptr; // may be null
    engine::Color plainColor;
};
