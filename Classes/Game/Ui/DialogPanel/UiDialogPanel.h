#pragma once

#include "Game/Framework/UiTemplate.h"

struct DuplicateConfig;

/// A short talk before or after a battle. Each tap brings the next line; after the last one the game goes on.
class UiDialogPanel : public UiTemplate {
public:
    /// 0 begins the opening battle, 1 ends it, 2 stands before a campaign stage.
    void setDialogType(int type);
    int getNpcIndex() const { return npcIndex; }
    void setNpcIndex(int index) { npcIndex = index; }

protected:
    void loadUiTypeConfiguration() override { stackUi = false; }
    void bindMembers() override;
    void onShow() override { npcIndex = 0; }
    void onClose() override { npcIndex = 0; }

private:
    void duplicateTalk();
    void showTalk(int chapter, int stage);
    void showSpeaker(engine::ImageView* image, const DuplicateConfig& talk, int speaker);
    void closeDialog();

    /// The widgets of one of the three lines.
    struct Line {
        engine::Node* node;
        engine::Text* txtName;
        engine::Text* txtTalk;
        engine::ImageView* imgLeft;
        engine::ImageView* imgRight;
    };
    Line lines[3] = {};
    int dialogType = -1;
    int npcIndex = 0; // the next line
};
