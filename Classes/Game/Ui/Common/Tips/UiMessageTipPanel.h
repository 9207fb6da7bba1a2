#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CommonRecords.h"

/// A tip. The kinds 0 to 3 are its look; a higher one outranks a lower one and stays longer.
struct MesssageInfo {
    int kind = 0;
    bool keepsText = false; // the panel's old text stays
    std::string text;
    AwardTriple award {}; // of award tips
};

/// A text that fades by itself: kind 7 for warnings and news, kind 8 with another layout for the formation screens.
class UiMessageTipPanel : public UiTemplate {
public:
    /// Takes the place of the tip before, unless that one is more important and still appearing.
    void addMessage(const MesssageInfo& message);
    void addMessageWithDealy(const MesssageInfo& message, float seconds);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onClose() override { flag = nullptr; }

    void showShrunkText();
    /// The flag stands at the beginning of the text, and moves when the layout's animation says so.
    void placeFlag();
    /// Appears, stays as long as its kind asks for, and goes.
    void play(float seconds);

    MesssageInfo info;

private:
    void fitBackground();

    engine::ImageView* imgBackground = nullptr;
    engine::Text* txtMessage = nullptr;
    engine::Size textArea; // as the layout has it
    engine::Node* nodeFlag = nullptr;
    engine::RefPtr<UiBindComponent> flag;
};

/// News about the peerage, kind 9. Each takes the place of the one before.
class UiMessageTipPeeragePanel : public UiMessageTipPanel {
public:
    void addMessage(const MesssageInfo& message);
};
