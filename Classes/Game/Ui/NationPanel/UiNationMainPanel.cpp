/*
 * Forms the nation's home screen, with its standing, the player's post and prestige, a preview of
 * the latest letters, and badges on the buttons that lead to other panels. bindButtons ties some
 * buttons straight to a panel kind and others to helpers that first check a condition or then pick
 * a page. onShow subscribes to the data events before it requests letters and gifts, and the
 * answers redraw their own parts. refresh redraws the standing and the badges from data at hand,
 * without asking the server.
 */
#include "Game/Ui/NationPanel/UiNationMainPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/CampNames.h"
#include "Game/Data/Features.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/GuildPanel/LetterBoard.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiMarketPanel.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"

static const RegisterUi<UiNationMainPanel> kRegistration(kUiNationMainPanel);

static constexpr int kMusic = 1040;
static constexpr int kDefaultAnnouncementFormat = 469, kLetterFormat = 581;
static constexpr int kAllDonations = 20;
static constexpr size_t kPreviewedLetters = 2;
static constexpr float kPreviewHeight = 60; // a letter as high as this is shown alone

static void openOfficials()
{
    if (!requireFeature(kOfficialsFeature))
        return;
    // openPanel can yield null, so the camp and index are set only on a panel that did open.
    if (auto* officials = openPanel<UiNationOfficialPanel>(kUiNationOfficialPanel)) {
        officials->setOfficialCamp(nation::ownCamp());
        officials->setOfficialIndex(-1);
    }
}

static void openPeerageTasks()
{
    if (auto* tasks = openPanel<UiTaskPanel>(kUiTaskPanel))
        tasks->refreshPanelByTaskType(UiTaskPanel::kPeerageTasks, 0);
}

static void openMarket()
{
    if (auto* market = openPanel<UiMarketPanel>(kUiMarketPanel))
        market->showShopByType(UiShopPanel::kNationTab, true);
}

static void openWarShop()
{
    if (requireFeature(kWarShopFeature))
        openPanel(kUiShopWarcoinPanel);
}

static void openComposer()
{
    if (requireVoiceByMail())
        openPanel(kUiNationMailPanel);
}

static void openBoard()
{
    if (requireVoiceOnBoard())
        openPanel(kUiNationMessagePanel);
}

static void openAnnouncement()
{
    // The check is made before opening, so a player without a post gets the tip instead of a form
    // he may not use.
    if (nation::own().officialType == kNoPost)
        showMessageWarn(kLowPostText);
    else
        openPanel(kUiNationAnnouncePanel);
}

static std::string announcement()
{
    const std::string_view text = engine::fieldText(nations().announcement);
    // An empty text and a single space both count as no announcement, and a default with the
    // camp's name takes their place.
    return text.empty() || text == " " ? formatText(kDefaultAnnouncementFormat, campName(nation::ownCamp()))
                                       : std::string(text);
}

/// Unlike the administration, the home screen counts no capital among them.
static int countOpenCantons()
{
    return static_cast<int>(std::ranges::count_if(countryWar().cities, [](const CountryCity& city) {
        return city.cityKind == kCantonCity && city.holderCamp == nation::ownCamp() && city.isCanton == 1;
    }));
}

/// The older first.
static std::vector<std::string> newestLetters()
{
    std::vector<std::string> lines;
    // Walks back from the last letter and puts each one found in front, which leaves the older
    // first: of five letters, index 4 is taken, then 3, and the result is 3, 4. A missing letter
    // is skipped without using up one of the two places. Markup is stripped from names and texts
    // because the lines end up in a rich text, which would otherwise interpret what a player
    // typed.
    for (int index = guild().letters.getCount() - 1; index >= 0 && lines.size() < kPreviewedLetters; --index)
        if (const GuildLetterEntry* letter = findLetter(index))
            lines.insert(lines.begin(),
                formatText(kLetterFormat, withoutMarkup(engine::fieldText(letter->senderName)),
                    withoutMarkup(engine::fieldText(letter->text))));
    return lines;
}

void UiNationMainPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene,
        .hideWhenCovered = false,
        .adaptIPhoneX = true,
        .sheets = { "ui/guildPanel/guildPanelExt.plist" } });
}

void UiNationMainPanel::bindMembers()
{
    bindButtons();
    bindRichText(txtLetters, "txt_country_message", true);
    // With a fixed width a long letter grows in height instead, and that height is what
    // onRecvNationMsgList measures.
    txtLetters->setSizeMode(RichTextEx::SizeMode::FixedWidth);
    bind(noLetters, "txt_country_message_blank");
    bind(txtOwnPost, "txt_official_mine");
    // The layout's own text is the title for a player without a post. It must be read here, before
    // refreshPanel overwrites the label.
    noPostText = txtOwnPost->getString();
    refreshTips();
}

void UiNationMainPanel::bindButtons()
{
    static constexpr std::pair<const char*, int> kPanels[] = { { "btn_nation", kUiNationAdministrationPanel },
        { "btn_peerage", kUiNationPeeragePanel }, { "btn_target", kUiNationStrategyPanel },
        { "btn_other", kUiNationOfficialOtherPanel }, { "btn_change_camp", kUiNationChangeCampPanel },
        { "btn_prestige_help", kUiPrestigeInfoPanel }, { "btn_nation_store", kUiNationStorePanel },
        { "btn_nation_log", kUiNationLogPanel }, { "btn_nation_member", kUiNationMemberPanel },
        { "btn_gift", kUiNationGiftPanel }, { "btn_tech", kUiNationTechDonateMainPanel } };
    // Panels that need no check or further setup are opened by kind alone; to add one, extend the
    // table.
    for (const auto& way : kPanels)
        bindClick(way.first, [kind = way.second] { openPanel(kind); });
    bindClick("btn_close", popPanel);
    bindClick("btn_hornor", [] { });
    bindClick("btn_official", openOfficials);
    bindClick("btn_peerage_advance", openPeerageTasks);
    bindClick("btn_nation_shop", openMarket);
    bindClick("btn_nation_warcoin", openWarShop);
    bindClick("btn_nation_mail", openComposer);
    bindClick("layout_country_announce", openAnnouncement);
    bindClick("layout_country_message", openBoard);
}

void UiNationMainPanel::onShow()
{
    SoundManager::getInstance()->playBGM(kMusic, true);
    observe(kNationChanged, &UiNationMainPanel::refreshPanel);
    // News of a letter leads to a request for the whole list; the preview is redrawn when that
    // list arrives.
    observe(kNationLetterArrived, [] { guild().requestNationLetterList(); });
    observe(kNationLettersArrived, &UiNationMainPanel::onRecvNationMsgList);
    observe(kGuildGiftsArrived, &UiNationMainPanel::onGuildTaskListResponse);
    guild().requestNationLetterList();
    guild().requestGuildGiftList();
}

void UiNationMainPanel::refresh()
{
    refreshPanel();
    refreshTips();
}

void UiNationMainPanel::onClose()
{
    // onShow replaced the music, so closing brings back the tune of the stage the player is on.
    GameManager& game = *GameManager::getInstance();
    if (game.getcurrStage() == kCountryWarStage)
        game.playCountryBGM();
    else
        game.playManorBGM();
}

void UiNationMainPanel::refreshPanel()
{
    const NationEntry* entry = nation::ownNation();
    // Until the own nation's entry is there, the screen keeps what it shows.
    if (!entry)
        return;
    setText(getWidget<engine::Text>("txt_country_announce"), announcement());
    showStanding(*entry);
    setText(txtOwnPost, nation::ownPostTitle(noPostText));
    setText(getWidget<engine::Text>("txt_prestige"), nation::own().prestige);
    setText(getWidget<engine::Text>("txt_prestige_today"), player().getCounter(kCounterPrestigeToday));
}

