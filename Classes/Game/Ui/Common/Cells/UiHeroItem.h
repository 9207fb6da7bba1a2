#pragma once

#include "Game/Framework/UiBindComponent.h"

struct HeroConfig;

/// A small icon of any hero.
class UiHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/heroItem.csb";
    using ClickCallback = std::function<void(UiHeroItem* cell)>;

    void onInit() override;
    void setHeroType(int heroType);
    /// The icon then keeps the touch for itself.
    void setClickedEvent(const ClickCallback& callback);

private:
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgGenreBg = nullptr;
    engine::ImageView* imgGenre = nullptr;
    engine::ImageView* imgDegree = nullptr;
    engine::Widget* layoutTouch = nullptr;
    ClickCallback onClick;
};

/// The same for the pieces that make a hero.
class UiSoulItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/soulItem.csb";

    void onInit() override;
    void setSoulType(int heroType);

private:
    void clipIcon();

    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgGenreBg = nullptr;
    engine::ImageView* imgGenre = nullptr;
    engine::ImageView* imgDegree = nullptr;
    engine::Node* sprMask = nullptr;
    engine::Node* nodeStencil = nullptr;
    bool isClipped = false;
};

/// The four genres in a line, that of a hero in green.
class UiHeroGenreTipsItem : public UiBindComponent {
public:
    static UiHeroGenreTipsItem* create(engine::Node* node) { return create(node, "ui/common/heroGenreTipsItem.csb"); }
    static UiHeroGenreTipsItem* create(engine::Node* node, const std::string& layout)
    {
        return make<UiHeroGenreTipsItem>(node, layout);
    }

    void onInit() override;
    void bindData(int heroType);

private:
    std::array<engine::Text*, 4> txtGenres {};
    engine::Color plainColor;
};
