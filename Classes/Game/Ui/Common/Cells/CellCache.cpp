/*
 * Renders a node into a cached texture and leaves the node itself hidden, so that only its picture
 * is drawn.
 */
#include "Game/Ui/Common/Cells/CellCache.h"

#include "engine/draw/RenderTexture.h"

void bakeCell(engine::RenderTexture*& cache, engine::Node* parent, engine::Size area, engine::Node* content)
{
    if (!cache) {
        cache = engine::RenderTexture::create(static_cast<int>(area.width), static_cast<int>(area.height));
        cache->setPosition(area.width / 2, area.height / 2);
        cache->setCascadeOpacityEnabled(true);
        parent->addChild(cache);
    }
    // A hidden node would leave nothing in the picture.
    content->setVisible(true);
    cache->bake(content);
    content->setVisible(false);
}
