/*
 * Builds one rich text out of the log's entries and fits a scroll view around it. showLog() joins
 * the lines and setContent() replaces the whole text, so nothing of an earlier log remains.
 */
#include "Game/Ui/GuildPanel/LogPanel.h"

#include "Game/Protocol/GuildRecords.h"
#include "Game/Ui/Screen.h"

static std::string genNationLog(const NationLogEntry& entry)
{
    static constexpr int kLineFormat = 532;
    // The finished line is read as markup, so the two inserted texts are stripped of theirs first.
    return formatText(kLineFormat, entry.first, withoutMarkup(engine::fieldText(entry.second)),
        withoutMarkup(engine::fieldText(entry.third)));
}

void LogPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void LogPanel::bindMembers()
{
    bindClose();
    bindClose("layout_bg");
    bind(scroll, "scrollView");
    bindRichText(txtLog, "txt_anounce", true);
    txtLog->setSizeMode(RichTextEx::SizeMode::FixedWidth);
    txtLog->setWrapMode(RichTextEx::Wrap::PerCharacter);
    txtLog->setVerticalSpace(5);
}

void LogPanel::showLog(std::span<const NationLogEntry> entries)
{
    std::string text;
    // The first entry is known by its address, so line breaks stand only between entries.
    for (const NationLogEntry& entry : entries)
        text += (&entry == entries.data() ? "" : "\n") + genNationLog(entry);
    setContent(text);
}

void LogPanel::setContent(const std::string& markup)
{
    txtLog->setVisible(true);
    txtLog->setText(markup);
    txtLog->formatText();
    // The size is read after formatText(), which lays the text out. A text 150 high in a view of
    // 400 gets y = 250; one of 900 gets 0.
    scroll->setInnerContainerSize(txtLog->getContentSize());
    txtLog->setPosition(0, std::max(0.0f, scroll->getContentSize().height - txtLog->getContentSize().height));
    scroll->jumpToTop();
}
