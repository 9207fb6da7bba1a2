#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"

#include <vector>

/// Buttons of which one is chosen: what bindTabs() gives. The chosen one is disabled, which is its look. Where a button
/// has them, it shows its "txt_select" and "img_select" then, and otherwise its "txt_normal" and "img_normal".
class UiTabs : public engine::Ref {
public:
    bool init(std::vector<engine::Widget*> tabs);

    void select(int tab); // a number that is no tab chooses none
    /// For tabs that stay enabled.
    void selectCaption(int tab);
    int getSelected() const { return selected; } // -1 at first
    int getCount() const { return static_cast<int>(buttons.size()); }
    engine::Widget* getButton(int tab) const; // null for a number that is no tab

private:
    std::vector<engine::Widget*> buttons;
    int selected = -1;
};
