/*
 * Shows one tag at a time: its member heroes, two extra heroes and the bonuses, with a wheel to
 * move between tags. tagId is the state that everything is drawn from. The opener and the rolling
 * wheel both change it through setTagId, which moves the wheel's slots and then refreshes the
 * rest. It may be set before the layout exists, and is then picked up when the parts are bound.
 */
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroNames.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Tips/UiHeroTipsPanel.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/UiFollowerHeader.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagHeadItem.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagScrollNode.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHeroTagPanel> kRegistration(kUiHeroTagPanel);

static constexpr int kActiveText = 1523;
static constexpr int kInactiveText = 1524;
static constexpr int kBonusFormat = 48;
static constexpr int kTargetFormat = 184;
static constexpr int kEdgeTags = 3; // the wheel opens at least this far from its ends, so that it looks full
static constexpr engine::Color kActiveColor { 17, 255, 69, 255 };
static constexpr engine::Color kInactiveColor = kPaleGrey;

void UiHeroTagPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .hideWhenCovered = false });
}

void UiHeroTagPanel::bindMembers()
{
    bindClose();
    bindParts(heads, "hero_%d");
    bindParts(bars, "bar_%d", 1);
    // The touch areas are widgets apart from the heads, so they must be shown and hidden along
    // with them.
    for (int slot = 0; slot < std::ssize(heads); ++slot)
        bindClick(headAreas[slot], formatted("layout_hero_%d", slot), [this, slot] { explainMember(slot); }, kNoSound);
    for (int bar = 0; bar < std::ssize(bars); ++bar)
        bindClick(
            barAreas[bar], formatted("layout_bar_hero_%d", bar), [this, bar] { explainExtraHero(bar); }, kNoSound);
    bindPart(wheel, "scroll");
    bind(txtActive, "txt_active");
    bindRichText(txtBonus, "txt_title", true);
    bindRichText(txtTarget, "txt_title_2");
}

void UiHeroTagPanel::afterBindMembers()
{
    // The header is drawn once for each layout; refresh does not touch it.
    UiBindComponent::make<UiFollowerHeader>(getRootNode(), {})->draw();
    wheel->setSelectedTag(tagId); // nobody chooses a tag when the panel comes back after a battle
}

void UiHeroTagPanel::setTagId(int tag)
{
    // Stored before the check, so that afterBindMembers finds it when the layout comes later.
    tagId = tag;
    if (!getRootNode())
        return;
    // The wheel calls setTagId itself while it rolls. There is no loop, because setSelectedTag
    // just fills the slots and does not call back.
    wheel->setSelectedTag(tag);
    refresh();
}

void UiHeroTagPanel::updateTagSelected()
{
    // With 20 tags the search runs from 3 to 17 and takes the first inactive one. If all of those
    // are active, it falls back to 3.
    const int last = allConfigs<HeroTagConfig>().size() - kEdgeTags;
    int tag = kEdgeTags;
    while (tag <= last && HelperUtils::isHeroTagActivied(tag))
        ++tag;
    setTagId(tag <= last ? tag : kEdgeTags);
}

void UiHeroTagPanel::refresh()
{
    // An unknown tag leaves the previous one's heroes and texts in place.
    const auto* tag = getRootNode() ? findConfig<HeroTagConfig>(tagId) : nullptr;
    if (!tag)
        return;
    showMembers(*tag);
    showBonuses(*tag);
}

/// An ally's hero doesn't count, and of two slots for one family only the first is filled.
static bool isSlotFilled(const HeroTagConfig& tag, int slot)
{
    // Compares addresses, not values. With members 7, 9, 7 the search for slot 2 stops at slot 0,
    // so slot 2 counts as empty even when the player holds a 7.
    return std::ranges::find(tag.member, tag.member[slot]) == &tag.member[slot]
        && !heroBag().getAllHerosByType(tag.member[slot]).empty();
}

void UiHeroTagPanel::showMembers(const HeroTagConfig& tag)
{
    for (int slot = 0; slot < std::ssize(heads); ++slot) {
        UiHeroTagHeadItem* head = heads[slot];
        const bool isUsed = tag.member[slot] >= 1;
        head->setVisible(isUsed);
        headAreas[slot]->setVisible(isUsed);
        // UpdateItemInfo fills the portrait and returns the type it shows, which explainMember
        // later reads back. An unused slot gets -1.
        head->setHeroType(isUsed ? head->UpdateItemInfo(tag.member[slot]) : -1);
        head->setGray(isUsed && !isSlotFilled(tag, slot));
    }
}

void UiHeroTagPanel::showBonuses(const HeroTagConfig& tag)
{
    const bool isActive = HelperUtils::isHeroTagActivied(tagId);
    for (int bar = 0; bar < std::ssize(bars); ++bar) {
        // setData comes first, because it decides whether the bar shows, and the touch area
        // follows that.
        bars[bar]->setData(tagId, bar);
        // This greys the extra hero's head; the bar's own lock picture also depends on his grade.
        bars[bar]->setLock(!isActive);
        barAreas[bar]->setVisible(bars[bar]->getShow());
    }
    setText(txtActive, gameText(isActive ? kActiveText : kInactiveText));
    txtActive->setTextColor(isActive ? kActiveColor : kInactiveColor);
    const std::string target = nameIn(g_RoleAttriStyleGenreNames, tag.target);
    // The values fill the format in this order, so a new one has to match the text's placeholders.
    txtBonus->setText(formatText(kBonusFormat, tag.tagDesc, target, nameIn(g_HeroAttributeNames, tag.attribute1),
        tag.addition1, nameIn(g_HeroAttributeNames, tag.attribute2), tag.addition2));
    txtTarget->setText(formatText(kTargetFormat, target));
}

void UiHeroTagPanel::explainMember(int slot) const
{
    // The tips can be placed just after opening, and the panel may be null.
    if (auto* tips = openPanel(&UiHeroTipsPanel::setHeroType, heads[slot]->getHeroType(), false))
        tips->setTipsPosition(heads[slot]->getTipsAnchor());
}

// Asks about the type that the bar shows, which can be the player's own hero's rather than the
// table's.
void UiHeroTagPanel::explainExtraHero(int bar) const { openWaysToSouls(bars[bar]->getHeroType()); }
