#pragma once

#include "Game/Runtime/EntityCache.h"

class UiFollowerHeroItem;

/// The cells of the follower roster. A few are made ahead of their first use, and none goes before the game ends.
class FollowerHeroItemCache {
public:
    static FollowerHeroItemCache* getInstance();
    /// While the 2D layer still stands.
    static void purgeInstance();

    UiFollowerHeroItem* fetchHeroItem(); // empty
    void giveBackHeroItem(UiFollowerHeroItem* cell);

private:
    FollowerHeroItemCache();

    engine::RefPtr<EntityCache> cells;
};
