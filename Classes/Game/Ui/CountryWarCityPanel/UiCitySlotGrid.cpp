/*
 * Draws the slots of one city, picking one of three sizes of picture by the city's type. onInit
 * builds the badges of every size once, and later calls just choose, fill and hide them, so
 * nothing works before it has run. sizeOf turns a city type into a size and findBadge turns a type
 * and an index into a badge, and the refresh methods go through these two. The siege part is
 * redrawn from scratch by refreshDirector, which clears the old arrows and warnings before it asks
 * for new ones.
 */
#include "Game/Ui/CountryWarCityPanel/UiCitySlotGrid.h"

#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityHeroItem.h"
#include "engine/action/Action.h"

// The rows follow the order of the sizes array, small, middle, big, since onInit pairs them by
// index. The word is put into the names of the layout's nodes, as in node_small.
static constexpr struct {
    const char* word;
    const char* ground;
    int slots;
} kSizes[]
    = { { "small", "spr_city_bg_small", 4 }, { "middle", "spr_city_bg_mid", 6 }, { "big", "spr_city_bg_big", 9 } };

void UiCitySlotGrid::onInit()
{
    using Badge = UiCountryWarCityHeroItem;
    for (size_t i = 0; i < sizes.size(); ++i) {
        Size& size = sizes[i];
        bind(size.node, formatted("node_%s", kSizes[i].word));
        bind(size.ground, kSizes[i].ground);
        bind(size.warning, formatted("spr_%s_city_slots_warn_red", kSizes[i].word));
        bind(size.cover, formatted("Sprite_Protect_Cover_%s", kSizes[i].word));
        for (int slot = 1; slot <= kSizes[i].slots; ++slot) {
            // The layout numbers slots from 1 and badges from 0, so hero_slot_1 becomes badges[0].
            // A missing host is replaced by a detached node, which keeps the later badges at their
            // right indexes.
            engine::Node* host = size.node->find<engine::Node>(formatted("hero_slot_%d", slot));
            Badge* badge = keep(make<Badge>(host ? host : keep(engine::Node::create()), Badge::kLayout));
            // onSlotTapped is read at the tap and not here, so the owner may set it after onInit.
            badge->setClickedEvent([this](Badge* tapped) { onSlotTapped(tapped); });
            badge->slotTipsEnabled = true;
            size.badges.push_back(badge);
        }
    }
    // The arrows get a parent of their own, so that removing its children clears them and nothing
    // else of the panel.
    arrows = engine::Node::create();
    arrows->setName("node_arrows");
    boundNode->addChild(arrows);
}

void UiCitySlotGrid::reset()
{
    const engine::Size screen = boundNode->getContentSize();
    arrows->removeAllChildren();
    for (const Size& size : sizes) {
        // The larger of the two ratios is taken, so no edge stays bare. A 1000x500 picture on a
        // 1200x800 screen has ratios 1.2 and 1.6, and at 1.6 it becomes 1600x800. A picture
        // without a size is left alone, as it would divide by zero.
        const engine::Size picture = size.ground->getContentSize();
        if (picture.width > 0 && picture.height > 0) // it covers the screen
            size.ground->setScale(std::max(screen.width / picture.width, screen.height / picture.height));
        setAllVisible({ size.node, size.warning }, false);
        for (UiCountryWarCityHeroItem* badge : size.badges)
            badge->clear();
    }
}

const UiCitySlotGrid::Size* UiCitySlotGrid::sizeOf(int cityType) const
{
    // Types 0 and 3 share the small size, type 1 is the big one and type 2 the middle one. A new
    // city type needs an entry here.
    static constexpr size_t kSizeOfType[war::kCityTypes] = { 0, 2, 1, 0 };
    return war::isCityType(cityType) ? &sizes[kSizeOfType[cityType]] : nullptr;
}

UiCountryWarCityHeroItem* UiCitySlotGrid::findBadge(int cityType, int index) const
{
    const Size* size = sizeOf(cityType);
    // Type 2, for example, has the six badges of the middle size, so its indexes run from 0 to 5
    // and 6 gives null.
    return size && index >= 0 && index < std::ssize(size->badges) ? size->badges[index] : nullptr;
}

void UiCitySlotGrid::showGround(int cityType)
{
    // An unknown type falls back to the small ground, so one ground is shown in any case.
    const Size* shown = sizeOf(war::isCityType(cityType) ? cityType : kSmallCity);
    for (const Size& size : sizes)
        size.ground->setVisible(&size == shown);
}

void UiCitySlotGrid::showCovers(bool shown)
{
    for (const Size& size : sizes)
        size.cover->setVisible(shown);
}

