#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A page of the activity window, or of the shop.
class UiActivityPage : public UiBindComponent {
public:
    /// Animated when the player has chosen the page, plain when its data have changed.
    virtual void refreshUi(bool animate) = 0;
    /// The page is left, or about to be drawn anew.
    virtual void clearUi() { }

protected:
    /// What the table says of this activity; the label stays as it is without a row.
    static void showDescription(RichTextEx* label, int type);
    /// The time that this activity has left, while it runs.
    void bindCountdown(int type);
    void refreshTimer();

private:
    int timedType = 0;
    engine::Node* txtLeftTime = nullptr; // null on a page without a countdown
    engine::Text* txtLeftTimeValue = nullptr;
};

/// One whose list is emptied when it is left, and finds its place again.
class UiActivityListPage : public UiActivityPage {
public:
    void clearUi() override;

protected:
    /// One of the two: the rows are all made at once, or recycled.
    void bindPlainList(std::string_view name);
    void useRecycler(UiListViewAutoCache* rows);
    /// Once the list is filled: from its top with the rows sliding in, or where it was.
    void presentList(bool animate);

    engine::ListView* list = nullptr;

private:
    UiListViewAutoCache* recycler = nullptr;
    float scrollPercent = 0;
};

/// From the top, one row after the other.
void slideRowsIn(engine::ListView* list);
