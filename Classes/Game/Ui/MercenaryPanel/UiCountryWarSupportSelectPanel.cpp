#include "Game/Ui/MercenaryPanel/UiCountryWarSupportSelectPanel.h"

#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

using Cell = UiCountryWarSupportSelectItem;

static const RegisterUi<UiCountryWarSupportSelectPanel> kRegistration(kUiCountryWarSupportSelectPanel);

static constexpr int kBagFullText = 97, kNoWarText = 1479, kLimitReachedText = 1480, kTooFewText = 1481,
                     kTooManyText = 1482, kNoTicketText = 1483, kEmptyPoolText = 1484;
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
    setSelected(false);
}

void UiCountryWarSupportSelectPanel::bindMembers()
{
    bindClose();
    bindClick(btnSelect, "btn_select", [this] { callAllies(); });
    const auto fill = [this](Cell* cell, int index) {
        const SupportHero* hero = war::state().supporters.getByIndex(index);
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
    war::state().collectSupportPoolSelect();
    calculateSelectLimit();
    refreshSupportInfo();
}

void UiCountryWarSupportSelectPanel::onRevSupportPoolData()
{
    if (war::state().supporters.getCount() < 1)
        return showMessageWarn(kEmptyPoolText);
    war::state().collectSupportPoolSelect();
    refreshList();
    refreshSupportInfo();
    flushListItemSelected();
    btnSelect->setEnabled(false);
}

void UiCountryWarSupportSelectPanel::refreshList()
{
    if (getRootNode())
        rows->setCount(war::state().supporters.getCount());
}

void UiCountryWarSupportSelectPanel::refreshSupportInfo()
{
    if (!getRootNode())
        return;
    setText(getWidget<engine::Text>("txt_select_count"), war::state().supportSelectCount);
    setText(getWidget<engine::Text>("txt_select_limit"), selectLimit);
    setText(getWidget<engine::Text>("txt_cost_consume"), 1);
    auto* txtTickets = getWidget<engine::Text>("txt_cost_amount");
    setText(txtTickets, supportTickets());
    if (supportTickets() < 1)
        txtTickets->setTextColor(kPureRed);
}

void UiCountryWarSupportSelectPanel::flushListItemSelected()
{
    if (getRootNode())
        for (const UiCountryWarSupportSelectListItem* row : rows->getVisibleRows())
            for (Cell* cell : row->cells)
                cell->setSelected(false);
}

void UiCountryWarSupportSelectPanel::toggle(Cell* cell) const
{
    const int picked = war::state().supportSelectCount;
    if (!requireWar(kNoWarText))
        return;
    if (!cell->getSelected() && picked >= selectLimit)
        return showMessageWarn(kLimitReachedText);
    if (!cell->getSelected() && HeroProcessor::sharedHeroProcessor()->getBaseHeroCount() + picked >= kBagSize)
        return showMessageWarn(kBagFullText);
    cell->setSelected(!cell->getSelected());
}

void UiCountryWarSupportSelectPanel::callAllies() const
{
    if (const int picked = war::state().supportSelectCount; picked != selectLimit)
        return showMessageWarn(picked < selectLimit ? kTooFewText : kTooManyText);
    if (supportTickets() < 1)
        return showMessageWarn(kNoTicketText);
    war::state().requestCountrySupportHeroSelect();
    popPanel();
}
