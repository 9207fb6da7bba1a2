#pragma once

namespace engine {

/// The name of a GL object that is kept. A phone may take the context away while the game is in the background: all
/// objects go with it, and in the next context their names mean others. So there the name is 0.
class GlName {
public:
    GlName() = default;
    GlName(unsigned name)
        : name(name)
        , context(contexts)
    {
    }
    operator unsigned() const { return context == contexts ? name : 0; }
    bool isLost() const { return name && context != contexts; }
    static void loseAll() { ++contexts; }

private:
    static inline unsigned contexts = 0;
    unsigned name = 0;
    unsigned context = 0;
};

} // namespace engine
