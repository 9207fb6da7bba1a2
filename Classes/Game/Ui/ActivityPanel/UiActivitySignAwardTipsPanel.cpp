/*
 * Shows the name and description of one award and the day it belongs to. updateUi picks the source
 * by award type: the hero table for heroes and souls, the item table for items and pieces, and a
 * short list of text numbers for currencies.
 */
#include "Game/Ui/ActivityPanel/UiActivitySignAwardTipsPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiActivitySignAwardTipsPanel> kRegistration(kUiActivitySignAwardTipsPanel);

static constexpr int kDayFormat = 19;

void UiActivitySignAwardTipsPanel::bindMembers()
{
    bindTouchArea("layout_touch_welfare_award_tips", [this] { close(); });
    bindRichText(txtTitle, "txt_title");
    bindRichText(txtDescription, "txt_desc");
    bindRichText(txtDay, "txt_tips");
}

/// False for a currency that has no texts.
bool UiActivitySignAwardTipsPanel::describeMoney(int kind)
{
    // Name and description are neighbours: kind 6 has its name in text 6 and its description in
    // text 7.
    static constexpr struct Money {
        int kind;
        int nameText; // its description is the next text
    } kTexts[] = { { 1, 2 }, { 2, 0 }, { 6, 6 }, { 7, 8 }, { 9, 12 }, { 13, 10 } };
    const Money* money = std::ranges::find(kTexts, kind, &Money::kind);
    if (money == std::end(kTexts))
        return false;
    txtTitle->setText(gameText(money->nameText));
    txtDescription->setText(gameText(money->nameText + 1));
    return true;
}

// The member pointer picks the field, as the two tables name their description differently. An
// unknown id leaves both texts as they are.
template <class Config> void UiActivitySignAwardTipsPanel::describe(int id, std::string Config::* description)
{
    if (const auto* row = findConfig<Config>(id)) {
        txtTitle->setText(row->name);
        txtDescription->setText(row->*description);
    }
}

void UiActivitySignAwardTipsPanel::updateUi(int awardType, int awardId, int, int dayIndex)
{
    if (!getRootNode())
        return;
    if (awardType == kAwardHero || awardType == kAwardSoul)
        describe(awardId, &HeroConfig::clientDesc);
    else if (awardType == kAwardItem || awardType == kAwardPiece)
        describe(awardId, &ItemConfig::desc);
    else if (awardType != kAwardMoney || !describeMoney(awardId))
        return;
    // The index counts from 0, so index 0 reads as day 1.
    txtDay->setText(formatText(kDayFormat, dayIndex + 1));
}
