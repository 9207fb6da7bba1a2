#include "Game/Framework/UiListViewAutoCache.h"

#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/widget/ListView.h"

#include <algorithm>
#include <cmath>

static constexpr int kGrowTag = 10240;
static constexpr float kGrowSeconds = 0.1f;
static constexpr float kFadeSeconds = 0.3f;

static UiComponent* asRow(engine::Ref* entity) { return static_cast<UiComponent*>(entity); }

UiListViewAutoCache::~UiListViewAutoCache()
{
    if (!list)
        return;
    list->setJumpListener(nullptr);
    list->addEventListener(nullptr);
    list->stopActionByTag(kGrowTag);
}

bool UiListViewAutoCache::init()
{
    pool = EntityCache::create();
    return true;
}

void UiListViewAutoCache::setListView(engine::ListView* view, bool withFixedPool)
{
    if (!view)
        freeAllItem();
    if (list) {
        list->setJumpListener(nullptr);
        list->addEventListener(nullptr);
        list->stopActionByTag(kGrowTag);
    }
    list = view;
    if (!list)
        return;
    fixedPool = withFixedPool;
    list->setJumpListener([this] { updateView(); });
    list->addEventListener([this](engine::ScrollView*, engine::ScrollView::Event event) {
        if (event == engine::ScrollView::kContainerMoved && !inLayout)
            updateView();
    });
    if (!fixedPool)
        return;
    engine::Action* grow
        = engine::repeatForever(engine::sequence(engine::delay(kGrowSeconds), engine::call([this] { onTimerTick(); })));
    grow->setTag(kGrowTag);
    list->runAction(grow);
}

int UiListViewAutoCache::getHeldRows() const
{
    return static_cast<int>(pool->getUsedEntities().size() + pool->getFreeEntities().size());
}

/// One screen full and one more.
int UiListViewAutoCache::getNeededRows() const
{
    const engine::Widget* model = list->getItemModel();
    if (!model)
        return 1;
    const bool vertical = list->getDirection() == engine::ScrollView::Direction::Vertical;
    const auto along = [vertical](engine::Size size) { return vertical ? size.height : size.width; };
    const float row = along(model->getContentSize());
    return row > 0 ? static_cast<int>(std::ceil(along(list->getContentSize()) / row)) + 1 : 1;
}

UiComponent* UiListViewAutoCache::makeRow()
{
    UiComponent* row = createRow ? createRow() : nullptr;
    if (!row)
        return nullptr;
    row->setItemIndex(-1);
    pool->addEntity(row);
    return row;
}

void UiListViewAutoCache::onTimerTick()
{
    const int needed = getNeededRows();
    if (getHeldRows() >= needed)
        return;
    UiComponent* row = makeRow();
    if (!row)
        return;
    pool->freeEntity(row);
    updateView();
    if (getHeldRows() >= needed)
        list->stopActionByTag(kGrowTag);
}

UiComponent* UiListViewAutoCache::getItem(int index) const
{
    const auto& used = pool->getUsedEntities();
    return index >= 0 && index < std::ssize(used) ? asRow(used[index]) : nullptr;
}

UiComponent* UiListViewAutoCache::findItem(int slot) const
{
    for (const auto& entity : pool->getUsedEntities()) {
        if (asRow(entity)->getItemIndex() == slot)
            return asRow(entity);
    }
    return nullptr;
}

UiComponent* UiListViewAutoCache::obtainItem(int slot)
{
    if (UiComponent* row = findItem(slot)) {
        row->setOpacity(255);
        return row;
    }
    auto& idle = pool->getFreeEntities();
    if (!idle.empty()) {
        const engine::RefPtr<UiComponent> row = asRow(idle.front());
        row->open();
        row->setItemIndex(slot);
        pool->useEntity(row);
        row->stopAllActions();
        const bool growing = list && list->getActionByTag(kGrowTag);
        row->setOpacity(growing ? 0 : 255);
        if (growing)
            row->runAction(engine::fadeIn(kFadeSeconds));
        return row;
    }
    if (fixedPool)
        return nullptr;
    UiComponent* row = makeRow();
    if (row)
        row->setItemIndex(slot);
    return row;
}

void UiListViewAutoCache::freeItem(UiComponent* row)
{
    if (!row)
        return;
    const engine::RefPtr<UiComponent> kept = row;
    row->close();
    row->setItemIndex(-1);
    row->removeFromParent();
    pool->freeEntity(row);
}

