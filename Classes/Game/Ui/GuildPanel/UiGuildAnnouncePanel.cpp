#include "Game/Ui/GuildPanel/UiGuildAnnouncePanel.h"

#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiGuildAnnouncePanel> kRegistration(kUiGuildAnnouncePanel);

static constexpr int kLowOfficialText = 972;
static constexpr int kTooLongText = 1178;
static constexpr size_t kLongest = 70; // UTF-16 units
static constexpr float kInputHeight = 120;
static constexpr int kChancellor = 5, kRuler = 6; // official types

static GuildProcessor& guild() { return *GuildProcessor::sharedGuildProcessor(); }

void UiGuildAnnouncePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiGuildAnnouncePanel::bindMembers()
{
    bindClose();
    bindClick(
        "layout_bg", [] {}, kNoSound);
    engine::Widget* btnPublish = bindClick("btn_publish", [this] { publish(); });
    engine::Widget* cover = bindClick(
        "layout_edit", [this] { explainCover(); }, kNoSound);
    engine::Node* field = getWidget("edit_input");
    field->setContentSize({ field->getContentSize().width, kInputHeight });
    bindEditBox(editText, "edit_input");
    editText->setInputMode(engine::EditBox::InputMode::Any);
    if (!isKnownType())
        return;
    cover->setVisible(!mayWrite());
    editText->setEnabled(mayWrite());
    btnPublish->setEnabled(mayWrite());
}

bool UiGuildAnnouncePanel::mayWrite() const
{
    const int official = PlayerProcessor::sharedPlayerProcessor()->attributes.officialType;
    return panelType == kOfGuild ? guild().isGuildManager() : official == kChancellor || official == kRuler;
}

void UiGuildAnnouncePanel::explainCover() const
{
    if (isKnownType() && !editText->isEnabled())
        showMessageWarn(panelType == kOfGuild ? kMustBeMasterText : kLowOfficialText);
}

void UiGuildAnnouncePanel::publish()
{
    const std::string text = TextRegexManager::sharedTextRegexManager()->trimText(editText->getString().c_str());
    if (text.empty())
        return setText(editText, "");
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units))
        return;
    if (units.size() > kLongest)
        return showMessageWarn(kTooLongText);
    if (!isKnownType())
        return;
    if (const S2CGuildInfo& info = guild().info; panelType == kOfGuild)
        guild().requestConfig(info.flag, info.minLevel, info.needsApproval, text.c_str());
    else
        NationProcessor::sharedNationProcessor()->requestNationAnnounce(text.c_str());
    closeWithAniamtionIfPosssible();
}
