/*
 * Shows how many allies the player has, the limit and his tickets, and opens the pool to call
 * more. Both onShow and the notice of changed allies run refreshList, which empties the list of
 * posts and rewrites the figures. The select button and an unlocked post end in the same
 * clickOpenSelectSupport. A post cell draws itself from its SupportPostConfig row and the player's
 * office alone.
 */
#include "Game/Ui/MercenaryPanel/UiCountryWarSupportPanel.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"

static const RegisterUi<UiCountryWarSupportPanel> kRegistration(kUiCountryWarSupportPanel);

// Each entry ends the name of a widget in the layout, such as sp_hero_lock_state_transfer, so the
// spelling has to match the layout, "garrasion" included.
static constexpr const char* kHeroStates[] = { "transfer", "quarter", "moving", "mercenary", "lock", "guard",
    "garrasion", "escape", "developing", "deploy", "collect" };

// A higher number is a higher office, and an equal one is enough: a post that asks for 3 is locked
// for a player with 2 and open for one with 3.
static bool isLocked(const SupportPostConfig& post) { return player().attributes.officialType < post.official; }

static std::string officeOf(const SupportPostConfig& post) { return nameOfRow<OfficialTypeConfig>(post.official); }

// --- A post

void UiCountryWarSupportItem::onInit()
{
    bindPost();
    bind(lockMask, "lock_mask");
    bind(txtOfficial, "txt_official");
    for (const char* state : kHeroStates)
        getWidget(formatted("sp_hero_lock_state_%s", state))->setVisible(false);
}

void UiCountryWarSupportItem::setPostId(int number)
{
    post = number;
    refresh();
}

void UiCountryWarSupportItem::refresh()
{
    setAllVisible({ lockMask, imgTips }, false);
    // For a number without a row, as with the initial -1, only the mask and the tips are hidden
    // and no state is chosen.
    if (const auto* row = findConfig<SupportPostConfig>(post)) {
        setText(txtOfficial, officeOf(*row));
        showState(isLocked(*row) ? kLocked : kEmpty);
    }
}

void UiCountryWarSupportItem::handleHeroPostEvent() const
{
    const auto* row = findConfig<SupportPostConfig>(post);
    // The war is checked before the office, so outside it the player gets that message even on a
    // locked post.
    if (!requireWar(kNoSupportText) || !row)
        return;
    if (isLocked(*row))
        return showMessageWarnFormat(kPostTooLowFormat, officeOf(*row));
    UiCountryWarSupportPanel::clickOpenSelectSupport();
}

void UiCountryWarSupportListItem::refreshItems()
{
    for (UiCountryWarSupportItem* cell : cells)
        cell->refresh();
}

// --- The panel

void UiCountryWarSupportPanel::bindMembers()
{
    bindClose();
    bindClick(btnSelect, "btn_select", clickOpenSelectSupport);
    bindGrid(rows, "list_heros", [](UiCountryWarSupportItem* cell, int) { cell->hide(); }, { .gradual = true });
}

void UiCountryWarSupportPanel::onShow()
{
    observe(kSupportHeroesChanged, &UiCountryWarSupportPanel::onRefreshSupportHeros);
    refreshList();
}

void UiCountryWarSupportPanel::onRefreshSupportHeros()
{
    refreshList();
    for (UiCountryWarSupportListItem* row : rows->getVisibleRows())
        row->refreshItems();
}

void UiCountryWarSupportPanel::refreshList()
{
    if (!getRootNode())
        return;
    rows->setCount(0);
    btnSelect->setEnabled(true);
    refreshSupportInfo();
}

int UiCountryWarSupportPanel::calculateSupportHeroCount()
{
    // The handler's count is brought up to date by this call, so it has to come before the read.
    countryWar().collectSupportHeros();
    return countryWar().supportHeroCount;
}

void UiCountryWarSupportPanel::refreshSupportInfo()
{
    if (!getRootNode())
        return;
    calculateSelectLimit();
    setText(getWidget<engine::Text>("txt_select_count"), calculateSupportHeroCount());
    setText(getWidget<engine::Text>("txt_select_limit"), selectLimit);
    setText(getWidget<engine::Text>("txt_cost_consume"), 1);
    setText(getWidget<engine::Text>("txt_cost_amount"), supportTickets());
}

void UiCountryWarSupportPanel::clickOpenSelectSupport()
{
    // The panel opened next observes the pool's arrival and fills itself when it comes, so nothing
    // is handed over here.
    countryWar().requestCountrySupportPoolHeros();
    openPanel(kUiCountryWarSupportSelectPanel);
    beginWait();
}