void UiListViewAutoCache::freeAllItem()
{
    if (!list)
        return;
    while (!pool->getUsedEntities().empty())
        freeItem(asRow(pool->getUsedEntities().front()));
}

void UiListViewAutoCache::placeRow(int slot)
{
    engine::Widget* holder = list->getItem(slot);
    UiComponent* row = obtainItem(slot);
    if (!row || row->getParent() == holder)
        return;
    const engine::RefPtr<UiComponent> kept = row;
    row->removeFromParent(false);
    holder->addChild(row);
    const engine::Size size = holder->getContentSize();
    row->setPosition(size.width / 2, size.height / 2);
    row->setItemIndex(slot);
    if (initRow)
        initRow(row);
}

void UiListViewAutoCache::updateView()
{
    if (!list)
        return;
    const engine::RefPtr<UiListViewAutoCache> alive = this;
    int first = -1;
    int last = -1;
    list->getVisibleRange(first, last);
    if (first >= 0 && last >= 0) {
        // Rows that left the view first, so that their objects serve the slots that came into it.
        const EntityCache::Entities used = pool->getUsedEntities();
        for (const auto& entity : used) {
            UiComponent* row = asRow(entity);
            if (const int slot = row->getItemIndex(); slot >= 0 && (slot < first || slot > last)) {
                if (freeRow)
                    freeRow(row);
                freeItem(row);
            }
        }
        for (int slot = first; slot <= last && slot < list->getItemCount(); ++slot)
            placeRow(slot);
    }
    if (viewUpdated)
        viewUpdated();
}

void UiListViewAutoCache::refreshRows()
{
    const EntityCache::Entities used = pool->getUsedEntities();
    for (const auto& entity : used) {
        if (initRow && asRow(entity)->getItemIndex() >= 0)
            initRow(asRow(entity));
    }
}

/// Slots that a row's removal left shrunk or faded.
void UiListViewAutoCache::removeSpoiltSlots()
{
    const engine::Widget* model = list->getItemModel();
    for (int slot = list->getItemCount() - 1; model && slot >= 0; --slot) {
        const engine::Widget* holder = list->getItem(slot);
        if (holder->getOpacity() != model->getOpacity() || holder->getScaleX() != model->getScaleX()
            || holder->getScaleY() != model->getScaleY())
            list->removeItem(slot);
    }
}

void UiListViewAutoCache::resize(int count)
{
    if (!list)
        return;
    itemCount = count;
    if (!fixedPool) {
        for (int missing = std::min(getNeededRows(), count) - getHeldRows(); missing > 0; --missing) {
            if (UiComponent* row = makeRow())
                pool->freeEntity(row);
        }
    }
    freeAllItem();
    removeSpoiltSlots();
    while (list->getItemCount() > std::max(count, 0))
        list->removeLastItem();
    while (list->getItemCount() < count) {
        const int before = list->getItemCount();
        list->pushBackDefaultItem();
        if (list->getItemCount() == before)
            break; // a list without item model
        list->getItem(before)->setCascadeOpacityEnabled(true);
    }
    inLayout = true;
    list->doLayout();
    inLayout = false;
    const engine::Widget* model = list->getItemModel();
    const bool overflows = model
        && static_cast<int>(model->getContentSize().height * static_cast<float>(count)) > list->getContentSize().height;
    if (overflows)
        HelperUtils::enableListViewScrollBar(list);
    else
        list->setScrollBarEnabled(false);
    updateView();
}

void UiListViewAutoCache::scrollToPosition(engine::Vec2 position)
{
    if (!list)
        return;
    const engine::Size inner = list->getInnerContainerSize();
    const engine::Size view = list->getContentSize();
    if (list->getDirection() == engine::ScrollView::Direction::Horizontal) {
        const float least = std::trunc(view.width - inner.width);
        list->setInnerContainerPosition({ std::clamp(position.x, std::min(least, 0.0f), 0.0f), position.y });
    } else if (list->getDirection() == engine::ScrollView::Direction::Vertical) {
        const float least = std::trunc(view.height - inner.height);
        list->setInnerContainerPosition({ position.x, std::clamp(position.y + least, std::min(least, 0.0f), 0.0f) });
    }
}
