/*
 * Lists the running steps of one activity and passes each to a UiActivityCommonItem row, with
 * kKinds deciding sorting, recycling and countdown for the type. A refresh collects the steps,
 * sorts them and only then fills the rows, which read entries by index. Recycled lists hand each
 * row its config, whereas plain ones also set an item index from which the row finds the config
 * itself.
 */
#include "Game/Ui/ActivityPanel/UiActivityAwardListPage.h"

#include "Game/Protocol/ActivitySteps.h"
#include "Game/Ui/ActivityPanel/UiActivityCommonItem.h"
#include "Game/Ui/Screen.h"

#include <cassert>

struct UiActivityAwardListPage::Kind {
    enum Order { kAsInTable, kReceivedLast, kByState, kByStateAndIndex };
    int type;
    Order order;
    bool isRecycled = false;
    bool hasCountdown = false;
};

// A type with isRecycled here needs isGivenStep in the row's kFamilies, because recycled rows get
// no item index to look their step up by.
const UiActivityAwardListPage::Kind UiActivityAwardListPage::kKinds[] = {
    { .type = kActivityNewZone, .order = Kind::kReceivedLast },
    { .type = kActivityFestivalLogin, .order = Kind::kAsInTable },
    { .type = kActivityOnline, .order = Kind::kReceivedLast },
    { .type = kActivityGrowUpGift, .order = Kind::kByStateAndIndex, .isRecycled = true },
    { .type = kActivityTotalChargeGift, .order = Kind::kByState, .isRecycled = true, .hasCountdown = true },
    { .type = kActivityTotalChargeReal, .order = Kind::kByState, .isRecycled = true, .hasCountdown = true },
    { .type = kActivityDailyTotalCharge, .order = Kind::kReceivedLast, .hasCountdown = true },
    { .type = kActivityTotalConsume, .order = Kind::kReceivedLast, .hasCountdown = true },
};

UiActivityAwardListPage* UiActivityAwardListPage::create(int type, engine::Node* node, const std::string& layout)
{
    auto* page = new UiActivityAwardListPage;
    // The type must be one of kKinds. The kind has to be set before onInit runs, which reads it to
    // choose the list and the countdown.
    page->kind = std::ranges::find(kKinds, type, &Kind::type);
    assert(page->kind != std::end(kKinds));
    page->init(node, layout);
    page->autorelease();
    return page;
}

void UiActivityAwardListPage::onInit()
{
    bindRichText(description, "txt_desc_desc");
    if (kind->hasCountdown)
        bindCountdown(kind->type);
    if (!kind->isRecycled)
        return bindPlainList("listItems");
    bindList(rows, "listItems", [this](UiActivityCommonItem* row, int index) { fillRow(row, entries[index]); },
        { .gradual = true });
    useRecycler(rows);
}

void UiActivityAwardListPage::refreshUi(bool animate)
{
    showDescription(description, kind->type);
    collectSteps();
    reorderItems();
    const int count = static_cast<int>(entries.size());
    if (rows) {
        rows->setCountFromTop(count);
    } else {
        fillList<UiActivityCommonItem>(list, count, [this](UiActivityCommonItem* row, int index) {
            // The row looks up the config with id index + 1, so step 12 is stored as 11. It must
            // be set before fillRow, which refreshes the row.
            row->setItemIndex(entries[index].activityId - 1);
            fillRow(row, entries[index]);
        });
    }
    presentList(animate);
    refreshTimer();
}

void UiActivityAwardListPage::collectSteps()
{
    entries.clear();
    for (const NewActivityConfig* step : runningSteps(kind->type)) {
        // Festival days already past are left out; today's and later ones stay.
        if (kind->type == kActivityFestivalLogin && festivalDayOf(*step) < festivalToday())
            continue;
        const int place = static_cast<int>(entries.size());
        // Steps for time online are numbered by position, the first being 1, while other
        // activities use the activityIndex of the config. A step without a known state counts as
        // 0.
        const int number = kind->type == kActivityOnline ? place + 1 : step->activityIndex;
        entries.push_back({ step->id, place, stepState(kind->type, number).value_or(0), step->activityIndex });
    }
}

void UiActivityAwardListPage::reorderItems()
{
    // Sorting moves the entries but not their place, which was fixed while collecting, so an
    // online row still asks for its own step's state. With kAsInTable no branch applies and the
    // collected order stays.
    if (kind->order == Kind::kReceivedLast)
        sortBy(entries, [](const Entry& entry) { return entry.state == kStepReceived; });
    else if (kind->order == Kind::kByState)
        sortBy(entries, [](const Entry& entry) { return entry.state; });
    else if (kind->order == Kind::kByStateAndIndex)
        sortBy(entries, [](const Entry& entry) { return std::pair(entry.state, entry.activityIndex); });
}

void UiActivityAwardListPage::fillRow(UiActivityCommonItem* row, const Entry& entry) const
{
    row->setItemType(kind->type);
    row->setActivityIndex(entry.place);
    row->refreshUi(findConfig<NewActivityConfig>(entry.activityId));
}
