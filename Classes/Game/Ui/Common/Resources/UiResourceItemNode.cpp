/*
 * Keeps for each of five slots the resource its counter stands for, and shows only counters that
 * have been given one. onInit binds and hides them all and so must run before setResType, which
 * fills a slot and shows it. onHide hides the counters but leaves the slots, from which onShow
 * brings them back.
 */
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"

#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "engine/base/Log.h"

UiResourceItemNode::UiResourceItemNode() { engine::log("alloc  UiResourceItemNode!"); }

UiResourceItemNode::~UiResourceItemNode()
{
    engine::log("dealloc  UiResourceItemNode!");
    for (int slot = 0; slot < kSlots; ++slot)
        engine::log("-------dealloc  hide %d ", slot);
}

void UiResourceItemNode::onInit()
{
    bindParts(items, "item%d");
    for (int slot = 0; slot < kSlots; ++slot) {
        items[slot]->hide();
        engine::log("-------onInit  hide %d ", slot);
    }
}

/// A window that hides the strip on one of its tabs gets its counters back on the others.
void UiResourceItemNode::onShow()
{
    UiBindComponent::onShow();
    for (int slot = 0; slot < kSlots; ++slot)
        if (resources[slot].type != 0 && !items[slot]->getShow()) {
            items[slot]->show();
            items[slot]->updateResourceCount();
        }
}

void UiResourceItemNode::onHide()
{
    UiBindComponent::onHide();
    for (int slot = 0; slot < kSlots; ++slot) {
        items[slot]->hide();
        engine::log("-------onhide  hide %d ", slot);
    }
}

void UiResourceItemNode::setResType(int slot, int type, int param, bool showAdd)
{
    const Resource resource { type, param };
    // The range tests stand before the exchange, so a bad slot never reaches the array. Type 0 is
    // stored before the return: after (1, 3), the pair (0, -1) leaves the counter visible, but
    // onShow won't bring it back once hidden.
    if (slot < 0 || slot >= kSlots || type < 0 || std::exchange(resources[slot], resource) == resource || type == 0)
        return;
    items[slot]->refreshInfo(type, param, showAdd);
    items[slot]->show();
    engine::log("-------  show %d ", slot);
}
