/*
 * Fills a player's round portrait part by part. onInit binds the widgets and hides the optional
 * ones, and the setters then fill or toggle one part each. They share no state, so they can be
 * called in any order once onInit has run.
 */
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"

#include "Game/Ui/Screen.h"

void UiPlayerItemCircle::onInit()
{
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(imgHead, "img_head");
    bind(imgVip, "img_bg_vip");
    bind(imgLeader, "img_leader");
    bind(imgSelf, "img_self_icon");
    bind(imgNameBg, "img_name_bg");
    bind(sprLevelBg, "spr_level_bg");
    bind(sprPeerageBg, "spr_peerage_bg");
    bind(fntPeerage, "fnt_peerage");
    bindTouchArea("touch", [] { });
    // The level badge is not among these: until setLevel is called it looks as the layout has it.
    for (engine::Node* part :
        std::initializer_list<engine::Node*> { imgHead, imgVip, imgLeader, imgSelf, imgNameBg, sprPeerageBg })
        part->setVisible(false);
}

void UiPlayerItemCircle::setName(std::string_view name, const engine::Color& color)
{
    // An empty name hides the background only; the text and its colour stay as they were.
    imgNameBg->setVisible(!name.empty());
    if (name.empty())
        return;
    txtName->setString(name);
    if (color != kPureWhite)
        txtName->setTextColor(color);
}

void UiPlayerItemCircle::setLevel(int level)
{
    // Level 0 still gets a badge that reads 0; at -1 the badge goes and the old text is left
    // untouched.
    sprLevelBg->setVisible(level >= 0);
    if (level >= 0)
        setText(txtLevel, level);
}

void UiPlayerItemCircle::setPeerage(int peerage)
{
    sprPeerageBg->setVisible(peerage >= 0);
    if (peerage >= 0)
        setText(fntPeerage, peerage);
}

void UiPlayerItemCircle::setPortrait(int portraitId)
{
    // Ids from 0 up are mapped to a picture file; a negative one passes an empty name, so no
    // lookup is made with it.
    showFile(imgHead, portraitId < 0 ? std::string() : HelperUtils::getPlayerPortraitY(portraitId));
    HelperUtils::setAliasTexParameters(imgHead);
}

void UiPlayerItemCircle::setVipLevel(int level)
{
    if (level >= 0)
        imgVip->loadTexture("common/TY_Pic_VIP" + std::to_string(level) + ".png", engine::PictureKind::Frame);
    imgVip->setVisible(false); // VIP marks are out of use
}

void UiPlayerItemCircle::showSelfIcon(bool isShown) { imgSelf->setVisible(isShown); }
void UiPlayerItemCircle::showLeaderIcon(bool isShown) { imgLeader->setVisible(isShown); }
