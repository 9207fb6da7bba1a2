#pragma once

#include "Game/Framework/UiComponent.h"

/// One announcement on its way over the screen.
class UiRollMessageItem : public UiComponent {
public:
    static UiRollMessageItem* create(const std::string& layout) { return make<UiRollMessageItem>(layout); }

    void onInit() override;
    /// The background becomes as wide as the text and its margins.
    void loadData(const std::string& markup);
    int getWidth() const;

private:
    RichTextEx* txtTips = nullptr;
    engine::ImageView* imgBg = nullptr;
    engine::Node* margin = nullptr;
};
