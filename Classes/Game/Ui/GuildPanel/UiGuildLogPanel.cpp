#include "Game/Ui/GuildPanel/UiGuildLogPanel.h"

#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildLogPanel> kRegistration(kUiGuildLogPanel);

static constexpr int kLineFormat = 532;

static GuildProcessor& guild() { return *GuildProcessor::sharedGuildProcessor(); }

void UiGuildLogPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiGuildLogPanel::bindMembers()
{
    bindClose();
    bindClose("layout_bg");
    bind(scroll, "scrollView");
    scroll->setScrollBarEnabled(true);
    scroll->setScrollBarWidth(4);
    scroll->setScrollBarColor({ 235, 182, 23, 255 });
    scroll->setScrollBarPositionFromCorner({ 5, 0 });
    bindRichText(txtLog, "txt_anounce", true);
    txtLog->setSizeMode(RichTextEx::SizeMode::FixedWidth);
    txtLog->setWrapMode(RichTextEx::Wrap::PerCharacter);
    txtLog->setVerticalSpace(5);
}

void UiGuildLogPanel::onShow()
{
    observeAnswer(kGuildLogArrived, &UiGuildLogPanel::refresh);
    beginWait();
    guild().requestGuildLog();
}

std::string UiGuildLogPanel::generateLog(const NationLogEntry& entry)
{
    return formatText(kLineFormat, entry.first, withoutMarkup(engine::fieldText(entry.second)),
        withoutMarkup(engine::fieldText(entry.third)));
}

void UiGuildLogPanel::refresh()
{
    std::string text;
    for (const NationLogEntry& entry : guild().log)
        text += (&entry == guild().log.begin() ? "" : "\n") + generateLog(entry);
    setText(text);
}

void UiGuildLogPanel::setText(const std::string& markup)
{
    txtLog->setVisible(true);
    txtLog->setText(markup);
    txtLog->formatText();
    scroll->setInnerContainerSize(txtLog->getContentSize());
    txtLog->setPosition(0, std::max(0.0f, scroll->getContentSize().height - txtLog->getContentSize().height));
    scroll->jumpToTop();
}
