#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <set>
#include <vector>

class CountryWarSquarreTree;

/// The close-up picture of the world, cut into tiles. Only those around the camera hold their picture, and they get
/// and lose it one at a time, so that no frame waits for many.
class MapTiles : public engine::Ref {
public:
    static MapTiles* create(engine::Node* parent, engine::Size worldSize);
    bool init(engine::Node* parent, engine::Size worldSize);
    ~MapTiles() override;

    /// Decides which tiles are wanted: none unless the view is close. With `queued`, or from a package, they wait for
    /// step(); else they are read in the background.
    void refresh(engine::Vec2 camera, bool isClose, bool queued);
    /// One waiting tile gets its picture, and one loses it.
    void step();
    void updateByView(const engine::Rect& view);

private:
    void showPicture(int index);
    void dropPicture(int index);
    void loadInBackground(int index);
    bool hasPicture(int index) const;

    std::vector<engine::RefPtr<engine::Sprite>> tiles; // row by row from the top; tagged with the index while shown
    engine::RefPtr<CountryWarSquarreTree> quadtree;
    engine::RefPtr<engine::SpriteFrame> mask;
    std::set<int> loadSet;
    std::set<int> unloadSet;
};
