#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

struct ItemConfig;

/// The cell of equipment: a piece that the player owns, any kind of it, or the place where a required one is missing.
class UiGoodsItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/goodsItem.csb";
    using ClickCallback = std::function<void(UiGoodsItem* cell)>;
    using TouchCallback = std::function<void(UiGoodsItem* cell, engine::TouchPhase phase)>;

    void onInit() override;
    virtual int getItemID() const { return itemId; }
    virtual void setItemID(int id);
    virtual bool getEnableLock() const { return enableLock; }
    virtual void setEnableLock(bool on) { enableLock = on; }
    void setItemType(int type, int level, int advance);
    int getItemType() const { return itemType; }
    void setRequiredItemTypeAndGrade(int type, int advance);
    void clear(); // as new, for the next occupant
    void reset(); // hides every part

    void setTotalNum(int count);
    void setNumProgress(int have, int need);
    void setSelected(bool on);
    void setGray(bool gray);
    void showRedDotTips(bool shown);
    void showBlueDotTips(bool shown);
    void showVip(bool shown);
    void showItemName(bool visible, const std::string& name);
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }
    void setTouchEvent(const TouchCallback& callback) { onTouch = callback; }
    void setToucheEnable(bool on);
    /// Draws the cell as one picture from now on, for long lists. After a change it has to be built again.
    void buildCache();

private:
    void redraw();
    void drawOwned();
    void drawRequired();
    void drawItem(const ItemConfig& item, int level, int advance);
    void showWearer(int heroId, const ItemConfig& item);
    void showDot(int status, bool shown);

    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgLock = nullptr;
    engine::ImageView* imgFrame = nullptr; // of a missing item
    engine::ImageView* imgAdvance = nullptr;
    engine::ImageView* imgWorn = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgDot = nullptr;
    engine::ImageView* imgVipBg = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::Widget* layoutTouch = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtWearer = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtLevel = nullptr;
    CellEffect selectEffect;
    engine::RenderTexture* cache = nullptr; // lies in the cell

    int itemId = -1;
    int itemType = -1;
    int vipLevel = -1;
    int requiredType = -1;
    int requiredAdvance = -1;
    bool isSelected = false;
    bool isGray = false;
    bool enableLock = true;
    ClickCallback onClick;
    TouchCallback onTouch;
};
