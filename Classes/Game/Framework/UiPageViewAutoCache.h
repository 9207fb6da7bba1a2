#pragma once

#include "Game/Runtime/EntityCache.h"
#include "engine/Forward.h"

#include <functional>

class UiComponent;

/// The same for a page view: only the page in view and its two neighbours hold a row object.
class UiPageViewAutoCache : public engine::Ref {
public:
    static UiPageViewAutoCache* create() { return engine::make<UiPageViewAutoCache>(); }
    ~UiPageViewAutoCache() override;
    bool init();

    void setPageView(engine::PageView* view);
    void setItemCreateCallBack(std::function<UiComponent*()> callback) { createRow = std::move(callback); }
    void setItemInitCallBack(std::function<void(UiComponent*)> callback) { initRow = std::move(callback); }
    void setScrollCallBack(std::function<void(engine::Ref* sender, int event)> callback)
    {
        pageMoved = std::move(callback);
    }

    void resize(int count);
    void updateView();
    UiComponent* getItem(int index) const;
    UiComponent* findItem(int page) const;
    UiComponent* obtainItem(int page);
    void freeItem(UiComponent* row);
    void freeAllItem();

private:
    engine::RefPtr<EntityCache> pool;
    engine::RefPtr<engine::PageView> pages;
    std::function<UiComponent*()> createRow;
    std::function<void(UiComponent*)> initRow;
    std::function<void(engine::Ref*, int)> pageMoved;
};
