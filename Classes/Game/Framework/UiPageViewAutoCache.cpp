#include "Game/Framework/UiPageViewAutoCache.h"

#include "Game/Framework/UiComponent.h"
#include "engine/widget/ListView.h"

#include <algorithm>

static UiComponent* asRow(engine::Ref* entity) { return static_cast<UiComponent*>(entity); }

UiPageViewAutoCache::~UiPageViewAutoCache()
{
    if (pages)
        pages->addEventListener(nullptr);
}

bool UiPageViewAutoCache::init()
{
    pool = EntityCache::create();
    return true;
}

void UiPageViewAutoCache::setPageView(engine::PageView* view)
{
    if (!view)
        freeAllItem();
    if (pages)
        pages->addEventListener(nullptr);
    pages = view;
    if (!pages)
        return;
    pages->addEventListener([this](engine::ScrollView* sender, engine::ScrollView::Event event) {
        if (event != engine::ScrollView::kContainerMoved)
            return;
        const engine::RefPtr<UiPageViewAutoCache> alive = this;
        updateView();
        if (pageMoved)
            pageMoved(sender, event);
    });
}

UiComponent* UiPageViewAutoCache::getItem(int index) const
{
    const auto& used = pool->getUsedEntities();
    return index >= 0 && index < std::ssize(used) ? asRow(used[index]) : nullptr;
}

UiComponent* UiPageViewAutoCache::findItem(int page) const
{
    for (const auto& entity : pool->getUsedEntities()) {
        if (asRow(entity)->getItemIndex() == page)
            return asRow(entity);
    }
    return nullptr;
}

UiComponent* UiPageViewAutoCache::obtainItem(int page)
{
    if (UiComponent* row = findItem(page))
        return row;
    engine::RefPtr<UiComponent> row;
    if (!pool->getFreeEntities().empty()) {
        row = asRow(pool->getFreeEntities().front());
        row->open();
        pool->useEntity(row);
    } else if (createRow) {
        row = createRow();
        if (row)
            pool->addEntity(row);
    }
    if (row)
        row->setItemIndex(page);
    return row;
}

void UiPageViewAutoCache::freeItem(UiComponent* row)
{
    if (!row)
        return;
    const engine::RefPtr<UiComponent> kept = row;
    row->close();
    row->setItemIndex(-1);
    row->removeFromParent();
    pool->freeEntity(row);
}

void UiPageViewAutoCache::freeAllItem()
{
    if (!pages)
        return;
    while (!pool->getUsedEntities().empty())
        freeItem(asRow(pool->getUsedEntities().front()));
    pages->removeAllPages();
}

void UiPageViewAutoCache::resize(int count)
{
    if (count <= 0 || !pages)
        return;
    freeAllItem();
    for (int page = 0; page < count; ++page) {
        pages->pushBackDefaultPage();
        if (engine::Widget* added = pages->getPage(page))
            added->setCascadeOpacityEnabled(true);
    }
    pages->doLayout();
    updateView();
}

void UiPageViewAutoCache::updateView()
{
    const int count = pages ? pages->getPageCount() : 0;
    if (count < 1)
        return;
    const int center = pages->getCurrentPageIndex();
    const int first = std::max(center, 1) - 1;
    const int last = std::min(center + 1, count - 1);
    const EntityCache::Entities used = pool->getUsedEntities();
    for (const auto& entity : used) {
        if (const int page = asRow(entity)->getItemIndex(); page < first || page > last)
            freeItem(asRow(entity));
    }
    for (int page = first; page <= last; ++page) {
        engine::Widget* holder = pages->getPage(page);
        const engine::RefPtr<UiComponent> row = obtainItem(page);
        if (!row || row->getParent() == holder)
            continue;
        row->removeFromParent(false);
        holder->addChild(row);
        const engine::Size size = holder->getContentSize();
        row->setPosition(size.width / 2, size.height / 2);
        if (initRow)
            initRow(row);
    }
}
