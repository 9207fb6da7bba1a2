#pragma once

#include "Game/Runtime/EntityCache.h"

/// Cells of follower heroes, made ahead of their first use.
// Not built yet.
class FollowerHeroItemCache : public EntityCache {
public:
    static FollowerHeroItemCache* getInstance()
    {
        static FollowerHeroItemCache cache;
        return &cache;
    }
};
