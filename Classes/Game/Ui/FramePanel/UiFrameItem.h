#pragma once

#include "Game/Framework/UiBindComponent.h"

struct CelebrityEntry;

/// Who holds a slot of the hall of fame; null while it is vacant.
const CelebrityEntry* findCelebrity(int slot);

/// One honour of the hall of fame. It explains itself while it is pressed.
class UiFrameItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/halfOfFrame/frameItem.csb";

    void onInit() override;
    int getItemIndex() const { return itemIndex; }
    void setItemIndex(int index) { itemIndex = index; }
    void refresh();

private:
    void onTouched(const engine::Widget* area, engine::TouchPhase phase) const;
    void showPicture(std::string_view name, const std::string& frame);

    int itemIndex = -1;
};
