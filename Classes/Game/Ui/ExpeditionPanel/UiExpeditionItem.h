#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

/// A chapter in the expedition's strip.
class UiExpeditionItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/expedition/expeditionItem.csb";
    using ClickCallback = std::function<void(UiExpeditionItem* chapter)>;

    void onInit() override;
    void setChapterIndex(int index); // the table's row, from 0
    void setSelected(bool isSelected);
    void setEnabled(bool isEnabled); // of its touch area
    void setClickedEvent(ClickCallback callback) { onClick = std::move(callback); }

private:
    std::array<UiBindComponent*, 2> selection {}; // an arrow and a light
    engine::Widget* layoutTouch = nullptr;
    ClickCallback onClick;
};

/// A stage of the expedition's chapter.
class UiExpeditionStageItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/expedition/expeditionStageItem.csb";
    using ClickCallback = std::function<void(UiExpeditionStageItem* stage)>;

    void onInit() override;
    /// Its first four characters.
    void setTitle(std::string_view title);
    void setGray(bool isGray);
    void setIndex(int place) { index = place; }
    int getIndex() const { return index; }
    void setClickedEvent(ClickCallback callback) { onClick = std::move(callback); }
    void appearAfter(float seconds);
    void disappear();

private:
    std::array<engine::BitmapText*, 4> letters {};
    engine::Node* imgGray = nullptr;
    engine::Widget* layoutTouch = nullptr;
    int index = 0;
    ClickCallback onClick;
};
