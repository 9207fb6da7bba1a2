/*
 * Shows the book's heroes: a list narrowed by soldier tab, country and grade, and the details of
 * one hero. listEntries turns the tab and the two filters into sorted types; showDetails takes one
 * type, remembers it in shownType and refreshes the hero's details, his master items and his
 * follower group. The buttons read shownType and followerTag when clicked, so they act on the hero
 * shown last.
 */
#include "Game/Ui/ShowBookPanel/UiShowBookHeroPage.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroAdvanceDescPanel.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/ShowBookCells.h"

static constexpr float kRelationHeights[] = { 68, 68, 96, 124, 152, 180, 208 };
const UiHeroDetails::Style UiShowBookHeroPage::kDetailsStyle { .helpButton = "btn_help_type",
    .relationSection = "uninPanel",
    .passiveSection = "passivePanel",
    .relationHeights = kRelationHeights,
    .storyMargin = 75 };

// Finds the first group, by rising id from 1, that has the hero or his origin as a member. Members
// of 0 or less are skipped, or else a hero whose origin is 0 would match an empty place. Returns
// null when no group has him.
static const HeroTagConfig* findFollowerGroup(const HeroConfig& hero)
{
    const auto isHim = [&hero](int member) { return member > 0 && (member == hero.id || member == hero.origin); };
    for (int id = 1; id <= allConfigs<HeroTagConfig>().size(); ++id)
        if (const auto* tag = findConfig<HeroTagConfig>(id); tag && std::ranges::any_of(tag->member, isHim))
            return tag;
    return nullptr;
}

UiShowBookFilter::Look UiShowBookHeroPage::campFilter(int buttonSound)
{
    return { "btn_country", "txt_country_tips", "img_country_select", "img_country_select_flag", kCountryEntries, 1,
        buttonSound };
}

UiShowBookFilter::Look UiShowBookHeroPage::degreeFilter(int buttonSound)
{
    return { "btn_grade", "txt_grade_tips", "img_grade_select", "img_grade_select_flag", kGradeEntries, 0,
        buttonSound };
}

void UiShowBookHeroPage::onInit()
{
    bindPage<UiShowBookHeroListItem>({ "btn_all", "btn_jia", "btn_ge", "btn_qi", "btn_gong" });
    camps = bindFilter(campFilter(kNoSound));
    degrees = bindFilter(degreeFilter(kNoSound));
    // listEntries follows both pointers, so no list can be built before both are set.
    camps->takeTurnsWith(degrees);

    details = keep(UiHeroDetails::create(getBoundNode(), kDetailsStyle));
    bind(txtMasterTitle, "txt_master_title");
    bind(txtMasterItems, "txt_master_equip");
    bind(txtFollower, "txt_follower_name");
    bindClick("btn_getway", [this] { openWaysToSouls(shownType); });
    bindClick("btn_advance", [this] { openPanel(&UiHeroOperateHeroAdvanceDescPanel::setHeroType, shownType); });
    bindClick(btnFollower, "btn_follower", [this] {
        // Copied before the panels close, since that may take this page and its members away.
        const int tag = followerTag;
        closePanelsAbove(kUiHeroTagPanel);
        openPanel(&UiHeroTagPanel::setTagId, tag);
    });
}

std::vector<int> UiShowBookHeroPage::listEntries(int tab) const
{
    // Tab 0 is btn_all and admits every soldier; the others run one ahead of the soldier kinds, so
    // tab 3 asks for kind 2.
    const HeroFilter filter { camps->getValue(), degrees->getValue(), tab > 0 ? tab - 1 : HeroFilter::kAllSoldiers };
    std::vector<int> types;
    for (const HeroConfig* hero : allConfigs<HeroConfig>())
        if (hero->appear >= 1 && filter.admits(hero->camp, hero->degree, hero->kind))
            types.push_back(hero->id);
    // Compared left to right: five stars come before four whatever the degree, and the rising type
    // settles ties, so the order is fixed.
    sortBy(types, [](int type) {
        const auto* hero = findConfig<HeroConfig>(type);
        return std::tuple(descending(hero->star), descending(hero->degree), descending(hero->vip), type);
    });
    return types;
}

void UiShowBookHeroPage::showDetails(int type)
{
    const auto* hero = findConfig<HeroConfig>(type);
    if (!hero)
        return;
    // Set only once the hero is found, so an unknown type leaves the page and its buttons on the
    // previous one.
    shownType = type;
    details->showHero(*hero);
    showMasterItems(type);
    showFollowerGroup(*hero);
}

void UiShowBookHeroPage::showMasterItems(int heroType)
{
    static constexpr size_t kLongestInLargeType = 45; // bytes
    static constexpr float kLargeType = 16, kSmallType = 14;
    std::string names;
    for (const int itemType : itemBag().getHeroMasterEquipType(heroType))
        if (const auto* item = findConfig<ItemConfig>(itemType))
            names += (names.empty() ? "" : "/") + item->name;
    txtMasterTitle->setVisible(!names.empty());
    // The length includes the slashes: 45 bytes still take the large type, 46 the small one.
    txtMasterItems->setFontSize(names.size() > kLongestInLargeType ? kSmallType : kLargeType);
    setText(txtMasterItems, names);
    engine::layOut(txtMasterTitle);
}

void UiShowBookHeroPage::showFollowerGroup(const HeroConfig& hero)
{
    const HeroTagConfig* group = findFollowerGroup(hero);
    // The -1 goes with a hidden button, so a click has a real tag to open.
    followerTag = group ? group->id : -1;
    btnFollower->setVisible(group);
    if (group)
        setText(txtFollower, group->tagDesc);
}
