#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/EntityCache.h"

#include <utility>

/// The rows of one class for the chat pages of both main screens, which come and go with their stages. A page holds
/// the pool while it has rows of it. `Row::onGivenBack()` lets go of all that leads back to the page.
template <class Row, int kRowsAtFirst> class ChatRowPool : public EntityCache {
public:
    static ChatRowPool* getInstance()
    {
        if (!instance) {
            instance = new ChatRowPool;
            instance->init();
        }
        return instance;
    }
    static void purgeInstance()
    {
        if (ChatRowPool* gone = std::exchange(instance, nullptr))
            gone->release();
    }

    bool init() override
    {
        for (int i = 0; i < kRowsAtFirst; ++i)
            freeEntity(addRow());
        return true;
    }
    Row* fetchItem()
    {
        if (getFreeEntities().empty())
            return addRow();
        auto* row = static_cast<Row*>(getFreeEntities().front().get());
        useEntity(row);
        row->setVisible(true);
        return row;
    }
    void giveBackItem(Row* row)
    {
        if (!row)
            return;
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

    static inline ChatRowPool* instance = nullptr;
};
