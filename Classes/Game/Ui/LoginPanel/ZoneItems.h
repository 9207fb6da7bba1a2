#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/LoginPanel/ZoneView.h"

/// A tab of the server list: the player's own zones, or a group of ten.
class UiLoginServerZoneItem : public UiComponent {
public:
    static UiLoginServerZoneItem* create()
    {
        return make<UiLoginServerZoneItem>("ui/loginAccount/loginServerZoneItem.csb");
    }
    void onInit() override;
    /// Index 0 are the own zones.
    void setZoneItemInfo(int index, int from, int to);
    int getZoneItemIndex() const { return index; }
    void setSelected(bool selected);
    void setNewFlagVisible(bool visible);
    void setZoneItemFontColor(int bright);

private:
    engine::Widget* newFlag = nullptr;
    engine::Widget* backgrounds[2] {}; // the second while selected
    engine::Text* label = nullptr;
    int index = 0;
};

/// One zone; a tap chooses it.
class UiLoginServerZoneInfoItem : public UiComponent {
public:
    static UiLoginServerZoneInfoItem* create()
    {
        return make<UiLoginServerZoneInfoItem>("ui/loginAccount/loginServerZoneInfoItem.csb");
    }
    void onInit() override;
    void setAreaInfoItemIndex(int index); // in the zone list; it shows from then on
    void setAreaInfo(const ZoneItem& zone) { view.show(zone); }
    int getAreaInfoItemIndex() const { return zoneIndex; }
    void setSelected(bool selected);

private:
    ZoneView view;
    engine::Widget* background = nullptr;
    int zoneIndex = -1;
};

/// Two zones side by side.
class UiLoginServerZoneInfoItemSet : public UiComponent {
public:
    static UiLoginServerZoneInfoItemSet* create()
    {
        return make<UiLoginServerZoneInfoItemSet>("ui/loginAccount/loginServerZoneInfoItemSet.csb");
    }
    void onInit() override;
    UiLoginServerZoneInfoItem* getItem(int place) const { return place == 0 || place == 1 ? items[place] : nullptr; }

private:
    UiLoginServerZoneInfoItem* items[2] {};
};
