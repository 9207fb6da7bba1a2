#pragma once

/// The battle's heroes.
class HeroContainer {
public:
    static HeroContainer* sharedHeroContainer()
    {
        static HeroContainer container;
        return &container;
    }
    void update(float) { }
    void destroy() { }
};
