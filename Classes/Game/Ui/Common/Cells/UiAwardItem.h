#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/CommonRecords.h"

struct HeroConfig;
struct ItemConfig;

/// The cell that shows any award triple, and explains it when it is touched.
class UiAwardItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/awardItem.csb";
    using ClickCallback = std::function<void(UiAwardItem* cell)>;

    void onInit() override;
    virtual bool getEnableTouchClick() const { return enableTouchClick; }
    virtual void setEnableTouchClick(bool on) { enableTouchClick = on; }

    void setAward(int type, int id, int count);
    void setNumber(int count);
    void setNumberVisible(bool visible);
    const std::string& getAwardName() const { return awardName; } // empty for what has none
    void clear();

    /// Called before the tips open. The cell then keeps the touch for itself.
    void setClickedEvent(const ClickCallback& callback);
    void setEnableTips(bool on) { enableTips = on; }
    void setEnableTouch(bool on);
    void showAwardTips();

    /// An enemy who hides who he is, over the award that is shown.
    void setMaskType(int heroType, int maskId);
    void setStarAndGrade(int star, int grade);

protected:
    void redraw();
    virtual bool hasMoneyPicture(int /*kind*/) const { return true; }

    engine::ImageView* imgPiece = nullptr;
    engine::Widget* layoutTouch = nullptr;
    ClickCallback onClick;
    bool enableTips = true;

private:
    void drawMoney();
    void drawHero(const HeroConfig& hero);
    void drawItem(const ItemConfig& item);
    void drawIcon(const std::string& name, const std::string& picture);
    void drawPiece(const std::string& name, const std::string& picture, int star, std::string_view rarity);
    void clipPieces();
    void onClicked();

    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgBackground = nullptr;
    engine::Node* nodePiece = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Size iconSize; // that of the layout
    bool isClipped = false; // the piece's picture has got its mask

    AwardTriple award { -1, -1, -1 };
    std::string awardName;
    bool enableTouchClick = false;
};

/// A currency's icon and its amount.
class UiAwardListItem : public UiBindComponent {
public:
    void onInit() override;
    void updateAward(int type, int kind, int count);

private:
    engine::Text* txtCount = nullptr;
    engine::ImageView* imgIcon = nullptr;
};

/// The light around an award box.
class UiCommonAwardBoxEffect : public UiBindComponent {
public:
    void playEnableEffect() { playUiAnimation("animation_enabled", true); }
    void playDisableEffect() { playUiAnimation("animation_disabled", true); }
};
