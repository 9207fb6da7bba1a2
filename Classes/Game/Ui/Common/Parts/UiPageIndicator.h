#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A row of dots under pages, one of them marked.
class UiPageIndicator : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/pageIndicator.csb";

    void onInit() override;
    void setNumPages(int count);
    void setCap(int distance); // between neighbours
    void setSelectedPage(int page);

private:
    void rebuild();

    engine::Sprite* sprNormal = nullptr; // what the dots are made from
    engine::Sprite* sprSelected = nullptr;
    std::vector<engine::Sprite*> normalDots; // they lie in the bound node
    std::vector<engine::Sprite*> selectedDots;
    int pageCount = 0;
    int selectedPage = 0;
    int spacing = 10;
};
