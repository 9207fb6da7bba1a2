/*
 * Lets a player write an announcement and checks it before a derived panel sends it. The derived
 * class says whether writing is allowed, explains why not, and does the sending.
 */
#include "Game/Ui/GuildPanel/AnnouncePanel.h"

#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr int kTooLongText = 1178;
static constexpr size_t kLongest = 70; // UTF-16 units
static constexpr float kInputHeight = 120;

void AnnouncePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void AnnouncePanel::bindMembers()
{
    bindClose();
    bindClick("layout_bg", [] { }, kNoSound);
    bindClick("btn_publish", [this] { publish(); });
    // The layout's handler is bound once and asks at each click, so it stays quiet while the input
    // is enabled.
    const auto touchCover = [this] {
        if (!editText->isEnabled())
            explainCover();
    };
    bindClick("layout_edit", touchCover, kNoSound);
    engine::Node* field = getWidget("edit_input");
    field->setContentSize({ field->getContentSize().width, kInputHeight });
    bindEditBox(editText, "edit_input");
    editText->setInputMode(engine::EditBox::InputMode::Any);
}

void AnnouncePanel::allowWriting(bool isAllowed)
{
    // Cover, input and button change together, so publishing is impossible while the input is
    // covered.
    getWidget("layout_edit")->setVisible(!isAllowed);
    editText->setEnabled(isAllowed);
    getWidget<engine::Widget>("btn_publish")->setEnabled(isAllowed);
}

void AnnouncePanel::publish()
{
    const std::string text = TextRegexManager::sharedTextRegexManager()->trimText(editText->getString().c_str());
    if (text.empty())
        return setText(editText, "");
    std::u16string units;
    // Text that cannot be converted is not sent, and the panel stays open.
    if (!engine::utf8ToUtf16(text, units))
        return;
    // A character outside the basic plane, such as many emoji, takes two units, so 35 of them fill
    // the limit.
    if (units.size() > kLongest)
        return showMessageWarn(kTooLongText);
    // If send returns false, the panel stays open and keeps the text.
    if (send(text))
        closeWithAniamtionIfPosssible();
}
