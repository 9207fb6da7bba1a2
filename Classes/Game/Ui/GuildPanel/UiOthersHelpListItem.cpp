/*
 * Draws guild works two to a row, with owner, description, time saved and helps received. A cell
 * keeps a flag and an index, not the entry, and looks the work up again for each draw and each
 * tap, so a changed list leaves no stale pointer behind. setHelpIndex fills what stays fixed,
 * refreshUi the progress.
 */
#include "Game/Ui/GuildPanel/UiOthersHelpListItem.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/Screen.h"

static constexpr int kBuildFormat = 316, kResearchFormat = 317;

/// Empty for what the tables don't know.
static std::string describe(const GuildWorkEntry& work)
{
    // The order is that of work.kind: 0 for an upgrade, 1 for research. Another kind falls through
    // to the empty text.
    enum { kUpgrade, kResearch };
    if (const auto* subject = work.kind == kResearch ? findConfig<CollegeTreeConfig>(work.subjectId) : nullptr)
        return formatText(kResearchFormat, subject->name, work.targetLevel);
    // Name and level are joined first, because this format takes one text where the research
    // format takes two values.
    if (const auto* building = work.kind == kUpgrade ? findConfig<BuildingTypeConfig>(work.buildingType) : nullptr)
        return formatText(kBuildFormat, formatted("%s %d", building->name, work.targetLevel));
    return "";
}

void UiOthersHelpListSingleItem::onInit()
{
    bind(txtOwner, "txt_name");
    bindRichText(txtWork, "txt_desc");
    txtWork->setMultiLineMode(true);
    txtWork->setWrapMode(RichTextEx::Wrap::PerWord);
    bind(txtHelps, "txt_help_times");
    bind(txtTimeSaved, "txt_reduce_time");
    bind(barHelps, "bar_help_progress");
    bind(imgHead, "img_icon");
    bindTouchArea("btn_guild_help", [this] { help(); });
    observe(kSecondTick, &UiOthersHelpListSingleItem::refreshUi);
}

const GuildWorkEntry* UiOthersHelpListSingleItem::findWork() const
{
    // The index counts within one of two lists, so it means nothing without isOwn. An entry whose
    // workId is -1 counts as no work.
    const GuildWorkEntry* work = isOwn ? guild().works.getByIndex(workIndex) : guild().helpWorks.getByIndex(workIndex);
    return work && work->workId != -1 ? work : nullptr;
}

void UiOthersHelpListSingleItem::setHelpIndex(bool isSelf, int index)
{
    // Both must be set before findWork, which reads them.
    isOwn = isSelf;
    workIndex = index;
    playUiAnimation(isOwn ? "animation_self" : "animation_others", false);
    if (const GuildWorkEntry* work = findWork()) {
        setText(txtTimeSaved, TimeUtils::formatTime(work->helpSeconds));
        setText(txtOwner, work->ownerName);
        txtWork->setText(describe(*work));
        showPortrait(imgHead, work->ownerPortrait);
    }
    refreshUi();
}

void UiOthersHelpListSingleItem::refreshUi()
{
    if (const GuildWorkEntry* work = findWork()) {
        barHelps->setPercent(static_cast<float>(percentOf(work->helpsReceived, work->helpsAllowed)));
        setText(txtHelps, formatted("%d/%d", work->helpsReceived, work->helpsAllowed));
    }
}

void UiOthersHelpListSingleItem::help() const
{
    // A player can't help himself: for an own work the tap ends here, before any wait begins.
    if (const GuildWorkEntry* work = isOwn ? nullptr : findWork()) {
        beginWait();
        guild().requestGuildWorkHelpAssist(work->workId);
    }
}

void UiOthersHelpListItem::onInit()
{
    bindParts(slots, "item_%d");
    // Slots start hidden and the panel shows those it fills, so an odd last work leaves no empty
    // cell beside it.
    setAllVisible(slots, false);
}
