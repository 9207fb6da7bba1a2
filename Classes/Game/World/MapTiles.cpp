/*
 * Lays a grid of sprites over the world, all hidden at first and sharing one mask frame, and swaps
 * pictures from files in and out as the camera moves. refresh() compares the tiles near the camera
 * with those that have a picture, then fills the two waiting sets or starts background reads.
 * step() takes one index from each set. A sprite's tag records whether it has its picture, so it
 * must change together with the texture.
 */
#include "Game/World/MapTiles.h"

#include "Game/Framework/ResourceManager.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/World/CountryWarSquarreTree.h"
#include "Game/World/MapPlaces.h"
#include "engine/draw/Sprite.h"

static constexpr int kRows = 37;
static constexpr int kColumns = 50;
static constexpr int kTileSize = 256;
static constexpr int kRowsAround = 3; // to each side of the camera's tile
static constexpr int kColumnsAround = 4;
static constexpr int kNoPicture = -1;
static constexpr const char* kMaskFile = "image/countryWar/Countrywar_Mask.png";

static std::string fileOf(int index) { return "image/countryWar/Countrywar_Map_" + std::to_string(index + 1) + ".png"; }

MapTiles* MapTiles::create(engine::Node* parent, engine::Size worldSize)
{
    return engine::make<MapTiles>(parent, worldSize);
}

MapTiles::~MapTiles() = default;

bool MapTiles::init(engine::Node* parent, engine::Size worldSize)
{
    quadtree = CountryWarSquarreTree::create(static_cast<int>(worldSize.width), static_cast<int>(worldSize.height));
    mask = engine::SpriteFrame::createWithFile(kMaskFile);
    for (int index = 0; index < kRows * kColumns; ++index) {
        engine::Sprite* tile = tiles.emplace_back(engine::Sprite::createWithFrame(mask));
        tile->setAnchorPoint({ 0, 0 });
        // Index 0 is the top left tile, while y grows upwards, so the rows are turned over: index
        // 51 is row 1, column 1, and lies at (256, 35 * 256 = 8960).
        tile->setPosition(mapPoint(index % kColumns * kTileSize, (kRows - 1 - index / kColumns) * kTileSize));
        tile->setVisible(false);
        tile->setTag(kNoPicture);
        if (parent)
            parent->addChild(tile);
        // The anchor is the lower left corner, so half a tile is added to give the tree the
        // centre.
        quadtree->addNode(tile->getPosition() + mapPoint(kTileSize / 2, kTileSize / 2), tile);
    }
    HelperUtils::setAliasTexParameters(tiles.front()); // they share the mask
    return true;
}

bool MapTiles::hasPicture(int index) const { return tiles[index]->getTag() >= 0; }

void MapTiles::refresh(engine::Vec2 camera, bool isClose, bool queued)
{
    const int cameraColumn = static_cast<int>(camera.x / kTileSize);
    // Turned over as in init(): a camera at y 8960 is in row 36 - 35 = 1.
    const int cameraRow = kRows - 1 - static_cast<int>(camera.y / kTileSize);
    queued = queued || DBFileSystem::getInstance()->isEnable();
    loadSet.clear();
    unloadSet.clear(); // what waited there may be wanted again
    for (int index = 0; index < std::ssize(tiles); ++index) {
        // At most 7 rows by 9 columns are wanted, so 63 tiles.
        const bool isWanted = isClose && std::abs(index / kColumns - cameraRow) <= kRowsAround
            && std::abs(index % kColumns - cameraColumn) <= kColumnsAround;
        if (isWanted == hasPicture(index))
            continue;
        if (!isWanted)
            unloadSet.insert(index);
        else if (queued)
            loadSet.insert(index);
        else
            loadInBackground(index);
    }
}

void MapTiles::loadInBackground(int index)
{
    ResourceManager::getInstance()->loadImageAsync(
        fileOf(index), [self = engine::WeakPtr(this), index](const engine::Texture* texture) {
            // The tiles may be gone by now, and a tile can be requested twice, because it counts
            // as without a picture until the first answer.
            if (self && texture && !self->hasPicture(index))
                self->showPicture(index);
        });
}

void MapTiles::step()
{
    // The set is sorted, so the lowest index goes first.
    if (!loadSet.empty())
        showPicture(loadSet.extract(loadSet.begin()).value());
    if (!unloadSet.empty())
        dropPicture(unloadSet.extract(unloadSet.begin()).value());
}

void MapTiles::showPicture(int index)
{
    engine::Sprite* tile = tiles[index];
    tile->setTexture(fileOf(index));
    tile->setVisible(true);
    tile->setTag(index);
    HelperUtils::setAliasTexParameters(tile);
}

void MapTiles::dropPicture(int index)
{
    engine::Sprite* tile = tiles[index];
    // The mask goes back on before the image is unloaded, so the sprite no longer shows it by
    // then.
    tile->setSpriteFrame(mask);
    tile->setVisible(false);
    tile->setTag(kNoPicture);
    ResourceManager::getInstance()->unLoadImage(fileOf(index), false);
}

void MapTiles::updateByView(const engine::Rect& view) { quadtree->updateByView(view); }
