#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/EntityCache.h"
#include "Game/Runtime/Singleton.h"

/// The one pool of a class of rows, for who shows them outside a recycled list. It begins with so many idle ones. Who
/// may outlast the purge holds the pool while it has rows of it.
template <class Pool, class Row, int kRowsAtFirst> class RowPool : public EntityCache, public Singleton<Pool> {
public:
    RowPool()
    {
        for (int i = 0; i < kRowsAtFirst; ++i)
            freeEntity(addRow());
    }
    Row* fetchItem()
    {
        if (getFreeEntities().empty())
            return addRow();
        auto* row = static_cast<Row*>(getFreeEntities().front().get());
        row->setVisible(true);
        useEntity(row);
        return row;
    }
    /// A row with an `onGivenBack()` lets go there of all that leads back to who showed it.
    void giveBackItem(Row* row)
    {
        if (!row)
            return;
        if constexpr (requires { row->onGivenBack(); })
            row->onGivenBack();
        row->removeFromParent();
        freeEntity(row);
    }
    /// All behind the first so many.
    void giveBackFrom(std::vector<Row*>& rows, size_t kept)
    {
        for (; rows.size() > kept; rows.pop_back())
            giveBackItem(rows.back());
    }

private:
    Row* addRow()
    {
        Row* row = makeComponent<Row>();
        addEntity(row);
        return row;
    }
};
