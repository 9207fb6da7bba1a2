#include "engine/base/Ref.h"

#include <gtest/gtest.h>

namespace {

struct Thing : engine::Ref {
    bool init(bool accepted) { return accepted; }
};

TEST(Ref, WeakPointerLosesTheObjectWhenTheLastOwnerLetsGo)
{
    engine::RefPtr<Thing> owner = engine::make<Thing>(true);
    engine::WeakPtr<Thing> weak = owner.get();
    engine::drainAutoreleasePool();
    EXPECT_EQ(weak.get(), owner.get());
    EXPECT_EQ(owner->getReferenceCount(), 1);
    owner = nullptr;
    EXPECT_EQ(weak.get(), nullptr);
}

TEST(Ref, RefusedInitGivesNull) { EXPECT_EQ(engine::make<Thing>(false), nullptr); }

} // namespace
