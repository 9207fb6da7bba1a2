/*
 * Builds the rows of one reward list once the opener has named its type. The type picks an entry
 * of a small table, which gives the title, the number of rows and their order; a type that is not
 * in the table adds nothing.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardPanel.h"

#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountryWarStageAwardPanel> kRegistration(kUiCountryWarStageAwardPanel);

static constexpr struct {
    int type;
    int titleText;
    int rowCount;
    bool isHighestFirst;
} kFamilies[] = {
    { kCampStageAwards, 1532, 5, true },
    { kOfficialAwards, 1533, 7, true },
    { kRankingAwards, 1534, 6, false },
};

void UiCountryWarStageAwardPanel::bindMembers()
{
    bindClose();
    bind(fntTitle, "fnt_title");
    bind(list, "list_view");
    list->removeAllItems();
}

void UiCountryWarStageAwardPanel::SetStageAwardType(int type)
{
    for (const auto& family : kFamilies) {
        if (family.type != type || !getRootNode())
            continue;
        setText(fntTitle, gameText(family.titleText));
        for (int place = 0; place < family.rowCount; ++place) {
            auto* row = makeComponent<UiCountryWarStageAwardListItem>();
            // With the highest first, the 5 stage rows get the indexes 4 down to 0, while the 6
            // ranking rows run from 0 to 5.
            row->updateItemIndex(family.isHighestFirst ? family.rowCount - 1 - place : place, type);
            list->appendItem(row);
        }
    }
}
