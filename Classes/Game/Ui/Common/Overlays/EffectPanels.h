#pragma once

#include "Game/Framework/UiTemplate.h"

/// An effect over the game that takes no touches, and is used again and again.
class EffectPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    /// In a loop, for a second.
    void playShortly();
};

/// The player has reached a new level.
class UiPlayerLevelUpEffect : public EffectPanel {
protected:
    void onShow() override { playShortly(); }
};

/// A gain of strength.
class UiPlayerStrengthUpEffect : public EffectPanel {
public:
    void strengthUp(int amount);

protected:
    void bindMembers() override;
    void onShow() override { playShortly(); }

private:
    engine::DigitText* txtAmount = nullptr;
};

/// A task is done.
class UiTopEffectPanel : public EffectPanel {
public:
    void playTaskFinishEffect() { playUiAnimationThenClose("animation0"); }
};

/// Starts the effect of a new level or a finished task that waits for its turn: one at a time, the level first. The
/// city and the maps call it every frame.
void showWaitingEffects();

/// The ripple under the player's finger. It stays open all the time.
class UiGameTouchEffect : public EffectPanel {
public:
    void refreshPanel() { }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onRefreshPosition(const engine::Vec2& location);
    void onSwitchUI();
};
