/*
 * Shows a held hero's name, numbers, whereabouts and skills. onInit ties the widgets to arrays
 * that run parallel to two tables of names and members, and setHeroID fills them from the hero's
 * entry and the config of his origin type. The id is kept because the notice of changed states
 * redraws the place alone. Help goes elsewhere: to the open hero page, to the game book, or to a
 * hint that the next touch hides.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroIntroduce.h"

#include "Game/Data/HeroNames.h"
#include "Game/Data/VersusTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroPage.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "Game/Ui/Screen.h"

#include <cmath>

// The position is the state's number, so a new state needs its text id at the same place; states 0
// and 1 share text 409.
static constexpr int kStateTexts[] = { 409, 409, 406, 407, 408, 1454, 398, 405, 404, 1093, 1545 }; // by HeroState
static constexpr int kFirstHelpSection = 100;

// Row i belongs to txtValues[i], in onInit and in showValues alike. The loops run to that array's
// size, nine, so a row added here needs a larger array as well.
static constexpr struct {
    const char* name;
    int32_t HeroEntry::* value;
} kValues[] = {
    { "txt_level", &HeroEntry::level },
    { "txt_action", &HeroEntry::actionForce },
    { "txt_lead_army", &HeroEntry::armyCapacity },
    { "txt_attack_p", &HeroEntry::attackPower },
    { "txt_force_d", &HeroEntry::forceDefence },
    { "txt_ruse_d", &HeroEntry::ruseDefence },
    { "txt_force_p", &HeroEntry::forcePower },
    { "txt_ruse_p", &HeroEntry::rusePower },
    { "txt_soldier_hp", &HeroEntry::soldierHealth },
};

// The first four names follow the order of sources in showValues, and the fifth is the sum. If one
// order changes without the other, numbers land in the wrong texts.
static constexpr struct {
    const char* names[5];
    int32_t HeroAttributes::* value;
} kAttributes[] = {
    { { "txt_hero_force_base", "txt_hero_force_item", "txt_hero_force_visitors", "txt_hero_force_fortune",
          "txt_hero_force_sum" },
        &HeroAttributes::force },
    { { "txt_hero_ruse_base", "txt_hero_ruse_item", "txt_hero_ruse_visitors", "txt_hero_ruse_fortune",
          "txt_hero_ruse_sum" },
        &HeroAttributes::ruse },
    { { "txt_hero_lead_base", "txt_hero_lead_item", "txt_hero_lead_visitors", "txt_hero_lead_fortune",
          "txt_hero_lead_sum" },
        &HeroAttributes::lead },
};

static const HeroConfig* originOf(const HeroEntry* hero)
{
    return hero ? findConfig<HeroConfig>(heroBag().getOriginType(hero->heroType)) : nullptr;
}

void UiHeroOperateHeroIntroduce::onInit()
{
    bind(txtName, "txt_name");
    bind(txtGenre, "txt_kind");
    bind(txtPlace, "txt_place");
    bind(txtState, "txt_country_state");
    bind(txtFollower, "txt_follower_name");
    for (size_t i = 0; i < txtValues.size(); ++i)
        bind(txtValues[i], kValues[i].name);
    for (size_t i = 0; i < txtAttributes.size(); ++i)
        bindAll(txtAttributes[i], kAttributes[i].names);
    bindClick(btnFollower, "btn_follower", [this] { openHeroTag(); });
    bindHelp();
    observe(kHeroStatesChanged, [this] { showPlace(); });

    bindSkillAreas({ "skill_panel_active", "skill_panel_passive" }, { "node_title3", "node_title4" });
    scroll->setScrollBarEnabled(false);
    const engine::Node* sample = makeComponent<UiHeroOperateHeroSkillItem>()->getRootNode();
    // The sample is built only to be measured. A height of 110 gives 159.5, cut to rows of 159,
    // and the passive ones step by 159 - 24 = 135.
    const float rowHeight = sample ? std::trunc(sample->getContentSize().height * 1.45f) : 0;
    spacing = { .rowHeight = rowHeight, .activeY = 20, .passiveTopGap = 42, .passiveStep = rowHeight - 24 };
}

void UiHeroOperateHeroIntroduce::bindHelp()
{
    // The point goes through the button's parent, since a node's position is relative to its
    // parent. The touch area shares this handler, so the hint hangs from the button whichever was
    // tapped.
    const auto toggleGenreHint = [button = getWidget("btn_help_kind")] {
        if (UiHeroOperateHeroPage* page = findOpenHeroPage(); page && button->getParent())
            page->showSoldierTypeDetail(button->getParent()->toWorldSpace(button->getPosition()));
    };
    bindClick("btn_help_kind", toggleGenreHint);
    bindClick("layout_touch_hero_kind", toggleGenreHint);

    std::array<engine::Widget*, 4> helpButtons {};
    bindClicks(helpButtons, "btn_help_tips_%d", [](int section) {
        if (auto* book = openPanel<UiGameBookPanel>(kUiGameBookPanel))
            book->setUiKind(kUiHeroOperatePanel, kFirstHelpSection + section);
    });

    bind(actionForceHint, "img_hero_action_force");
    actionForceHint->setVisible(false);
    bindClick("layout_touch_hero_action", [this] { actionForceHint->setVisible(true); }, kNoSound);
    observe(kScreenTouched, &UiHeroOperateHeroIntroduce::onTopTouchEvent);
}

void UiHeroOperateHeroIntroduce::onTopTouchEvent() { actionForceHint->setVisible(false); }

// The id is stored before showPlace runs, since that looks the hero up by it. layOut comes last,
// when texts and skills have their new contents.
void UiHeroOperateHeroIntroduce::setHeroID(int id)
{
    heroId = id;
    const auto [hero, config] = findHeldHero(id);
    btnFollower->setVisible(hero && hero->isFollower);
    if (const HeroConfig* origin = originOf(hero))
        showValues(*hero, *origin);
    showPlace();
    showSkills(config, spacing);
    engine::layOut(getBoundNode());
}

void UiHeroOperateHeroIntroduce::showValues(const HeroEntry& hero, const HeroConfig& origin)
{
    setText(txtFollower, heroBag().FollowerHeroName(origin.id));
    setText(txtName, nameWithGrade(origin, hero.grade));
    setText(txtGenre, nameIn(g_HeroGenreName, origin.genre));
    for (size_t i = 0; i < txtValues.size(); ++i)
        setText(txtValues[i], hero.*kValues[i].value);

    const HeroAttributes sources[] = { hero.base, hero.items, hero.visitors, hero.fortune };
    for (size_t i = 0; i < txtAttributes.size(); ++i) {
        // Four 32-bit values added in 64 bits cannot overflow. With 80, 12, 5 and 0 the first four
        // texts show these and the last shows 97.
        long long sum = 0;
        for (size_t source = 0; source < std::size(sources); ++source) {
            setText(txtAttributes[i][source], sources[source].*kAttributes[i].value);
            sum += sources[source].*kAttributes[i].value;
        }
        setText(txtAttributes[i].back(), sum);
    }
}

void UiHeroOperateHeroIntroduce::showPlace()
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    if (!hero)
        return;
    setText(txtState, nameIn(kStateTexts, hero->state));
    const int camp = player().getCountryWarSide();
    // City 0 means that the entry names no city, and the capital of the player's side stands in
    // for it.
    const int cityId = hero->cityId != 0 ? hero->cityId : countryWar().getCapitalCityConfigId(camp);
    // The same id is looked up in one of two tables: the versus cities for a hero with the versus
    // support id, the ordinary cities for the rest.
    const EnumConfigGenre map = hero->supportId == kVersusSupportId ? VersusCityConfig::kGenre : CityConfig::kGenre;
    if (const auto* city = findConfig<CityConfig>(cityId, 0, map))
        setText(txtPlace, city->name);
}

void UiHeroOperateHeroIntroduce::openHeroTag() const
{
    // A tag of 0 or less means none, and the tap does nothing.
    const HeroConfig* origin = originOf(heroBag().getHeroEntryById(heroId));
    if (!origin || origin->tag <= 0)
        return;
    closePanelsAbove(kUiHeroTagPanel);
    if (auto* tags = openPanel<UiHeroTagPanel>(kUiHeroTagPanel))
        tags->setTagId(origin->tag);
}
