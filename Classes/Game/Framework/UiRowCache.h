#pragma once

#include "Game/Runtime/EntityCache.h"
#include "engine/Forward.h"

#include <functional>

class UiComponent;

/// What the recycled lists and pages share: the row objects, each in a slot or idle.
class UiRowCache : public engine::Ref {
public:
    using RowCallback = std::function<void(UiComponent* row)>;

    bool init();
    void setItemCreateCallBack(std::function<UiComponent*()> callback) { createRow = std::move(callback); }
    /// Fills a row for its slot: row->getItemIndex() is set.
    void setItemInitCallBack(RowCallback callback) { initRow = std::move(callback); }

    UiComponent* getItem(int index) const; // in the order in which the rows were taken
    UiComponent* findItem(int slot) const;
    void freeItem(UiComponent* row);

protected:
    virtual engine::Node* getView() const = 0;
    UiComponent* makeRow();
    /// The row that has been idle longest, opened for this slot, or null.
    UiComponent* reuseRow(int slot);
    void placeRow(UiComponent* row, engine::Node* holder);
    void freeRows();

    engine::RefPtr<EntityCache> pool;
    std::function<UiComponent*()> createRow;
    RowCallback initRow;
};
