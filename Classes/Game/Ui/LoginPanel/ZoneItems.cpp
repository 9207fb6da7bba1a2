/*
 * Builds the tabs and rows of the server list. A tab carries an index and a look, both set from
 * outside. A row copies nothing but an index into the zones of the shared LoginProcessor, draws
 * that zone through its ZoneView, and posts the index as kZoneChosen when tapped. Rows are created
 * in pairs, each hung under a node of the pair's layout.
 */
#include "Game/Ui/LoginPanel/ZoneItems.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/Layout.h"

static constexpr int kOwnZonesFormat = 8;
static constexpr int kGroupFormat = 7;
static constexpr int kDimOpacity = 158;
static constexpr float kPressedScale = 0.9f;

// --- A tab

void UiLoginServerZoneItem::onInit()
{
    bind(newFlag, "img_flag");
    bind(label, "txt_btnname");
    bind(backgrounds[0], "img_zoneListItemBg_0");
    bind(backgrounds[1], "img_zoneListItemBg_1");
    // Starts unselected, so that just one of the two backgrounds shows.
    setSelected(false);
    setContentSize(backgrounds[0]->getContentSize());
    setTouchEnabled(true);
}

void UiLoginServerZoneItem::setZoneItemInfo(int tab, int from, int to)
{
    index = tab;
    // Tab 0 ignores the range; tab 2 with 11 and 20 puts both numbers into the group format.
    label->setString(tab == 0 ? gameFormat(kOwnZonesFormat) : formatText(kGroupFormat, from, to));
}

void UiLoginServerZoneItem::setSelected(bool selected)
{
    backgrounds[0]->setVisible(!selected);
    backgrounds[1]->setVisible(selected);
    setZoneItemFontColor(selected);
}

void UiLoginServerZoneItem::setNewFlagVisible(bool visible) { newFlag->setVisible(visible); }
void UiLoginServerZoneItem::setZoneItemFontColor(int bright) { label->setOpacity(bright ? 255 : kDimOpacity); }

// --- A zone

void UiLoginServerZoneInfoItem::onInit()
{
    bind(view.number, "txt_zoneNo");
    bind(view.name, "txt_zoneName");
    bindAll(view.states, "img_zoneState_%d");
    auto* player = getWidget<engine::Widget>("img_player");
    player->setVisible(false);
    bind(background, "img_zoneInfoItemBg");
    setContentSize(background->getContentSize());
    // Hidden until it gets a zone, so a pair with a single zone shows no blank row.
    setVisible(false);
    setSwallowTouches(false);
    setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    // Whatever ends the touch, a cancel included, restores the size; only a move leaves it
    // pressed.
    setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Began)
            background->setScale(kPressedScale);
        else if (phase != engine::TouchPhase::Moved)
            background->setScale(1);
    });
    setClickCallback([this](engine::Widget*) { setSelected(true); });
}

void UiLoginServerZoneInfoItem::setAreaInfoItemIndex(int index)
{
    zoneIndex = index;
    // The index is used unchecked, so it must lie within the processor's filled zones.
    setAreaInfo(LoginProcessor::sharedLoginProcessor()->zones[index]);
    setVisible(true);
}

void UiLoginServerZoneInfoItem::setSelected(bool selected)
{
    // A row has no selected look, so there is nothing to undo.
    if (!selected)
        return;
    playSound(kClickSound);
    const int index = zoneIndex; // choosing closes the list, and this row with it
    post(kZoneChosen, &index);
}

// --- Two zones

void UiLoginServerZoneInfoItemSet::onInit()
{
    engine::Node* nodes[2] {};
    bind(nodes[0], "item_0");
    bind(nodes[1], "item_1");
    for (int i = 0; i < 2; ++i) {
        items[i] = UiLoginServerZoneInfoItem::create();
        nodes[i]->addChild(items[i]);
    }
    auto* area = getWidget<engine::Layout>("layer");
    setContentSize(area->getContentSize());
}
