#pragma once

#include "Game/Framework/UiTemplate.h"

#include <optional>

/// The pointing hand of the guides, over any screen. It takes no touch away, but watches where each one ends: one
/// beside the target ends the task guide.
class UiTaskGuidePanel : public UiTemplate {
public:
    /// At a place of the window. A hand that is shown stays where it is.
    void showHand(engine::Vec2 position, bool hideOnClick);
    void hideHand();
    bool isInGuiding() const;
    /// What the hand points at; it does not move the hand.
    void focusNode(const engine::Node* node);
    void clearFocus();
    bool getClickHide() const { return isClickHide; }
    void setClickHide(bool hideOnClick) { isClickHide = hideOnClick; }

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onTouchEnd(engine::Vec2 point);

    engine::Node* hand = nullptr;
    std::optional<engine::Size> targetSize; // the widget itself may be gone by the next touch
    bool isClickHide = false;
};
