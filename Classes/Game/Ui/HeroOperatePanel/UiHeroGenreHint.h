#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroGenreTipsItem;

/// The hint that tells a hero's genre among the four. A touch anywhere but on its button closes it. It is bound to a
/// page's root.
class UiHeroGenreHint : public UiBindComponent {
public:
    static UiHeroGenreHint* create(engine::Node* page, const char* buttonName, const char* areaName = "touch");

    void bindData(int heroType);
    void toggle();
    void close();
    engine::Node* getHintNode() const;

private:
    void bindHint(const char* buttonName, const char* areaName);

    UiHeroGenreTipsItem* hint = nullptr;
    bool wasOpen = false; // when the finger came
};
