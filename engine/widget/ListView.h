#pragma once

#include "engine/widget/ScrollView.h"

namespace engine {

/// Widgets in a row or column, each as large as its own content size.
class ListView : public ScrollView {
public:
    static ListView* create();
    bool init() override;

    void setItemMargin(float margin);
    float getItemMargin() const { return margin; }
    /// New rows are empty areas that look like this one. A child may become it.
    void setItemModel(Widget* widget);
    Widget* getItemModel() const { return model; }
    void appendDefaultItem();
    void appendItem(Widget* item);
    /// As many rows, the new ones default items. Each is made when it comes into view or somebody asks for it: a long
    /// list costs no more than a short one.
    void setItemCount(int count);
    void removeItem(int index);
    void removeLastItem();
    void removeAllItems(); // the model stays
    int getItemCount() const { return static_cast<int>(getItems().size()); }
    Widget* getItem(int index) const; // null for a bad index
    int getIndex(const Widget* item) const; // -1 when it is no row
    int getSelectedIndex() const { return selectedIndex; }

    /// Changed row sizes take effect here, or at the next layout pass of the frame.
    void doLayout();
    void doLayoutLater();

    /// `view` is the point in the view, `item` the one in the row that shall meet it, both 0..1.
    void jumpToItem(int index, Vec2 view, Vec2 item);
    void scrollToItem(int index, Vec2 view, Vec2 item, float seconds);

    /// The first and last row in view: first at least 0, last at most the count less one.
    void getVisibleRange(int& first, int& last) const;
    /// Called after the content was moved at once rather than by scrolling.
    void setJumpCallback(std::function<void()> callback) { jumpCallback = std::move(callback); }

    enum ItemEvent { kSelectionBegan = 0, kSelectionEnded = 1 };
    void setItemCallback(std::function<void(ListView*, ItemEvent)> callback) { itemCallback = std::move(callback); }
    /// The pressed row shrinks to this scale about its centre; 1 = off.
    void setItemTouchScale(float scale) { itemTouchScale = scale; }

    void setContentSize(Size size) override;
    void onEnter() override;

protected:
    void insertChild(Node* child, int z) override;
    void onJumped() override;
    void settle() const override;
    void onDirectionChanged() override { doLayoutLater(); }
    void visitContent(Renderer& renderer, const Transform& viewToWorld) override;
    void onChildLeft(Node* child) override;
    /// A row gets its place; pages also their size.
    virtual void fitItem(Widget*) { }

    friend class WidgetTouches; // tells which row was pressed and released
    void onItemPressed(Widget* item);
    void onItemReleased();
    void onItemSelected(Widget* item, ItemEvent event);

    /// The row under a point of the content, counted from its start; the nearest one between two rows.
    int getIndexAt(float offset) const;
    /// Where the view begins in the content, and how long it is along the rows.
    float getViewStart() const;
    float getViewLength() const;
    Vec2 positionOfItem(int index, Vec2 view, Vec2 item) const;
    bool isHorizontal() const { return getDirection() == Direction::Horizontal; }

    RefPtr<Widget> model;

private:
    const std::vector<RefPtr<Widget>>& getItems() const;
    Widget* makeItem(int index);
    void placeItem(size_t index);

    std::function<void()> jumpCallback;
    std::function<void(ListView*, ItemEvent)> itemCallback;
    mutable std::vector<RefPtr<Widget>> items; // in their order, which drawing may change; null = not made yet
    std::vector<float> ends; // of each row, from the start of the content
    WeakPtr<Widget> pressedItem;
    float margin = 0;
    float itemTouchScale = 1;
    int selectedIndex = -1;
    int otherChildren = 0; // that are no rows
    int unmade = 0; // rows
    mutable bool layoutDirty = false;
    bool passRequested = false;
};

/// A horizontal list whose pages fill the view and snap into it.
class PageView : public ListView {
public:
    static PageView* create();
    bool init() override;
    void setPageModel(Widget* page) { setItemModel(page); }
    void appendDefaultPage() { appendDefaultItem(); }
    void addPage(Widget* page) { appendItem(page); }
    void removeAllPages() { removeAllItems(); }
    int getPageCount() const { return getItemCount(); }
    Widget* getPage(int index) const { return getItem(index); }
    void setCurrentPageIndex(int index); // at once
    void scrollToPage(int index);
    int getCurrentPageIndex() const; // the page at the centre, -1 for none

protected:
    void fitItem(Widget* page) override;
    void comeToRest(Vec2 speed) override;
};

} // namespace engine
