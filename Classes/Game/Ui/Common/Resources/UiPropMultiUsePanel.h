#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Resources/Speedups.h"

class UiAwardItem;
struct PropResourceConfig;

inline constexpr int kNothingMissing = -1;

/// Uses several props of one kind at once: for what they hold, or to shorten a work. The opener calls one of the two
/// binds, and hears the server's answer itself.
class UiPropMultiUsePanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

    /// `missing` of the prop's resource, or kNothingMissing. Gifts, heroes and items go by their entry in the bag.
    void bindMultiUseResProp(int propId, int missing, int itemId);
    /// A healing needs an extra id other than -1.
    void bindMultiUseAccelProp(buildingSpeedupType kind, int targetId, int propId, int seconds, int extraId);

    void resetData() { use = {}; }
    void tryAutoConfigUsePropCount();
    void refreshUi();
    void refreshUiTimer();

private:
    struct Use {
        int propId = 0;
        bool isSpeedup = false;
        // For what it holds
        int missing = kNothingMissing;
        int itemId = 0;
        // For a work
        buildingSpeedupType work = kSpeedupTraining;
        int targetId = 0;
        int extraId = -1;
        int64_t endTime = 0; // server time
    };

    void begin(int most);
    void showHeld(int most);
    void setMost(int most);
    int getSecondsLeft() const;
    int countUseful() const;
    void showSpeedup();
    void showContent();
    void showGain(const PropResourceConfig& resource);
    void speedUp();
    void useContent();

    UiStepper* count = nullptr;
    UiAwardItem* cell = nullptr;
    engine::Widget* btnIncrease = nullptr;
    engine::Widget* btnDecrease = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtHeld = nullptr;
    engine::Node* txtLimit = nullptr;
    RichTextEx* txtCount = nullptr;

    engine::Node* missingGroup = nullptr;
    engine::ImageView* imgMissing = nullptr;
    RichTextEx* txtProgress = nullptr;
    engine::ImageView* imgGain = nullptr;
    engine::Text* txtGain = nullptr;

    engine::Node* timeGroup = nullptr;
    engine::Text* txtTimeLeft = nullptr;
    engine::Node* txtSavedLabel = nullptr;
    engine::Text* txtSaved = nullptr;

    Use use;
};
