/*
 * Fills the two report pages of a mail, one for battles and one for gatherings. onInit binds the
 * widgets, the shared ones through bindReport; later each updatePage writes the text, time and
 * expiry and then calls the page's refreshPageInfo. That reads the detail record through
 * MailProcessor, fills the awards and teams, and folds or opens the award section. A page is used
 * again for other mails, so each refresh must also undo what the former mail left.
 */
#include "Game/Ui/MailPanel/MailReports.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/MailPanel/MailRules.h"
#include "Game/Ui/Screen.h"

static constexpr size_t kTextBytes = kMailReportOffset - offsetof(MailItem, content); // the report lies behind
// Written back whenever the section opens, because folding sets the height to 0 and the layout's
// own value is lost.
static constexpr float kAwardLayerHeight = 194;
static constexpr int kGainedText = 996;
static constexpr int kRobbedText = 997;
static constexpr int kCountryFormat = 402;
static constexpr const char* kWonPicture = "mail/YJ_Img_Win.png";
static constexpr const char* kLostPicture = "mail/YJ_Img_Lose.png";

// Kinds of battle
static constexpr int kCaptures[] = { 0, 1, 3, 4, 6, 8 }; // in the others the player held a garrison
static constexpr int kRobberies[] = { 5, 9 };
static constexpr int kAlwaysWithAwards = 2;

void UiMailReportPage::bindReport(std::string_view sections, std::string_view content, std::string_view time)
{
    bind(txtContent, content);
    bind(txtTime, time);
    bind(txtExpire, "txt_mail_expire");
    bind(listSections, sections);
    listSections->setScrollBarEnabled(false);
    bind(layerAward, "layer_award");
    bind(listAwards, "listview_award");
    bindParts(awards, "award_%d");
    // The cells stay hidden until a page fills them from its report.
    setAllVisible(awards, false);
}

// The shared texts come first, then the part that differs by page. A null mail changes nothing, so
// the former one stays on show.
void UiMailReportPage::updatePage(MailItem* mail)
{
    if (!mail)
        return;
    // Without the cut, a text that fills its whole part would run on into the bytes of the report.
    setText(txtContent, engine::cutText(engine::fieldText(mail->content), kTextBytes));
    setText(txtTime, TimeUtils::fomartDateTimeString(mail->sendTime));
    setText(txtExpire, expiryText(*mail));
    refreshPageInfo(mail);
}

void UiMailReportPage::showAwardLayer(bool isShown, int count)
{
    layerAward->setVisible(isShown);
    // Hiding alone would leave the section's room empty in the list, so its height goes to 0 as
    // well.
    layerAward->setContentSize({ layerAward->getContentSize().width, isShown ? kAwardLayerHeight : 0 });
    if (isShown)
        HelperUtils::layoutListviewItem(listAwards, awards[0]->getBoundNode(), count);
    // Comes last, because the sections below move up or down with the height set above.
    listSections->doLayout();
}

void UiMailReportPage::showTeam(const Team& cells, Five types, Five grades, Five levels, Five tactics)
{
    for (size_t i = 0; i < cells.size(); ++i) {
        // A type of 0 or less is an empty place. Visibility is set both ways, so a cell hidden for
        // one mail comes back for the next.
        cells[i]->setVisible(types[i] > 0);
        if (types[i] > 0)
            cells[i]->setCommonHero(types[i], grades[i], levels[i], tactics[i]);
    }
}

// --- A battle

void UiMailFightingPage::onInit()
{
    bindReport("listView_fighting", "txt_detail_content", "txt_time");
    bind(txtTitle, "txt_detail_title");
    bind(txtResult, "txt_title_result");
    // Must be read before showTitle first colours the result, or the layout's own colour would be
    // lost.
    plainResultColor = txtResult->getTextColor();
    bind(imgCapture, "img_capture");
    bind(imgGarrison, "img_garrision");
    setAllVisible({ imgCapture, imgGarrison }, false);
    bind(fntAwardTitle, "fnt_title_award");
    bindParts(portraits, "playeritem_%d");
    for (UiPlayerItemCircle* portrait : portraits)
        portrait->setLevel(-1); // a report tells none
    bindAll(names, { "txt_player_name", "txt_enemy_name" });
    bindAll(officials, { "txt_player_official", "txt_enemy_official" });
    bindAll(strengths, { "fnt_strength", "fnt_strength_enemy" });
    bindAll(results, { "img_result", "img_enemy_result" });
    bindAll(deployed, { "txt_deploy_soldier_count", "txt_deploy_enemy_soldier_count" });
    bindAll(injured, { "txt_injure_soldier_count", "txt_injure_enmey_soldier_count" });
    bindAll(support, { "txt_support_soldier_count", "txt_support_enmey_soldier_count" });
    bindParts(ownTeam, "hero_%d");
    bindParts(enemyTeam, "hero_enemy_%d");
    // The braces copy both arrays, so bindParts has to run before this. The copied pointers still
    // lead to the same cells.
    for (const Team& team : { ownTeam, enemyTeam }) {
        for (UiHeroRectangeItem* hero : team) {
            hero->enableTouchTips(true);
            hero->hide();
        }
    }
}

