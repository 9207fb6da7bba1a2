/*
 * Fills the cell of a bag prop. The id leads to the bag's entry, the entry's type to the prop
 * table, and icon and count are drawn from these two. Selection and greying are set apart from the
 * id and are not undone when it changes. The widgets are bound in onInit, so the setters may run
 * only after it.
 */
#include "Game/Ui/Common/Cells/UiMagicItem.h"

#include "Game/Data/PropTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Screen.h"

void UiMagicItem::onInit()
{
    bind(imgIcon, "img_item");
    bind(txtCount, "txt_num");
    auto* effect = getWidget("effect_selected");
    selectEffect.init(effect, kSelectEffectLayout);
    engine::Widget* area = bindTouchArea("layout_touch", [this] { callCopy(onClick, this); });
    // The default for touches is the press animation; setTouchEvent replaces it and does not add
    // to it.
    onTouch = [](UiMagicItem* cell, engine::TouchPhase phase) { cell->playPressAnimation(phase); };
    area->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { callCopy(onTouch, this, phase); });
    txtCount->setVisible(false);
    reset();
}

void UiMagicItem::reset() { imgIcon->setVisible(false); }

void UiMagicItem::setPropID(int id)
{
    propId = id;
    // Blank first, so that an id without an entry or a config leaves neither the old icon nor the
    // old number.
    reset();
    setTotalNum(0);
    const PropEntry* entry = propBag().getPropEntryById(id);
    const auto* prop = entry ? findConfig<PropMainConfig>(entry->propType) : nullptr;
    if (!prop)
        return;
    showFile(imgIcon, prop->icon);
    setTotalNum(entry->count);
}

void UiMagicItem::setTotalNum(int count)
{
    txtCount->setVisible(count > 1);
    if (count > 1)
        setText(txtCount, count);
}

void UiMagicItem::setSelected(bool on) { on ? selectEffect.play(true) : selectEffect.stop(); }

void UiMagicItem::setGray(bool gray) { HelperUtils::setSpriteGray(imgIcon, gray); }
