/*
 * Declares the cells of the hand book and the rows of five that hold them. The base cell owns the
 * picture, the count, the bar and the selection effect; the hero and item cells add their badges
 * and decide what a tap does. Rows are one template over the cell class, so both kinds share the
 * lookup by index and the clean-up on closing.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

/// The souls of one hero or the pieces of one item, with how many are held of those needed.
class UiHandBookCell : public UiBindComponent {
public:
    // A derived cell must call this first in its own onInit, or the widgets that showPiece fills
    // stay null.
    void onInit() override;
    void setSelected(bool on) { on ? selectEffect.play(true) : selectEffect.stop(); }
    void setCaption(const std::string& name);
    void gotoFrame(int frame) { gotoFrameAndPause(frame); }

protected:
    // held may be 0. The star must lie within the frame tables, which are indexed by it unchecked.
    void showPiece(const std::string& picture, int star, int held, int needed);
    virtual void onClicked() = 0;

    // Set by the derived cell's setter before it draws, and read again on a tap.
    int type = -1; // of the hero or the item

private:
    void setClipped(bool on);

    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtName = nullptr; // only in a row
    engine::LoadingBar* barCount = nullptr;
    engine::Node* nodeStencil = nullptr;
    engine::Node* clip = nullptr; // from the first clipped picture on
    CellEffect selectEffect;
};

class UiHandBookHeroSingleItem : public UiHandBookCell {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookHeroPieceItem.csb";

    void onInit() override;
    void setHeroPieceId(int heroType);
    int getHeroPieceId() const { return type; }
    // Reads the bag again for the same type, so a changed count can be shown without naming the
    // hero anew.
    void refresh();

private:
    void onClicked() override;

    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgSoldierBg = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
};

class UiHandBookItemSingleItem : public UiHandBookCell {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookItemPieceItem.csb";

    void onInit() override;
    void setItemPieceId(int itemType);
    int getItemPieceId() const { return type; }
    void refresh();

private:
    void onClicked() override;

    engine::ImageView* imgRarity = nullptr;
};

template <class Cell> class UiHandBookRow : public UiComponent {
public:
    // Gives null outside 0 to 4, so callers can ask for a place without checking it first.
    Cell* getItem(int index) const { return index >= 0 && index < std::ssize(cells) ? cells[index] : nullptr; }
    // Stops the selection effects, so a closed row doesn't keep one playing.
    void onClose() override
    {
        for (Cell* cell : cells)
            cell->setSelected(false);
    }

    // The layout must supply five cells, which the derived rows bind in onInit by numbered names.
    std::array<Cell*, 5> cells {};

protected:
    void setCaption(int index, const std::string& name)
    {
        if (Cell* cell = getItem(index))
            cell->setCaption(name);
    }
};

class UiHandBookHeroListItem : public UiHandBookRow<UiHandBookHeroSingleItem> {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookHeroListItem.csb";
    void onInit() override;
    void setHeroName(int index, const std::string& name) { setCaption(index, name); }
};

class UiHandBookItemListItem : public UiHandBookRow<UiHandBookItemSingleItem> {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookItemListItem.csb";
    void onInit() override;
    void setItemName(int index, const std::string& name) { setCaption(index, name); }
};
