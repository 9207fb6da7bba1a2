#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Cells/RowPool.h"

struct EditorDrawCardConfig;
struct HeroConfig;

/// The frame of a cell on the draw map, by the hero's degree.
std::string_view drawCellFrame(int degree);

/// A hero on the draw map: bright when he is in the player's pool, half-lit when he can be opened next, else dark.
/// It shows one baked picture in place of its widgets.
class UiDrawCardHeroCell : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/drawCardPanel/drawCardHeroCell.csb";

    void onInit() override;
    void setHeroType(int type);
    int getHeroType() const { return heroType; } // -1 for none
    void bindData(const EditorDrawCardConfig* row);
    void refreshUi();
    void buildCache();
    void setClickEvent(std::function<void(UiDrawCardHeroCell*)> callback) { onClick = std::move(callback); }

    /// The glow of a favoured camp, until it is stopped.
    void playFocusScaleAnim(float, int degree, float delay);
    void stopFocusScaleAnim();
    /// The light before a result, and the burst after it.
    void playEffect(int drawKind);
    void playActiveEffect();
    void clearEffects();
    /// Leaves nothing of this use to the next.
    void onGivenBack();

private:
    enum Light { kUnbaked, kBright, kHalfLit, kDark };

    const HeroConfig* findHero() const;
    void showTips();
    void addGlow(const char* layout);
    void addEffect(const char* layout, float scale, const char* animation);
    engine::Vec2 getMiddle() const;

    engine::Node* nodeHead = nullptr;
    engine::Node* nodeCell = nullptr;
    engine::Node* nodeCache = nullptr;
    engine::Node* nodeVisual = nullptr;
    engine::Node* sprMask = nullptr;
    engine::Node* imgLock = nullptr;
    engine::Node* effects = nullptr;
    engine::Text* txtName = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::Widget* touchArea = nullptr;
    engine::RenderTexture* baked = nullptr;

    int heroType = -1;
    Light bakedLight = kUnbaked;
    std::function<void(UiDrawCardHeroCell*)> onClick;
};

/// The cells outlast the draw panel, so that only its first opening makes them.
class DrawCardCache : public RowPool<DrawCardCache, UiDrawCardHeroCell, 0> {
public:
    UiDrawCardHeroCell* fetchHeroItem() { return fetchItem(); }
    void giveBackHeroItem(UiDrawCardHeroCell* cell) { giveBackItem(cell); }
};