void UiCitySlotGrid::refreshCitySlotInfo(const S2CCountryCityInfo& city)
{
    // Unlike in showGround, an unknown type gives null here, which matches no size and hides them
    // all.
    for (const Size& size : sizes)
        setAllVisible({ size.node, size.ground }, &size == sizeOf(city.cityKind));
    for (int index = 0; index < std::ssize(war::slotsOf(city)); ++index)
        refreshCitySlot(city, index);
}

void UiCitySlotGrid::refreshCitySlot(const S2CCountryCityInfo& city, int index)
{
    if (UiCountryWarCityHeroItem* badge = findBadge(city.cityKind, index)) {
        badge->bindWithCitySlotData(city.cityId, city.slots[index].slotId, true);
        // The badge above draws from the stored city and stops early if there is none, so the
        // effect is set once more from the city passed in.
        badge->showFightEffect(UiCountryWarCityHeroItem::effectOfSlot(city.slots[index].slotState));
    }
}

// --- A siege

void UiCitySlotGrid::refreshDirector(const S2CCountryCityInfo& city)
{
    arrows->removeAllChildren();
    for (const Size& size : sizes) {
        // The warning repeats forever, so without this stop each refresh would add another fade to
        // those still running.
        size.warning->stopAllActions();
        size.warning->setVisible(false);
    }
    const war::Siege siege = war::judgeSiege(city, war::ownSide(), war::neededViceSlots(city.cityKind));
    if (siege.arrows != war::Siege::kNoArrows)
        drawAllDirector(city, siege.arrows == war::Siege::kOwnArrows);
    if (siege.isWarned)
        showRedWarnEffect(city.cityKind);
}

void UiCitySlotGrid::drawAllDirector(const S2CCountryCityInfo& city, bool isOwn)
{
    const std::span<const CountrySlot> slots = war::slotsOfType(city, city.cityKind);
    // Arrows need a target: without a badge for the chief slot the loop below ends before its
    // first step.
    const UiCountryWarCityHeroItem* chief = findBadge(city.cityKind, war::findChiefSlot(slots));
    for (int i = 0; chief && i < std::ssize(slots); ++i) {
        const CountrySlot& slot = slots[i];
        // A besieger holds a vice slot for a camp other than the city's holder. With isOwn, those
        // of the player's side alone get an arrow.
        const bool isBesieger = slot.isVice != 0 && slot.holderKind != 0 && slot.holderCamp != city.holderCamp;
        if (isBesieger && (!isOwn || slot.holderCamp == war::ownSide()))
            drawDirector(findBadge(city.cityKind, i), chief, isOwn);
    }
}

void UiCitySlotGrid::drawDirector(
    const UiCountryWarCityHeroItem* source, const UiCountryWarCityHeroItem* chief, bool isOwn)
{
    static constexpr float kShortWay = 400, kMiddleWay = 750, kBackOff = 40, kArrowScale = 0.5f;
    const engine::Size size = source->getHeroButton()->getContentSize();
    const engine::Vec2 middle { size.width / 2, size.height / 2 };
    // The buttons hang under different hosts, so both centres are taken to world space before they
    // are compared.
    const engine::Vec2 from = source->getHeroButton()->toWorldSpace(middle);
    const engine::Vec2 to = chief->getHeroButton()->toWorldSpace(middle);
    const float distance = from.distance(to);
    // Two centres at one point have no direction, and the division below would be by zero.
    if (distance == 0)
        return;
    const engine::Vec2 direction = (to - from) * (1 / distance);
    UiComponent* arrow
        = UiComponent::create(isOwn ? "ui/countryWar/countryWarArrowGreen.csb" : "ui/countryWar/countryWarArrow.csb");
    if (auto* base = arrow->find<engine::Node>("base"))
        base->setScale(kArrowScale);
    HelperUtils::rotateNode(arrow, direction, { 1, 0 });
    arrows->addChild(arrow);
    // The animation is chosen by length: up to 400 the first, up to 750 the second, beyond that
    // the third. A way of 500 plays animation1.
    arrow->playUiAnimation(distance <= kShortWay ? "animation0"
            : distance <= kMiddleWay             ? "animation1"
                                                 : "animation2",
        true);
    // The arrow is placed 40 short of the chief's centre. From (200, 300) to (500, 300) the
    // direction is (1, 0) and the place is (460, 300), then converted to the space of its parent.
    arrow->setPosition(arrows->toNodeSpace(to - direction * kBackOff));
}

void UiCitySlotGrid::showRedWarnEffect(int cityType)
{
    if (const Size* size = sizeOf(cityType)) {
        size->warning->setVisible(true);
        // One pulse lasts two seconds, down to about half opacity and back. It runs until
        // refreshDirector stops it.
        size->warning->runAction(
            engine::repeatForever(engine::sequence(engine::fadeTo(1, 128), engine::fadeTo(1, 255))));
    }
}
