/*
 * Runs the guild's home screen: it shows the guild's data, counters and latest letters, and its
 * buttons lead to other guild screens. onShow registers the observers, sends the requests and
 * draws the counters already known; the other parts are drawn when their answers arrive. The data
 * live in the guild handler and the player, not in the panel, so the refresh methods can be
 * repeated in any order once the members are bound. Leaving the guild while the screen is open
 * leads to showGuildWelcome.
 */
#include "Game/Ui/GuildPanel/UiGuildPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/GuildWays.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/LetterBoard.h"
#include "Game/Ui/GuildPanel/UiGuildAnnouncePanel.h"
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"

static const RegisterUi<UiGuildPanel> kRegistration(kUiGuildPanel);

static constexpr int kDefaultAnnouncementText = 185;
static constexpr int kMailLimitFormat = 222;
static constexpr int kGuildMusic = 1041;
static constexpr size_t kPreviewedLetters = 2;
static constexpr float kPreviewHeight = 60; // a letter as high as this stands alone

static void openApplications()
{
    if (guild().isGuildManager())
        openPanel(kUiGuildApprovePanel);
    else
        showMessageWarn(kMustBeManagerText);
}

static void openShop()
{
    // May give no panel, hence the check before the tab is chosen.
    if (auto* shop = openPanel<UiShopPanel>(kUiShopPanel))
        shop->showShopByType(UiShopPanel::kGuildTab, true);
}

static void openComposer()
{
    const int post = player().attributes.guildPosition;
    // Equal is already too many: with an allowance of 5, a count of 5 brings the message, and a
    // post with an allowance of 0 is refused at a count of 0.
    if (player().getCounter(kCounterGuildMails) < guildMailAllowance(post))
        openPanel(kUiGuildMailPanel);
    else
        showMessageWarnFormat(kMailLimitFormat, guildRoleName(post), guildMailAllowance(post));
}

void UiGuildPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene,
        .hideWhenCovered = false,
        .adaptIPhoneX = true,
        .sheets = { "ui/guildPanel/guildPanelExt.plist" } });
}

void UiGuildPanel::bindMembers()
{
    bindButtons();
    bindPart(badge, "guild_flag");
    bind(txtLetters, "txt_guild_message");
    bind(noLetters, "txt_guild_message_blank");
    // Taken before any letter is written, since the label's size then follows its text.
    letterWidth = static_cast<int>(txtLetters->getContentSize().width);
}

void UiGuildPanel::bindButtons()
{
    static constexpr std::pair<const char*, int> kWays[]
        = { { "btn_member", kUiGuildMemberPanel }, { "btn_guild_help", kUiOthersHelpPanel },
              { "btn_log", kUiGuildLogPanel }, { "btn_guild_list", kUiGuildAllGuildPanel },
              { "btn_guild_manage", kUiGuildManagePanel }, { "layout_guild_message", kUiGuildMessagePanel } };
    // The kind is copied into the handler, which runs long after the loop variable is gone.
    for (const auto& way : kWays)
        bindClick(way.first, [kind = way.second] { openPanel(kind); });
    for (const char* idle : { "btn_gift", "btn_giving", "btn_tech", "btn_strategy", "btn_task", "btn_manual" })
        bindClick(idle, [] { });
    bindClose();
    bindClick("btn_approve", openApplications);
    bindClick("btn_shop", openShop);
    bindClick("btn_mail", openComposer);
    bindClick("layout_guild_announce",
        [] { openPanel(&UiGuildAnnouncePanel::setPanelType, UiGuildAnnouncePanel::kOfGuild); });
}

void UiGuildPanel::onShow()
{
    observeAnswer(kGuildInfoArrived, &UiGuildPanel::onRecvInfo);
    observeAnswer(kPlayerGuildChanged, &UiGuildPanel::onRecvGuildInfoChange);
    observe(kHelpCountChanged, &UiGuildPanel::onRecvGuildHelpNotify);
    observe(kGuildLetterArrived, &UiGuildPanel::onRecvGuildLetterNew);
    observe({ kPlayerAttributesChanged, kGuildGiftsArrived, kGuildTasksArrived }, &UiGuildPanel::onTipsChange);
    observe(kGuildLettersArrived, &UiGuildPanel::onRecvGuildLetterList);

    // The observers above are in place before the first request, so its answer finds them.
    guild().requestGuildGiftList();
    guild().requestInfo();
    guild().requestGuildLetterList();
    guild().requestGuildTechList();
    beginWait();
    // Shows the stored numbers at once instead of waiting for the answers.
    onRecvGuildHelpNotify();
    refreshCounterTips();
    SoundManager::getInstance()->playBGM(kGuildMusic, true);
}

