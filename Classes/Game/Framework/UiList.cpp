/*
 * Connects a list view of the layout to the object that recycles its rows, and passes taps on a
 * row to an action by index.
 */
#include "Game/Framework/UiList.h"

#include "Game/Framework/UiWidgets.h"

void UiBinding::attachList(UiListViewAutoCache* rows, std::string_view name, const UiListOptions& options)
{
    auto* list = getWidget<engine::ListView>(name);
    // The child drawn in the layout serves as the model for the slots. It is taken before the list
    // is emptied, and a list with neither child nor model is reported.
    if (engine::Widget* slot = list->getItem(0)) {
        list->setItemModel(slot);
        list->removeAllItems();
    } else if (!list->getItemModel())
        reportMissing(std::string(name) + ",#1"); // a row tells how large they are
    list->setItemTouchScale(options.touchScale);
    rows->setListView(list, options.gradual);
    if (options.emptyNote)
        rows->setEmptyNote(getWidget(options.emptyNote));
}

void onRowChosen(engine::ListView* list, std::function<void(int)> action, int sound)
{
    list->setItemCallback(
        [action = std::move(action), sound](engine::ListView* sender, engine::ListView::ItemEvent event) {
            // Other events, and an end without a selected row, make neither sound nor call.
            if (event != engine::ListView::kSelectionEnded || sender->getSelectedIndex() < 0)
                return;
            playSound(sound);
            action(sender->getSelectedIndex());
        });
}
