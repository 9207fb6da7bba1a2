/*
 * Gives heroes and items in the book a common slot with a picture, a name, a selection effect and
 * a tap. The base holds the type and sets the order of work, calling refresh when the type is set
 * and choose when the slot is tapped; each kind of cell supplies both. Hero and item rows then
 * hold five such cells.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CardRow.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

/// One type in the book, grey while the player has none of it. What the table lacks leaves it as it was.
class UiShowBookSlot : public UiBindComponent {
public:
    void onInit() override;
    void onHide() override;
    virtual void refresh() = 0;
    int getType() const { return type; }
    void setType(int entryType);
    void setSelected(bool on);
    void reset() { setSelected(false); }

protected:
    virtual void choose() const = 0; // on its page, while that is open

    engine::ImageView* imgHead = nullptr;
    engine::Text* txtName = nullptr;

private:
    CellEffect selectEffect;
    // No type yet; setType replaces it before it calls refresh.
    int type = -1;
};

class UiShowBookHeroSingleItem : public UiShowBookSlot {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookHeroItem.csb";

    void onInit() override;
    void refresh() override;
    int getHeroType() const { return getType(); }
    void setHeroType(int heroType) { setType(heroType); }

private:
    void choose() const override;

    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
};

class UiShowBookItemSingleItem : public UiShowBookSlot {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookItemItem.csb";

    void onInit() override;
    void refresh() override;
    int getItemType() const { return getType(); }
    void setItemType(int itemType) { setType(itemType); }

private:
    void choose() const override;
    // Virtual so that a derived cell can change the greyness alone and keep the rest of refresh.
    virtual bool isGray() const;

    engine::ImageView* imgRarity = nullptr;
};

class UiShowBookHeroListItem : public CardRow<UiShowBookHeroSingleItem, 5> {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookHeroListItem.csb";
    // Hero rows look for cells named hero_ and a number; item rows keep the names CardRow gives.
    const char* cellNames() const override { return "hero_%d"; }
};

class UiShowBookItemListItem : public CardRow<UiShowBookItemSingleItem, 5> {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookItemListItem.csb";
};
