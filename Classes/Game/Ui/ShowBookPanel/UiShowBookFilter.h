#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <span>

/// A button that names the value of a filter, and the pop-up in which that is chosen. Bound to a page's root.
class UiShowBookFilter : public UiBindComponent {
public:
    struct Look {
        const char* button;
        const char* caption;
        const char* popUp;
        const char* mark;
        std::span<const char* const> entries; // the last one admits all
        int firstValue = 0;
        int buttonSound = kNoSound;
    };
    static UiShowBookFilter* create(engine::Node* page, const Look& look, std::function<void()> onChanged);

    int getValue() const { return value; }
    void setValue(int chosen, bool updateCaption); // one without an entry is ignored
    /// Of two filters on one page only one is open.
    void takeTurnsWith(UiShowBookFilter* other);
    /// Closes the pop-up unless the finger is on it.
    void onScreenTouched(engine::Vec2 worldPoint);

private:
    void bindFilter(const Look& look);
    void toggle();

    engine::Node* popUp = nullptr;
    engine::Node* mark = nullptr;
    engine::BitmapText* caption = nullptr;
    std::vector<engine::Text*> entries;
    std::function<void()> onChanged;
    UiShowBookFilter* rival = nullptr; // lives as long as this one
    int firstValue = 0;
    int value = 0;
    bool wasOpenAtTouch = false; // the button must not open again what the same finger has closed
};
