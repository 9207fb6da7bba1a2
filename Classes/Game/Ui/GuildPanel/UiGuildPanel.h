/*
 * Declares the guild's home screen: onShow subscribes and sends the requests, and the onRecv
 * methods react to what arrives, drawing from the stored guild data.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiGuildFlagWidget;

/// The home screen of the player's guild, with the ways to all its other screens.
class UiGuildPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    void bindButtons();
    void showCounter(const char* number, const char* dot, int count, bool isDue);
    void refreshGuildBaseInfo();
    void refreshCounterTips();

    void onRecvInfo();
    void onRecvGuildInfoChange();
    void onRecvGuildHelpNotify();
    void onRecvGuildLetterList();
    static void onRecvGuildLetterNew();
    void onTipsChange() { refreshCounterTips(); }

    UiGuildFlagWidget* badge = nullptr;
    engine::Text* txtLetters = nullptr;
    engine::Node* noLetters = nullptr;
    // The label's width as laid out, kept because its size changes with the text; the preview
    // wraps at it.
    int letterWidth = 0;
};
