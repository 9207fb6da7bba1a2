/*
 * Finds, attaches and hides the pages that the templates in the header create on demand. Each
 * entry pairs a page with the node that is shown or hidden for it.
 */
#include "Game/Framework/UiPages.h"

#include "engine/layout/LayoutFile.h"

void UiBinding::bindPages(UiPages*& member, std::string_view name)
{
    hold(member, keep(engine::make<UiPages>(getWidget(name))));
}

bool UiPages::init(engine::Node* node)
{
    host = node;
    return true;
}

engine::Ref* UiPages::find(const std::type_info& type, int number) const
{
    for (const Entry& entry : pages) {
        // The exact class is compared, so a page of a derived class is not found under its base,
        // and the cast in the header's find() holds.
        if (engine::Ref* page = entry.page; entry.number == number && typeid(*page) == type)
            return page;
    }
    return nullptr;
}

engine::Node* UiPages::attach(engine::Node* node)
{
    // Hidden until show() or reveal() asks for it.
    node->setVisible(false);
    host->addChild(node);
    return node;
}

engine::Node* UiPages::attachLayout(const char* file)
{
    engine::Node* layout = engine::loadLayout(file);
    return attach(layout ? layout : engine::Node::create()); // logged by the loader; the page stays empty
}

void UiPages::makeVisible(const engine::Ref* page)
{
    // Switches nodes only, so no onShow() or onHide() runs here.
    for (const Entry& entry : pages)
        entry.node->setVisible(entry.page == page);
}

void UiPages::hideAll()
{
    for (const Entry& entry : std::vector(pages)) { // a page's onHide() may ask for another
        if (auto* part = dynamic_cast<UiBindComponent*>(entry.page.get()))
            part->hide();
        else
            entry.node->setVisible(false);
    }
}