// Fetches the whole list again; its arrival redraws the preview.
void UiGuildPanel::onRecvGuildLetterNew() { guild().requestGuildLetterList(); }

// onShow put on the guild's music; this hands back to that of the place.
void UiGuildPanel::onClose() { GameManager::getInstance()->playPlaceBGM(); }

void UiGuildPanel::onRecvInfo()
{
    refreshGuildBaseInfo();
    // The number of applications is part of the guild's info, so the counters change too.
    refreshCounterTips();
}

void UiGuildPanel::onRecvGuildInfoChange()
{
    if (guild().isInGuild())
        refreshGuildBaseInfo();
    else
        showGuildWelcome();
}

void UiGuildPanel::refreshGuildBaseInfo()
{
    const auto write
        = [this](const char* name, const TextValue& value) { setText(getWidget<engine::Text>(name), value); };
    const S2CGuildInfo& info = guild().info;
    write("txt_guild_name", info.name);
    write("txt_guild_master", info.masterName);
    write("txt_guild_level", info.level);
    write("txt_guild_exploit", info.exploit);
    write("txt_guild_member_count", formatted("%d/%d", info.memberCount, info.memberLimit));
    write("txt_guild_fighting", info.fighting);
    // An announcement whose first character is the terminating zero is empty and gives way to the
    // default text.
    write("txt_guild_announce",
        info.announcement[0] != 0 ? formatted("%s", info.announcement) : gameText(kDefaultAnnouncementText));
    // The info only says whether to show a camp; which one is taken from the player's own role.
    showFrame(getWidget<engine::ImageView>("img_guild_camp"),
        info.isCampShown != 0 ? g_CommonCampFlagsSmall[player().role.camp] : "");
    badge->updateInfo(info.flag, engine::fieldText(info.name));
}

// The number is written even when its mark is hidden. The caller decides when the mark is due, and
// the two need not agree.
void UiGuildPanel::showCounter(const char* number, const char* dot, int count, bool isDue)
{
    setText(getWidget<engine::Text>(number), count);
    getWidget(dot)->setVisible(isDue);
}

void UiGuildPanel::refreshCounterTips()
{
    const RedDotManager& dots = *RedDotManager::getInstance();
    const int donations = player().getCounter(kCounterTechDonations + 1);
    showCounter("txt_giving_count", "img_giving_count_bg", guild().getGuildSupplyCount(), dots.isGuildSupplyActived());
    showCounter("txt_task_count", "img_task_count_bg", guild().getGuildTaskCount(), dots.isGuildTaskActived());
    showCounter("txt_gift_count", "img_gift_count_bg", guild().getGuildGiftCount(), dots.isGuildGiftActived());
    showCounter("txt_approve_count", "img_approve_count_bg", guild().info.applicationCount, dots.isGuildApplyActived());
    showCounter("txt_tech_count", "img_tech_count_bg", donations, donations > 0);
}

void UiGuildPanel::onRecvGuildHelpNotify()
{
    showCounter("txt_help_count", "img_help_count_bg", guild().helpCount, guild().helpCount > 0);
}

void UiGuildPanel::onRecvGuildLetterList()
{
    std::vector<std::string> lines; // the older first
    // Walks back from the end of the list and puts each letter found in front: of 5 letters it
    // takes entries 4 and 3, and lines ends as 3, 4. An index without a letter is passed over and
    // uses up no place.
    for (int index = guild().letters.getCount() - 1; index >= 0 && lines.size() < kPreviewedLetters; --index)
        if (const GuildLetterEntry* letter = findLetter(index))
            lines.insert(lines.begin(), formatted("%s:%s", letter->senderName, letter->text));
    noLetters->setVisible(lines.empty());
    txtLetters->setVisible(!lines.empty());
    if (lines.empty())
        return;
    // The width is fixed before the text, so that the height measured below is that of the wrapped
    // text.
    txtLetters->setMaxLineWidth(static_cast<float>(letterWidth));
    setText(txtLetters, lines.front());
    // The first line is tried alone: at a height of 60 or more it stays so, below that all lines
    // are written.
    if (txtLetters->getContentSize().height >= kPreviewHeight)
        return;
    std::string all;
    for (const std::string& line : lines)
        all += line + "\n";
    setText(txtLetters, all);
}
