#pragma once

#include "Game/Runtime/EntityCache.h"
#include "engine/Forward.h"
#include "engine/base/Types.h"

#include <functional>

class UiComponent;

/// Shows a long list with few row objects: only the slots in view hold one. A panel keeps it in a RefPtr, gives it the
/// two callbacks and the list view, and calls resize() whenever the data changed.
class UiListViewAutoCache : public engine::Ref {
public:
    using RowCallback = std::function<void(UiComponent* row)>;

    static UiListViewAutoCache* create() { return engine::make<UiListViewAutoCache>(); }
    ~UiListViewAutoCache() override;
    bool init();

    /// With a fixed pool the row objects are made one by one, every 0.1 s, and fade in.
    void setListView(engine::ListView* list, bool fixedPool);
    void setItemCreateCallBack(std::function<UiComponent*()> callback) { createRow = std::move(callback); }
    /// Fills a row for its slot: row->getItemIndex() is set.
    void setItemInitCallBack(RowCallback callback) { initRow = std::move(callback); }
    void setItemFreeCallBack(RowCallback callback) { freeRow = std::move(callback); }
    void setUpdateViewFunc(std::function<void()> callback) { viewUpdated = std::move(callback); }

    void resize(int count);
    void doUpdate() { updateView(); }
    void updateView();
    /// The rows again, each filled anew where it stands.
    void refreshRows();

    UiComponent* getItem(int index) const; // in the order in which the rows were taken
    UiComponent* findItem(int slot) const;
    UiComponent* obtainItem(int slot);
    void freeItem(UiComponent* row);
    void freeAllItem();
    /// Counted from the top, or from the left.
    void scrollToPosition(engine::Vec2 position);
    engine::ListView* getListView() const { return list; }

private:
    void onTimerTick();
    int getNeededRows() const;
    int getHeldRows() const;
    UiComponent* makeRow();
    void removeSpoiltSlots();
    void placeRow(int slot);

    bool inLayout = false;
    bool fixedPool = false;
    engine::RefPtr<EntityCache> pool;
    engine::RefPtr<engine::ListView> list;
    int itemCount = 0;
    std::function<UiComponent*()> createRow;
    RowCallback initRow;
    RowCallback freeRow;
    std::function<void()> viewUpdated;
};
