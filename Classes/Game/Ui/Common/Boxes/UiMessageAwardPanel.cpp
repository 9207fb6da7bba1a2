/*
 * Shows awards in two panels: one fills five fixed slots, the other builds a row of items in a
 * list view. Both must be open before they are filled, since binding finds their widgets and
 * onShow() resets the titles and starts the opening animation. The two setters of the list panel
 * empty the list, add hidden items, and end in showItems(), which fits the width and reveals the
 * row after a short delay.
 */
#include "Game/Ui/Common/Boxes/UiMessageAwardPanel.h"

#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Cells/UiAwardItemComponent.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

#include <span>

static const RegisterUi<UiMessageAwardPanel> kRegistration(kUiMessageAwardPanel);
static const RegisterUi<UiMessageAwardAllPanel> kAllRegistration(kUiMessageAwardAllPanel);

static constexpr int kItemsInView = 8;
static constexpr float kItemWidth = 100;
static constexpr float kItemDelay = 0.4f;

/// The light behind the awards, as long as the panel is open.
static void addShine(engine::Node* root)
{
    UiComponent* shine = UiComponent::create("ui/messageTip/messageTipsShineEffect.csb");
    root->addChild(shine, -1);
    shine->playUiAnimation("animation0", true);
}

void UiMessageAwardPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiMessageAwardPanel::bindMembers()
{
    // In the order of message_award_type, because setType() uses the type as an index.
    static constexpr const char* kTitles[] = { "img_receive_award", "img_box_award", "img_get_award", "img_award" };
    for (int i = 0; i < std::ssize(imgTitles); ++i)
        bind(imgTitles[i], kTitles[i]);
    // Slots and names stay hidden until setData() shows those it has an entry for.
    for (int i = 0; i < std::ssize(awards); ++i) {
        bind(txtNames[i], "txt_name_" + std::to_string(i));
        txtNames[i]->setVisible(false);
        bindPart(awards[i], "award_" + std::to_string(i));
        awards[i]->hide();
    }
    bindPart(awardLayout, "awardLayout", "ui/messageTip/messageAwardItemLayput.csb");
    // The closing area lets touches through to what lies under it.
    bindClose("node_autotip")->setSwallowTouches(false);
    addShine(getRootNode());
}

void UiMessageAwardPanel::onShow()
{
    // Titles are hidden here alone; setType() merely shows one. It has to be called after the
    // panel is shown.
    for (engine::ImageView* title : imgTitles)
        title->setVisible(false);
    playUiAnimation("animation0", false);
}

void UiMessageAwardPanel::setType(message_award_type type) { imgTitles[type]->setVisible(true); }

void UiMessageAwardPanel::setData(int count, const RewardEntry* entries, const int* counts)
{
    setType(kAwardsReceived);
    for (int i = 0; i < std::ssize(awards); ++i) {
        // Null entries empty all slots, whatever the count says. Awards beyond the fifth are left
        // out.
        const bool isGiven = i < count && entries;
        awards[i]->getBoundNode()->setVisible(isGiven);
        txtNames[i]->setVisible(isGiven);
        if (!isGiven)
            continue;
        awards[i]->setAward(entries[i].type, entries[i].awardId, counts ? counts[i] : entries[i].count);
        txtNames[i]->setString(awards[i]->getAwardName());
    }
    // The layout has a pose every five frames: one award uses frame 0, three use frame 10, five
    // use frame 20. For a count outside 1 to 5 the frame stays as it was.
    if (count >= 1 && count <= std::ssize(awards))
        awardLayout->gotoFrameAndPause(5 * (count - 1));
}

// --- All awards ---

void UiMessageAwardAllPanel::loadUiTypeConfiguration() { stackUi = false; }

void UiMessageAwardAllPanel::bindMembers()
{
    bind(layoutCommon, "layout_common");
    bind(layoutExtInfo, "layout_extinfo");
    bind(list, "listview");
    // Kept before showItems() first narrows the list, or a long row after a short one would get
    // the short width.
    fullWidth = list->getContentSize().width;
    layoutCommon->setVisible(false);
    layoutExtInfo->setVisible(false);
    list->setSwallowTouches(false);
    bindRichText("txt_info", true);
    bindClose("node_autotip")->setSwallowTouches(false);
    addShine(getRootNode());
}

void UiMessageAwardAllPanel::onShow() { playUiAnimation("animation0", false); }

void UiMessageAwardAllPanel::addItem(UiAwardItemComponent* item)
{
    // Hides the item's layout until the delayed call in showItems(), which shows both the item and
    // this node.
    item->getRootNode()->setVisible(false);
    item->setAnchorPoint({ 0.5f, 0.5f });
    list->appendItem(item);
}

void UiMessageAwardAllPanel::setAwardList(const S2CCommonAwardAllList* record)
{
    list->removeAllItems();
    // The count is brought into 0 to kMaxAwards before it selects entries, so -1 shows an empty
    // list and too large a number stops at the limit.
    for (const AwardTriple& award : std::span(record->awards).first(std::clamp(record->count, 0, kMaxAwards))) {
        auto* item = UiAwardItemComponent::create("ui/common/awardItemeffect.csb");
        item->setAwardItem(award.type, award.awardId, award.count);
        addItem(item);
    }
    showItems();
}

void UiMessageAwardAllPanel::setAwardExtList(const S2CCommonAwardExtAllList* record)
{
    list->removeAllItems();
    for (const AwardExtEntry& award : std::span(record->awards).first(std::clamp(record->count, 0, kMaxAwards))) {
        auto* item = UiAwardItemComponent::create("ui/common/awardItemeffect.csb");
        // Equipment and heroes have setters that also take `extra`; for other types it is ignored.
        if (award.type == kAwardItem)
            item->setEquipItem(award.extra, award.type, award.awardId, award.count);
        else if (award.type == kAwardHero)
            item->setHeroItem(award.extra, award.type, award.awardId, award.count);
        else
            item->setAwardItem(award.type, award.awardId, award.count);
        addItem(item);
    }
    showItems();
}

/// A short row is as wide as its items, a long one scrolls. They all appear together.
void UiMessageAwardAllPanel::showItems()
{
    layoutCommon->setVisible(true);
    layoutExtInfo->setVisible(false);
    list->setScrollBarEnabled(false);
    const int count = list->getItemCount();
    // A short row is not clipped, so effects that reach beyond an item stay whole.
    list->setClippingEnabled(count > kItemsInView);
    const auto number = static_cast<float>(count);
    // Margins lie only between items: three items with a margin of 10 need 300 + 20 = 320. An
    // empty list would come to -10, which the max() below raises to 0. From nine items on the full
    // width is used.
    const float width = kItemWidth * number + list->getItemMargin() * (number - 1);
    list->setContentSize({ count > kItemsInView ? fullWidth : std::max(0.0f, width), list->getContentSize().height });
    for (int i = 0; i < count; ++i) {
        auto* item = static_cast<UiAwardItemComponent*>(list->getItem(i));
        item->setCascadeOpacityEnabled(true);
        item->setVisible(false);
        // Each item runs the action itself, so the captured pointer is used only while the item is
        // there to run it.
        item->runAction(engine::sequence(engine::delay(kItemDelay), engine::call([item] {
            item->setVisible(true);
            item->getRootNode()->setVisible(true);
            item->playUiAnimation("animation0", false);
        })));
    }
}
