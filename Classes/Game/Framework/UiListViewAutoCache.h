#pragma once

#include "Game/Framework/UiRowCache.h"
#include "engine/Forward.h"
#include "engine/base/Types.h"

/// Shows a long list with few row objects: only the slots in view hold one. A panel keeps it in a RefPtr, gives it the
/// two callbacks and the list view, and calls resize() whenever the data changed.
class UiListViewAutoCache : public UiRowCache {
public:
    static UiListViewAutoCache* create();
    ~UiListViewAutoCache() override;

    /// With a fixed pool the row objects are made one by one, every 0.1 s, and fade in.
    void setListView(engine::ListView* list, bool fixedPool);
    void setItemFreeCallBack(RowCallback callback) { freeRow = std::move(callback); }
    void setUpdateViewFunc(std::function<void()> callback) { viewUpdated = std::move(callback); }

    void resize(int count);
    void doUpdate() { updateView(); }
    void updateView();
    /// The rows again, each filled anew where it stands.
    void refreshRows();

    UiComponent* obtainItem(int slot);
    void freeAllItem();
    /// Counted from the top, or from the left.
    void scrollToPosition(engine::Vec2 position);
    engine::ListView* getListView() const { return list; }

private:
    void onTimerTick();
    int getNeededRows() const;
    int getHeldRows() const;
    void removeSpoiltSlots();
    void freeRowsOutside(int first, int last);

    bool inLayout = false;
    bool fixedPool = false;
    engine::RefPtr<engine::ListView> list;
    RowCallback freeRow;
    std::function<void()> viewUpdated;
};
