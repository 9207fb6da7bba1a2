/*
 * Shows the pool of allies in rows of six and asks for the chosen ones in exchange for a ticket.
 * The pool stays in the handler, and the fill callback reads it by index. When it arrives,
 * onRevSupportPoolData has the handler collect the selection, then sizes the list, writes the
 * figures and takes off the marks. toggle and callAllies test the handler's supportSelectCount
 * against the panel's selectLimit before they go on.
 */
#include "Game/Ui/MercenaryPanel/UiCountryWarSupportSelectPanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"

using Cell = UiCountryWarSupportSelectItem;

static const RegisterUi<UiCountryWarSupportSelectPanel> kRegistration(kUiCountryWarSupportSelectPanel);

static constexpr int kLimitReachedText = 1480, kTooFewText = 1481, kTooManyText = 1482, kNoTicketText = 1483,
                     kEmptyPoolText = 1484;
static constexpr int kBagSize = 300;

void UiCountryWarSupportSelectItem::onInit()
{
    bindHero();
    bind(txtLevel, "txt_level");
    bind(imgSelected, "img_sel");
    bindChoice("touch", kClickSound);
}

void UiCountryWarSupportSelectItem::setSupportData(const SupportHero& ally)
{
    hero = ally;
    head->setSupportData(hero);
    showCaption(hero.heroType, hero.level);
    // A cell can be filled again with another ally, and without this he would inherit the mark of
    // the one before.
    setSelected(false);
}

void UiCountryWarSupportSelectPanel::bindMembers()
{
    bindClose();
    bindClick(btnSelect, "btn_select", [this] { callAllies(); });
    const auto fill = [this](Cell* cell, int index) {
        const SupportHero* hero = countryWar().supporters.getByIndex(index);
        if (!hero) // an empty pool leaves the rows
            return cell->hide();
        cell->setSupportData(*hero);
        cell->setClickedEvent([this](Cell* tapped) { toggle(tapped); });
    };
    bindGrid(rows, "list_heros", fill, { .gradual = true });
}

void UiCountryWarSupportSelectPanel::onShow()
{
    observeAnswer(kSupportersArrived, &UiCountryWarSupportSelectPanel::onRevSupportPoolData);
    // refreshSupportInfo prints the handler's supportSelectCount and the panel's selectLimit, so
    // both are worked out before it runs.
    countryWar().collectSupportPoolSelect();
    calculateSelectLimit();
    refreshSupportInfo();
}

void UiCountryWarSupportSelectPanel::onRevSupportPoolData()
{
    // An empty pool only brings the warning: the rows, figures and button stay as they were.
    if (countryWar().supporters.getCount() < 1)
        return showMessageWarn(kEmptyPoolText);
    countryWar().collectSupportPoolSelect();
    refreshList();
    refreshSupportInfo();
    flushListItemSelected();
    btnSelect->setEnabled(false);
}

void UiCountryWarSupportSelectPanel::refreshList()
{
    if (getRootNode())
        rows->setCount(countryWar().supporters.getCount());
}

void UiCountryWarSupportSelectPanel::refreshSupportInfo()
{
    if (!getRootNode())
        return;
    setText(getWidget<engine::Text>("txt_select_count"), countryWar().supportSelectCount);
    setText(getWidget<engine::Text>("txt_select_limit"), selectLimit);
    setText(getWidget<engine::Text>("txt_cost_consume"), 1);
    auto* txtTickets = getWidget<engine::Text>("txt_cost_amount");
    setText(txtTickets, supportTickets());
    // Turns red at the same bound at which callAllies refuses for want of a ticket.
    if (supportTickets() < 1)
        txtTickets->setTextColor(kPureRed);
}

// Reaches the visible rows only. A cell that is filled later loses its mark in setSupportData.
void UiCountryWarSupportSelectPanel::flushListItemSelected()
{
    if (getRootNode())
        for (const UiCountryWarSupportSelectListItem* row : rows->getVisibleRows())
            for (Cell* cell : row->cells)
                cell->setSelected(false);
}

void UiCountryWarSupportSelectPanel::toggle(Cell* cell) const
{
    const int picked = countryWar().supportSelectCount;
    if (!requireWar(kNoSupportText))
        return;
    if (!cell->getSelected() && picked >= selectLimit)
        return showMessageWarn(kLimitReachedText);
    // Allies need room in the bag, and those already picked count too: 298 heroes and 1 picked
    // make 299 and pass, while 298 and 2 make 300 and are refused. Taking a mark off skips this
    // test and the one above.
    if (!cell->getSelected() && heroBag().getBaseHeroCount() + picked >= kBagSize)
        return showMessageWarn(kHeroesFullText);
    cell->setSelected(!cell->getSelected());
}

void UiCountryWarSupportSelectPanel::callAllies() const
{
    // The count has to equal the limit exactly, and the message tells on which side it misses. The
    // ticket is looked at only after that, so a wrong count is reported first.
    if (const int picked = countryWar().supportSelectCount; picked != selectLimit)
        return showMessageWarn(picked < selectLimit ? kTooFewText : kTooManyText);
    if (supportTickets() < 1)
        return showMessageWarn(kNoTicketText);
    countryWar().requestCountrySupportHeroSelect();
    popPanel();
}
