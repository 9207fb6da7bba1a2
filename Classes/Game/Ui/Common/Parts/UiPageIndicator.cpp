/*
 * Draws a normal and a selected dot at the same place for each page, and marks a page by showing
 * just its selected dot. A new page count or spacing makes all dots anew without applying the
 * selection, so setSelectedPage() has to follow.
 */
#include "Game/Ui/Common/Parts/UiPageIndicator.h"

#include "engine/draw/Sprite.h"

void UiPageIndicator::onInit()
{
    bind(sprNormal, "spr_normal");
    bind(sprSelected, "spr_selected");
}

void UiPageIndicator::setNumPages(int count)
{
    pageCount = count;
    rebuild();
}

void UiPageIndicator::setCap(int distance)
{
    spacing = distance;
    rebuild();
}

void UiPageIndicator::setSelectedPage(int page)
{
    selectedPage = page;
    // A page past the end leaves the marks alone, while a negative one hides them all.
    if (page >= pageCount)
        return;
    for (int i = 0; i < std::ssize(selectedDots); ++i)
        selectedDots[i]->setVisible(i == page);
}

void UiPageIndicator::rebuild()
{
    for (auto* dots : { &normalDots, &selectedDots }) {
        for (engine::Sprite* dot : *dots)
            dot->removeFromParent();
        dots->clear();
    }
    // Centres the row on the origin: 4 pages with a spacing of 10 start at -15 and end at 15.
    int x = -((pageCount - 1) * spacing / 2);
    const auto addDot = [this, &x](engine::Sprite* model, std::vector<engine::Sprite*>& dots) {
        auto* dot = engine::Sprite::createWithFrame(model->getSpriteFrame());
        dot->setPosition(static_cast<float>(x), 0);
        getBoundNode()->addChild(dot);
        dots.push_back(dot);
    };
    for (int page = 0; page < pageCount; ++page, x += spacing) {
        addDot(sprNormal, normalDots);
        addDot(sprSelected, selectedDots);
    }
    sprNormal->setVisible(false);
    sprSelected->setVisible(false);
}
