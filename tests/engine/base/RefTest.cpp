/*
 * Checks how owning and weak pointers share an object: a weak one does not count and turns null
 * with the last owner, and a refused init leaves no object.
 */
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
    // The pool holds a reference from make() until it is drained; before that the count would not
    // be 1.
    engine::drainAutoreleasePool();
    EXPECT_EQ(weak.get(), owner.get());
    EXPECT_EQ(owner->getReferenceCount(), 1);
    owner = nullptr;
    EXPECT_EQ(weak.get(), nullptr);
}

TEST(Ref, MemberMayBorrowItsOwner)
{
    struct Part : engine::Ref {
        engine::WeakPtr<engine::Ref> owner;
    };
    struct Whole : engine::Ref {
        engine::RefPtr<Part> part;
    };
    engine::RefPtr<Whole> whole = new Whole;
    whole->part = new Part;
    whole->part->owner = whole.get();
    // new starts with one reference and the RefPtr adds its own, so the first is given back here.
    whole->part->release();
    whole->release(); // the last borrower goes while the object is being destroyed
}

TEST(Ref, RefusedInitGivesNull) { EXPECT_EQ(engine::make<Thing>(false), nullptr); }

} // namespace
