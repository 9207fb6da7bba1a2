#pragma once

#include "Game/Framework/UiRowCache.h"
#include "engine/Forward.h"

/// The same for a page view: only the page in view and its two neighbours hold a row object.
class UiPageViewAutoCache : public UiRowCache {
public:
    static UiPageViewAutoCache* create();
    ~UiPageViewAutoCache() override;

    void setPageView(engine::PageView* view);
    void setScrollCallBack(std::function<void(engine::Ref* sender, int event)> callback)
    {
        pageMoved = std::move(callback);
    }

    void resize(int count);
    void updateView();
    UiComponent* obtainItem(int page);
    void freeAllItem();

private:
    engine::Node* getView() const override;

    engine::RefPtr<engine::PageView> pages;
    std::function<void(engine::Ref*, int)> pageMoved;
};
