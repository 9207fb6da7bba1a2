#pragma once

#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiActivityCommonItem;

/// The steps of one activity, a row each: the gifts of a new zone and of a festival, those for time online and for
/// levels, and those for payments and spending.
class UiActivityAwardListPage : public UiActivityListPage {
public:
    static UiActivityAwardListPage* create(int type, engine::Node* node, const std::string& layout);

    void onInit() override;
    void refreshUi(bool animate) override;

private:
    struct Kind;
    struct Entry {
        int activityId;
        int place; // among the activity's steps, from 0
        int state;
        int activityIndex;
    };
    void collectSteps();
    void reorderItems();
    void fillRow(UiActivityCommonItem* row, const Entry& entry) const;

    static const Kind kKinds[];
    const Kind* kind = nullptr;
    std::vector<Entry> entries; // as they are listed
    RichTextEx* description = nullptr;
    UiList<UiActivityCommonItem>* rows = nullptr; // null where all are made at once
};
