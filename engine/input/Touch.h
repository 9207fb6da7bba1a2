#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

namespace engine {

/// One finger from its first contact to its lift; in design units, y up.
class Touch : public Ref {
public:
    Touch(int number, Vec2 point, bool byTheGame)
        : id(number)
        , start(point)
        , previous(point)
        , current(point)
        , simulated(byTheGame)
    {
    }
    int getId() const { return id; }
    Vec2 getLocation() const { return current; }
    Vec2 getPreviousLocation() const { return previous; }
    Vec2 getStartLocation() const { return start; }
    Vec2 getDelta() const { return current - previous; }
    bool isSimulated() const { return simulated; } // made by the game itself
    void moveTo(Vec2 point)
    {
        previous = current;
        current = point;
    }

private:
    int id;
    Vec2 start, previous, current;
    bool simulated;
};

} // namespace engine
