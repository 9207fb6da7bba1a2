/*
 * Fills the rows that show a guild and answers taps on them. setGuildBase() stores a copy of the
 * record and calls the virtual refresh(), in which a derived row lets the base write the shared
 * fields and then adds its own. Taps and join() read that stored copy, so they act on the guild
 * that the row shows. onInit() has to bind the widgets before a record arrives.
 */
#include "Game/Ui/GuildPanel/GuildListItems.h"

#include "Game/Data/CampNames.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"
#include "Game/Ui/GuildPanel/UiGuildOtherMenberPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kLowLevelText = 195;
static constexpr int kMedals = 3;

void GuildListItem::bindGuild(int tapSound)
{
    bindPart(badge, "guild_flag");
    bind(txtRank, "txt_rank");
    bind(txtName, "txt_name");
    bind(txtMaster, "txt_master");
    bind(txtMembers, "txt_menber");
    bind(txtFighting, "txt_fight");
    bindTouchArea("bg", [this] { openPanel(&UiGuildOtherMenberPanel::requsetMenber, guild.guildId); }, tapSound);
    autoToRootSize();
}

void GuildListItem::setGuildBase(const GuildBase& entry)
{
    guild = entry;
    // A row with a negative index only stores the record, because refresh() derives the rank from
    // the index: index 0 shows rank 1.
    if (getItemIndex() >= 0)
        refresh();
}

void GuildListItem::refresh()
{
    setText(txtRank, getItemIndex() + 1);
    setText(txtName, guild.name);
    setText(txtMaster, guild.masterName);
    setText(txtMembers, formatted("%d/%d", guild.memberCount, guild.memberLimit));
    setText(txtFighting, guild.fighting);
    badge->updateInfo(guild.flag, engine::fieldText(guild.name));
}

void UiGuildAllGuildListItem::onInit()
{
    bindGuild(kClickSound);
    bindAll(medals, { "img_jin", "img_yin", "img_tong" });
    bind(txtStage, "txt_stage");
    bind(imgCamp, "img_guild_camp");
}

void UiGuildAllGuildListItem::refresh()
{
    GuildListItem::refresh();
    showOneOf(medals, getItemIndex());
    setText(txtStage, guild.stage);
    showFrame(imgCamp, g_CommonCampFlagsSmall[guild.camp]);
}

void UiGuildJoinListItem::onInit()
{
    bindGuild(kNoSound);
    bind(imgRank, "img_rank");
    bind(txtLevel, "txt_level");
    bind(txtCamp, "txt_camp");
    bind(txtJoinLevel, "txt_join_level");
    bindAll(captions, { "txt_btn_giving", "txt_btn_apply" });
    bind(appliedMark, "txt_applied");
    bindClick(btnJoin, "btn_join", [this] { join(); });
}

void UiGuildJoinListItem::refresh()
{
    GuildListItem::refresh();
    txtRank->setVisible(getItemIndex() >= kMedals);
    // Indexes 0 to 2 take frames 1 to 3, and every later row shares frame 4: index 7 gives min(7,
    // 3) + 1 = 4. The number in txtRank appears from index 3 on.
    showFrame(imgRank, formatted("guildPanel/PHB_Frame_Ranking_%d.png", std::min(getItemIndex(), kMedals) + 1));
    setText(txtLevel, guild.level);
    setText(txtCamp, campName(guild.camp));
    setText(txtJoinLevel, guild.minLevel);
    showOneOf(captions, guild.needsApproval != 0 ? 1 : 0);
    // Worked out anew from the processor's list at each refresh, so a state set earlier through
    // setApplied() does not carry over to another guild.
    setApplied(std::ranges::count(GuildProcessor::sharedGuildProcessor()->appliedGuilds.guildIds, guild.guildId) > 0);
}

void UiGuildJoinListItem::setApplied(bool hasApplied)
{
    appliedMark->setVisible(hasApplied);
    btnJoin->setVisible(!hasApplied);
}

void UiGuildJoinListItem::join() const
{
    // A level equal to the minimum passes: 20 is enough for 20. Both refusals return before
    // beginWait(), so no wait is left open without a request to end it.
    if (player().attributes.level < guild.minLevel)
        return showMessageWarn(kLowLevelText);
    if (guild.memberCount >= guild.memberLimit)
        return showMessageWarn(kGuildFullText);
    beginWait();
    GuildProcessor::sharedGuildProcessor()->requestJoin(guild.guildId);
}
