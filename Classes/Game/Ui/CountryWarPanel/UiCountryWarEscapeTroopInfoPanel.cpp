/*
 * Shows the time of the march and its route as "start -> target"; a march that is no longer found
 * leaves the panel unchanged.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarEscapeTroopInfoPanel.h"

#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

static const RegisterUi<UiCountryWarEscapeTroopInfoPanel> kRegistration(kUiCountryWarEscapeTroopInfoPanel);

void UiCountryWarEscapeTroopInfoPanel::refreshBaseInfo()
{
    const MovementGroup* march = findMarch();
    if (!march)
        return;
    showTime(*march);
    // Both cities must be in the table, or the route keeps its former text.
    const auto *from = findConfig<CityConfig>(march->startCity), *to = findConfig<CityConfig>(march->targetCity);
    if (from && to)
        setText(getWidget<engine::Text>("txt_move_des"), formatted("%s -> %s", from->name, to->name));
}
