#pragma once

#include "Game/Framework/UiRowCache.h"
#include "engine/Forward.h"
#include "engine/base/Types.h"

/// Shows a long list with few row objects: only the slots in view hold one. Screens get one from bindList().
class UiListViewAutoCache : public UiRowCache {
public:
    static UiListViewAutoCache* create();
    ~UiListViewAutoCache() override;

    /// With a fixed pool the row objects are made one by one, every 0.1 s, and fade in.
    void setListView(engine::ListView* list, bool fixedPool);
    void setItemFreeCallBack(RowCallback callback) { freeRow = std::move(callback); }
    void setUpdateViewFunc(std::function<void()> callback) { viewUpdated = std::move(callback); }

    /// Shown by setCount() while there is no entry, and hidden until then.
    void setEmptyNote(engine::Node* note);

    /// As many entries, each row filled anew; the list stays scrolled as far from its top as it was.
    void setCount(int entries);
    int getCount() const { return entryCount; }
    /// The same from the top, for entries that have nothing to do with those before.
    void setCountFromTop(int entries);
    void resize(int count); // of rows
    void doUpdate() { updateView(); }
    void updateView();
    /// The rows again, each filled anew where it stands.
    void refreshRows();

    UiComponent* obtainItem(int slot);
    void freeAllItem();
    /// Counted from the top, or from the left.
    void scrollToPosition(engine::Vec2 position);
    engine::ListView* getListView() const { return list; }

protected:
    int entriesPerRow = 1;

private:
    engine::Node* getView() const override;
    void showEntries(int entries, engine::Vec2 position);
    void onTimerTick();
    int getNeededRows() const;
    int getHeldRows() const;
    void removeSpoiltSlots();
    void freeRowsOutside(int first, int last);

    bool inLayout = false;
    bool fixedPool = false;
    engine::RefPtr<engine::ListView> list;
    engine::WeakPtr<engine::Node> emptyNote;
    int entryCount = 0;
    RowCallback freeRow;
    std::function<void()> viewUpdated;
};
