#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/EntityCache.h"

/// The one pool of a class of rows, for who shows them outside a recycled list. It begins with so many idle ones.
template <class Row, int FirstRows> class RowPool {
public:
    static RowPool* getInstance()
    {
        if (!instance) {
            instance = new RowPool;
            instance->init();
        }
        return instance;
    }
    static void purgeInstance() { delete std::exchange(instance, nullptr); }

    Row* fetchItem()
    {
        if (rows->getFreeEntities().empty())
            return addRow();
        auto* row = static_cast<Row*>(rows->getFreeEntities().front().get());
        row->removeFromParent();
        row->setVisible(true);
        rows->useEntity(row);
        return row;
    }
    void giveBackItem(Row* row)
    {
        if (!row)
            return;
        rows->freeEntity(row);
        row->removeFromParent();
    }

private:
    void init()
    {
        for (int i = 0; i < FirstRows; ++i)
            rows->freeEntity(addRow());
    }
    Row* addRow()
    {
        Row* row = makeComponent<Row>();
        rows->addEntity(row);
        return row;
    }

    engine::RefPtr<EntityCache> rows = EntityCache::create();
    static inline RowPool* instance = nullptr;
};
