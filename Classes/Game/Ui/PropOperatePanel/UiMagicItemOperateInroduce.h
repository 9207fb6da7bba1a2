/*
 * Shows one stack of the bag at a time. The owner names it with setPropID, which writes straight
 * into the widgets bound by onInit, so onInit has to run first.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"

struct PropMainConfig;

/// The selected prop of the bag, with the buttons that use and sell it.
class UiMagicItemOperateInroduce : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/propOperatePanel/magicItemOperateIntroduce.csb";

    void onInit() override;
    void setPropID(int uid);
    // Reads the stack again, so it also serves when only the count has changed.
    void refreshInfo();
    void setUseButtonEnabled(bool enabled);

private:
    const PropMainConfig* findProp() const;
    void showUse(const PropMainConfig& prop);
    void showCondition(const PropMainConfig& prop);
    void use();
    void sell();

    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtGenre = nullptr;
    engine::Text* txtCondition = nullptr;
    engine::Node* txtSpeedupHint = nullptr;
    engine::Text* txtPrice = nullptr;
    RichTextEx* txtDesc = nullptr;
    engine::Widget* btnUse = nullptr;

    // The id of a stack, not of a kind of prop.
    int propUid = -1;
};
