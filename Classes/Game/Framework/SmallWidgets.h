#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>

// Helpers that a panel attaches to the widgets of its layout, and keeps in a RefPtr as long as they live.

/// Repeats a button's action while it is held. The panel gives the button an ordinary click callback for the tap.
class UiTouchingButton : public engine::Ref {
public:
    static UiTouchingButton* create() { return engine::make<UiTouchingButton>(); }
    bool init() { return true; }
    void addTouchingEventListener(std::function<void(engine::Ref*)> callback, float firstDelay, float interval);
    void refreshTimer();

    engine::WeakPtr<engine::Button> button; // set before the listener is added

private:
    std::function<void(engine::Ref*)> repeat;
    float firstDelay = 0;
    float interval = 0;
};

/// Whole numbers between two bounds, picked with a slider.
class UiBoundSlider : public engine::Ref {
public:
    using Listener = std::function<void(engine::Ref* sender, int event)>; // Slider::Event

    static UiBoundSlider* create() { return engine::make<UiBoundSlider>(); }
    ~UiBoundSlider() override;
    bool init() { return true; }
    void buildBounds(int min, int max);
    void rebuildSlider() { }
    void addEventListener(Listener callback);
    void setValue(int number);
    int getValue() const { return value; }

    engine::WeakPtr<engine::Slider> slider; // set before the listener is added

private:
    void onSlider(int event);
    int toPercent(int number) const;

    Listener listener;
    int minimum = 0;
    int maximum = 0;
    int value = 0;
};

/// A text field of a layout, made editable.
class UiInputField : public engine::Ref {
public:
    static UiInputField* create() { return engine::make<UiInputField>(); }
    bool init() { return true; }
    void bindField(engine::TextField* field);
    std::string getString() const;
    void setString(const std::string& text);
    engine::EditBox* getEditBox() const { return editBox; }

private:
    engine::WeakPtr<engine::EditBox> editBox;
};

/// Lets a text count from its number to another one.
class RollNumberAction : public engine::Ref {
public:
    static RollNumberAction* create(engine::Text* text, float duration, int startValue);
    ~RollNumberAction() override;
    bool init(engine::Text* text, float duration, int startValue);
    void rollTo(int target);
    void setNum(int number);

private:
    void update(float dt);
    void show(int number);
    void stop();

    engine::WeakPtr<engine::Text> text;
    int shown = 0;
    int from = 0;
    int to = 0;
    float duration = 0;
    float elapsed = 0;
    bool idle = true;
};