void UiNationMainPanel::showStanding(const NationEntry& entry)
{
    setText(getWidget<engine::Text>("txt_country_king"), nation::rulerName(nation::ownCamp()));
    // Without a config row for the level the period, cantons and development keep their old texts;
    // the ruler, the city count and the flag do not depend on it.
    if (const auto* level = findConfig<NationLevelConfig>(entry.level)) {
        setText(getWidget<engine::Text>("txt_country_period"), level->name);
        // Two open cantons at a level that lists five read 2/5.
        setText(getWidget<engine::Text>("txt_country_canton"), formatted("%d/%d", countOpenCantons(), level->canton));
        setText(getWidget<engine::Text>("txt_country_develop"), entry.development);
    }
    setText(getWidget<engine::Text>("txt_country_citys"), countryWar().getHoldCityCountByCamp(nation::ownCamp()));
    showFrame(getWidget<engine::ImageView>("img_country_flag"), g_CountryCampFlagNames[nation::ownCamp()]);
}

void UiNationMainPanel::showCounter(const char* number, engine::Node* badge, int count)
{
    setText(getWidget<engine::Text>(number), count);
    // A count of zero hides the whole badge, not just the number.
    badge->setVisible(count > 0);
}

void UiNationMainPanel::refreshTips()
{
    const RedDotManager& dots = *RedDotManager::getInstance();
    getWidget("img_nation_tips")->setVisible(dots.isNationAdministatorActived());
    getWidget("img_nation_peerage_tips")->setVisible(dots.isNationPeerageSalaryActived());
    getWidget("img_nation_peerage_advance_tips")->setVisible(dots.isPeerageTaskEnable());
    getWidget("img_nation_official_tips")->setVisible(dots.isNationOffialActived());
    // These two have no condition here and are hidden at each refresh.
    setAllVisible({ getWidget("img_nation_target_tips"), getWidget("img_nation_store_tips") }, false);

    // The number is both switch and index: 0 hides the dot, and a positive value picks its image
    // from g_DotTipsStatus, so a new value needs an entry there.
    const int support = dots.isMercenaryTipsActived();
    auto* supportDot = getWidget<engine::ImageView>("img_nation_support_tips");
    supportDot->setVisible(support > 0);
    if (support > 0)
        showFrame(supportDot, g_DotTipsStatus[support]);

    showCounter("txt_gift_count", getWidget("img_gift_count_bg"), guild().getGuildGiftCount());
    const int donations = player().getCounter(kCounterTechDonations + 1);
    auto* donationBadge = getWidget<engine::ImageView>("img_tech_count_bg");
    // Exactly 20 donations give the plain badge and any other number, such as 19, the yellow one.
    // showCounter then hides it when the number is 0.
    showFrame(donationBadge,
        donations == kAllDonations ? "common/TY_Img_Tip_Number.png" : "common/TY_Img_Tip_Number_Yellow.png");
    showCounter("txt_tech_count", donationBadge, donations);
}

void UiNationMainPanel::onRecvNationMsgList()
{
    const std::vector<std::string> lines = newestLetters();
    noLetters->setVisible(lines.empty());
    txtLetters->setVisible(!lines.empty());
    if (lines.empty())
        return;
    // The newest letter, last in lines, is laid out alone first to learn how high it is.
    txtLetters->setText(lines.back());
    // The size read next depends on this call, which lays out the text just set.
    txtLetters->formatText();
    // A letter 60 high stays alone, while one 40 high goes on to be shown together with the older
    // one.
    if (txtLetters->getContentSize().height >= kPreviewHeight)
        return;
    std::string all;
    for (const std::string& line : lines)
        all += line + "\n";
    // Replaces the trial text with all the lines, the older on top. With a single letter this is
    // the same text again, followed by a line break.
    txtLetters->setText(all);
}
