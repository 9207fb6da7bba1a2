/*
 * Holds the common behaviour of panels that show hero cards, either one large card revealed by an
 * animation or ten small ones. For the large card the flag isReady decides whether a tap skips the
 * animation or closes the panel, and a subclass starts its timer with beginReveal. For the small
 * ones bindCards connects the cards and holds back the closing area, and a tapped card opens the
 * single result panel.
 */
#include "Game/Ui/DrawCardPanel/CardPanels.h"

#include "Game/Data/HeroNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Ui/DrawCardPanel/DrawRules.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "Game/Ui/DrawCardPanel/UiHeroCardShowItem.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

static constexpr float kRevealSeconds = 2;
static constexpr int kRevealedFrame = 210;
static constexpr int kPrestigeFormat = 231;

void showPrestige(engine::Text* label, int prestige)
{
    label->setVisible(prestige >= 1);
    setText(label, formatText(kPrestigeFormat, prestige));
}

// --- One large card

void UiRevealPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .stack = false,
        .sheets = { "ui/drawCardPanel/drawCardEffect3.plist", "ui/drawCardPanel/drawCardEffect4.plist" } });
}

void UiRevealPanel::bindMembers()
{
    isReady = false;
    bindBigCard(card, "cardHero");
    bindClick("layout_touch", [this] { onTapped(); }, kNoSound);
}

void UiRevealPanel::bindBigCard(UiHeroCardShowItem*& member, std::string_view name)
{
    bindPart(member, name);
    member->constructBigHeroCardItem();
}

void UiRevealPanel::onShow() { playSound(kNewCardSound); }

void UiRevealPanel::beginReveal()
{
    isReady = false;
    // The timer or a tap sets the flag, whichever is first: a first tap after one second skips,
    // one after three seconds closes at once.
    HelperUtils::performFuntionDelay(getRootNode(), [this] { isReady = true; }, kRevealSeconds);
}

void UiRevealPanel::onTapped()
{
    // exchange returns the old value and leaves the flag set, so the tap that skips also readies
    // the next one to close.
    if (!std::exchange(isReady, true))
        return skipReveal();
    playSound(kClickSound);
    closeSelf();
}

void UiRevealPanel::skipReveal()
{
    if (getTimeline())
        getTimeline()->playFrom(kRevealedFrame, false);
}

void UiRevealPanel::closeSelf()
{
    close();
    post(kChangeCardResultClosed);
}

void UiRevealPanel::bindIntroduction()
{
    bind(fntSkill, "fnt_skill");
    bind(fntGenre, "fnt_hero_kind");
    bind(txtSkillKind, "txt_skill_kind");
    bind(txtSkillDesc, "txt_skill_desc");
    bind(txtSkillCost, "txt_skill_cost");
    bindAll(genreNotes, "txt_hero_desc_%d");
}

void UiRevealPanel::introduce(const HeroConfig* hero)
{
    // For a null hero only the genre notes change; the other texts keep what they held.
    showOneOf(genreNotes, hero ? hero->genre : -1);
    if (!hero)
        return;
    setText(fntGenre, nameIn(g_HeroGenreName, hero->genre));
    if (const auto* skill = findConfig<HeroSkillConfig>(hero->id)) {
        setText(fntSkill, skill->name);
        setText(txtSkillDesc, skill->desc);
        setText(txtSkillKind, skill->typeName);
        setText(txtSkillCost, skill->morale);
    }
}

// --- Ten small ones

void UiTenCardsPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiTenCardsPanel::bindCards(const char* cardLayout, int closeSound)
{
    bindParts(cards, "card_%d", 0, cardLayout);
    for (UiHeroCardShowItem* card : cards) {
        card->constructSmallHeroCardItem();
        card->setClickedEvent([this](const UiHeroCardShowItem* tapped) { onCardTapped(tapped->getHeroID()); });
    }
    bind(txtPrestige, "txt_buy_prestige");
    engine::Widget* area = bindClick("layout_touch", [this] { closeSelf(); }, closeSound);
    // The area ignores touches for the first two seconds, counted from binding and not from the
    // moment the cards are filled.
    area->setTouchEnabled(false);
    HelperUtils::performFuntionDelay(getRootNode(), [area] { area->setTouchEnabled(true); }, kRevealSeconds);
}

// The 0 is the prestige, so the large card shows no prestige label.
void UiTenCardsPanel::onCardTapped(int heroId) { openPanel(&UiChangeCardSingleResultPanel::showSingleCard, heroId, 0); }

void UiTenCardsPanel::showMultiCardReward(const int* heroIds, int count)
{
    if (!getRootNode())
        return;
    for (int slot = 0; slot < std::ssize(cards); ++slot) {
        // With a count of 3, slots 0 to 2 get heroes and the other seven get -1 and are hidden;
        // ids beyond the tenth are not read.
        cards[slot]->setHeroID(slot < count ? heroIds[slot] : -1);
        cards[slot]->show(slot < count);
    }
    playUiAnimation("animation0", false);
}