void UiMailFightingPage::refreshPageInfo(MailItem* mail)
{
    // The record is dereferenced at once, so only a mail that carries a battle report may reach
    // this page.
    const MailDetailCapture& report = *MailProcessor::getMailDetailCapture(mail);
    showTitle(engine::fieldText(mail->title));
    showSides(report);

    const bool isCapture = std::ranges::count(kCaptures, report.battleKind) > 0;
    imgCapture->setVisible(isCapture);
    imgGarrison->setVisible(!isCapture);
    setText(fntAwardTitle, gameText(std::ranges::count(kRobberies, report.battleKind) > 0 ? kRobbedText : kGainedText));
    const int count = showAwards(awards, awardsOf(report.awards));
    // A capture opens the section only if it brought awards: kind 0 with three awards shows them,
    // with none it folds. Kind 7 folds in either case, and kind 2 stays open even with a count of
    // 0.
    showAwardLayer((count > 0 && isCapture) || report.battleKind == kAlwaysWithAwards, count);
}

void UiMailFightingPage::showTitle(std::string_view title)
{
    const auto [head, result, color] = splitBattleTitle(title);
    setText(txtTitle, head);
    setText(txtResult, result);
    // The fallback also clears the gold or red that an earlier mail's result left on the label.
    txtResult->setTextColor(color.value_or(plainResultColor));
    txtResult->setPositionPercent({ 1, 0.5f });
}

/// Most players hold no post.
static std::string countryAndPost(int camp, int officialType)
{
    return formatText(kCountryFormat, campName(camp)) + (nameOfRow<OfficialTypeConfig>(officialType));
}

void UiMailFightingPage::showSides(const MailDetailCapture& report)
{
    // Index 0 is the player's side and index 1 the enemy's, as in the arrays that onInit binds.
    // The labels' type is left open because some are plain texts and others bitmap fonts.
    const auto setBoth = [](const auto& labels, const TextValue& own, const TextValue& enemy) {
        setText(labels[0], own);
        setText(labels[1], enemy);
    };
    setBoth(names, report.ownName, report.enemyName);
    setBoth(officials, countryAndPost(report.ownCountry, report.ownOfficial),
        countryAndPost(report.enemyCountry, report.enemyOfficial));
    setBoth(strengths, report.ownStrength, report.enemyStrength);
    setBoth(deployed, report.ownSoldiers, report.enemySoldiers);
    setBoth(injured, report.ownInjured, report.enemyInjured);
    setBoth(support, report.ownSupport, report.enemySupport);
    portraits[0]->setPortrait(report.ownPortrait);
    portraits[1]->setPortrait(report.enemyPortrait);
    // Result 0 is a win for the player's side; any other value shows him as the loser and the
    // enemy as the winner, so there is no picture for a draw.
    showFrame(results[0], report.result == 0 ? kWonPicture : kLostPicture);
    showFrame(results[1], report.result == 0 ? kLostPicture : kWonPicture);
    showTeam(ownTeam, report.ownHeroTypes, report.ownHeroGrades, report.ownHeroLevels, report.ownHeroTactics);
    showTeam(enemyTeam, report.enemyHeroTypes, report.enemyHeroGrades, report.enemyHeroLevels, report.enemyHeroTactics);
}

// --- A gathering

void UiMailResourcePage::onInit()
{
    bindReport("listview_resource", "txt_mail_detail", "txt_mail_time");
    bind(txtTitle, "txt_mail_title");
    bind(fntStrength, "fnt_team_fighting");
    bindParts(team, "hero_item_%d");
    bindAll(heroNames, "txt_hero_name_%d");
    setAllVisible(team, false);
}

void UiMailResourcePage::refreshPageInfo(MailItem* mail)
{
    // As with battles, the mail must carry the matching record, here that of a gathering.
    const MailDetailGather& report = *MailProcessor::getMailDetailGather(mail);
    setText(txtTitle, mail->title);
    setText(fntStrength, report.strength);
    const int count = showAwards(awards, awardsOf(report.awards));
    // Here the number of awards alone decides whether the section opens.
    showAwardLayer(count > 0, count);
    showTeam(team, report.heroTypes, report.heroGrades, report.heroLevels, report.heroTactics);
    // Names are written for all five places, even where showTeam hid the cell, so each label
    // follows the present report.
    for (size_t i = 0; i < heroNames.size(); ++i) {
        setText(heroNames[i], nameOfRow<HeroConfig>(report.heroTypes[i]));
    }
}
