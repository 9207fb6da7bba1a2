#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

/// Pages that take turns under one node: what bindPages() gives. Each is made from its kLayout when it is first asked
/// for, and stays until the panel closes. A page is a UiComponent or a UiBindComponent, and known by its class; where
/// one class serves several pages, also by a number.
class UiPages : public engine::Ref {
public:
    bool init(engine::Node* node);

    /// Hides the others and runs the page's onShow(): that of a bound part as its show() and hide() do.
    template <class Page> Page* show(int number = 0)
    {
        Page* page = get<Page>(number);
        hideAll();
        if constexpr (std::is_base_of_v<UiComponent, Page>)
            page->open();
        else
            page->show();
        return page;
    }
    /// The same, but onShow() runs the first time only.
    template <class Page> Page* reveal(int number = 0)
    {
        Page* page = find<Page>(number);
        if (!page)
            return show<Page>(number);
        makeVisible(page);
        return page;
    }
    /// Without showing it.
    template <class Page> Page* get(int number = 0)
    {
        if (Page* page = find<Page>(number))
            return page;
        if constexpr (std::is_base_of_v<UiComponent, Page>) {
            Page* page = makeComponent<Page>();
            pages.push_back({ page, attach(page), number });
            return page;
        } else {
            engine::Node* node = attachLayout(Page::kLayout);
            Page* page = Page::template make<Page>(node, Page::kLayout);
            pages.push_back({ page, node, number });
            return page;
        }
    }
    /// Null until it has been made.
    template <class Page> Page* find(int number = 0) const { return static_cast<Page*>(find(typeid(Page), number)); }
    void hideAll();

private:
    struct Entry {
        engine::RefPtr<engine::Ref> page;
        engine::RefPtr<engine::Node> node;
        int number;
    };
    engine::Ref* find(const std::type_info& type, int number) const;
    engine::Node* attach(engine::Node* node);
    engine::Node* attachLayout(const char* file);
    void makeVisible(const engine::Ref* page);

    engine::Node* host = nullptr;
    std::vector<Entry> pages;
};
