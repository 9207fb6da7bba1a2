/*
 * Looks up the force row and puts its name, speech and head into the layout, then plays its voice.
 * Each refresh() speaks again, and it needs the widgets that onInit() binds.
 */
#include "Game/Ui/Common/Parts/UiTalkAnimation.h"

#include "Game/Data/TextTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Ui/Screen.h"
#include "engine/picture/SpriteFrame.h"

void UiTalkAnimation::onInit()
{
    bind(txtTalk, "txt_talk");
    bind(imgHead, "img_head");
    bind(txtName, "txt_name");
}

void UiTalkAnimation::setForceType(int type)
{
    forceType = type;
    refresh();
}

void UiTalkAnimation::refresh()
{
    const auto* force = findConfig<ForceConfig>(forceType);
    // An unknown type, such as the initial -1, leaves the layout untouched.
    if (!force)
        return;
    txtName->setString(force->heroName);
    txtTalk->setString(force->talkMessage);
    const std::string head = "selectCampPanel/Selectcountry_" + force->heroIcon + ".png";
    // Without such a frame the former head stays.
    if (engine::frames::get(head)) {
        imgHead->loadTexture(head, engine::PictureKind::Frame);
        imgHead->ignoreContentAdaptWithSize(false);
    }
    if (force->talkVoice > 0)
        SoundManager::getInstance()->playSoundInGame(force->talkVoice);
}
