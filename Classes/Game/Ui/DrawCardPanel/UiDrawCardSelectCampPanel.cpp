/*
 * Shows the camp flags in rows and lets the player choose at most one. The panel's selectedCamp
 * holds the choice, and the list's fill callback paints each flag from it. A tapped flag first has
 * the panel clear the old choice, then marks itself and reports its camp back through onSelected.
 * Nothing leaves the panel before the confirm button, which sends, stores and passes on the
 * choice.
 */
#include "Game/Ui/DrawCardPanel/UiDrawCardSelectCampPanel.h"

#include "Game/Data/HeroNames.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDrawCardSelectCampPanel> kRegistration(kUiDrawCardSelectCampPanel);

// The position of a name is the camp's number, the same that goes to the server, so a new one
// belongs at the end. Number 0 counts too, which makes 11 entries in the list.
static constexpr const char* kCampNames[]
    = { "none", "qi", "chu", "qin", "yan", "zhao", "wei", "han", "wu", "yue", "zhou" }; // in their flags' names
static constexpr int kCamps = std::size(kCampNames);
static constexpr int kClearedFrame = 0, kPlainFrame = 5, kSelectedFrame = 10;
static constexpr int kClose = 0, kConfirm = 1;

// --- A flag

void UiDrawCardSelectCampListSingleItem::onInit()
{
    bind(imgFlag, "img_flag");
    bind(sprSelected, "spr_selected");
    bindOptional(txtCamp, "txt_camp");
    bindTouchArea("layout_touch", [this] { toggle(); });
    sprSelected->setVisible(false);
    gotoFrameAndPause(kPlainFrame);
}

void UiDrawCardSelectCampListSingleItem::setCampType(int number)
{
    // The raw number is kept even when it is out of range; only the picture falls back to the flag
    // of no camp. With 11 names, 10 shows "zhou" while 11 and -1 show "none".
    camp = number;
    const bool isCamp = camp > 0 && camp < kCamps;
    showFrame(imgFlag, formatted("drawCardPanel/hero_camp_flag_%s.png", kCampNames[isCamp ? camp : 0]));
    if (txtCamp)
        setText(txtCamp, isCamp ? nameIn(g_HeroCountryNames, camp) : "");
    gotoFrameAndPause(kPlainFrame);
}

void UiDrawCardSelectCampListSingleItem::clear()
{
    camp = -1;
    gotoFrameAndPause(kClearedFrame);
}

void UiDrawCardSelectCampListSingleItem::setSelected(bool on)
{
    selected = on;
    gotoFrameAndPause(on ? kSelectedFrame : kPlainFrame);
}

void UiDrawCardSelectCampListSingleItem::reset()
{
    setSelected(false);
    itemIndex = -1;
}

void UiDrawCardSelectCampListSingleItem::toggle()
{
    // Read before the clearing, which repaints the rows and would make a marked flag look
    // unmarked. A second tap on the chosen flag therefore leaves selectedCamp at -1 and runs no
    // callback.
    const bool wasSelected = isSelected();
    openPanel(&UiDrawCardSelectCampPanel::clearAllSelection);
    setSelected(!wasSelected);
    if (!wasSelected)
        callCopy(onSelected, camp);
}

// --- A row

void UiDrawCardSelectCampListItem::setItemIndex(int row)
{
    UiComponent::setItemIndex(row);
    if (row < 0)
        return onClose();
    // Flags are numbered across the rows: with six to a row, row 1 starts at 6.
    for (int index = row * static_cast<int>(cells.size()); UiDrawCardSelectCampListSingleItem * flag : cells)
        flag->setItemIndex(index++);
}

void UiDrawCardSelectCampListItem::onClose()
{
    for (UiDrawCardSelectCampListSingleItem* flag : cells)
        flag->reset();
}

// --- The panel

void UiDrawCardSelectCampPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiDrawCardSelectCampPanel::bindMembers()
{
    // Binding forgets the former choice and callback, so both must be set after the panel has been
    // bound.
    selectedCamp = -1;
    onConfirm = nullptr;
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    bindClick("btn_confirm", [this] { onClickedBtn(kConfirm); });
    const auto fill = [this](UiDrawCardSelectCampListSingleItem* flag, int camp) {
        flag->setCampType(camp);
        flag->setSelected(camp == selectedCamp);
        flag->setOnSelectedEvent([this](int chosen) { selectedCamp = chosen; });
    };
    bindGrid(rows, "list_items", fill, { .gradual = true, .emptyNote = "node_none_page" });
}

void UiDrawCardSelectCampPanel::setSelectedCamp(int camp)
{
    selectedCamp = camp;
    refreshCampList();
}

void UiDrawCardSelectCampPanel::clearAllSelection()
{
    selectedCamp = -1;
    if (getRootNode())
        rows->refreshRows();
}

void UiDrawCardSelectCampPanel::refreshCampList()
{
    if (getRootNode())
        rows->setCount(kCamps);
}

void UiDrawCardSelectCampPanel::onClickedBtn(int button)
{
    // Without a callback, confirming only closes. Otherwise savedCamp is updated first, so that
    // the callback already finds the new camp there; -1 is passed on like any other choice.
    if (button == kConfirm && onConfirm) {
        heroBag().requestDrawSaveSearch(selectedCamp);
        player().drawCard.savedCamp = selectedCamp;
        callCopy(onConfirm, selectedCamp);
    }
    if (button == kClose || button == kConfirm)
        close();
}
