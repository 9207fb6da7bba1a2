/*
 * Lets the player choose a portrait that his rank unlocks and pay gold to wear it.
 * refreshPortraits fills the grid from portraitIds and selects the one he wears; a tap on a cell
 * goes to onPortraitTypeSelectd, which keeps the choice in selectedId, redraws the cells and
 * updates the preview. Confirming asks for the price and sends the request, and the panel closes
 * when the change is reported. Cells hold no selection of their own: fillCell derives it from
 * selectedId.
 */
#include "Game/Ui/NationPanel/UiNationPeeragePortraitSetPanel.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "engine/store/Settings.h"

static const RegisterUi<UiNationPeeragePortraitSetPanel> kRegistration(kUiNationPeeragePortraitSetPanel);

// The same price is shown on the panel, checked against the player's gold and named in the
// question.
static constexpr int kPrice = 10;
static constexpr int kColumns = 4;

/// One portrait with the rank that unlocks it.
class UiNationPeeragePortraitSetSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeeragePortraitSetSingleItem.csb";
    using ClickCallback = std::function<void(UiNationPeeragePortraitSetSingleItem* cell)>;

    void onInit() override
    {
        bind(fntLevel, "fnt_peerage_level");
        bind(fntName, "fnt_peerage_name");
        bind(imgPortrait, "img_type");
        bind(imgSelected, "img_selected");
        // A copy of the callback is called, because the tap redraws the rows and fillCell then
        // assigns onClick anew while it is still running.
        bindTouchArea("layout_touch", [this] { callCopy(onClick, this); }, kClickSound);
        setSelected(false);
    }

    void refreshUi(int portraitId)
    {
        const auto* portrait = findConfig<PeeragePortraitConfig>(portraitId);
        if (!portrait)
            return;
        portraitType = portraitId;
        setText(fntLevel, portrait->peerage);
        setText(fntName, nameOfRow<PeerageConfig>(portrait->peerage));
        showFile(imgPortrait, portrait->iconF);
        // Portraits above the player's rank are grey but still take taps, which bring the warning
        // in onPortraitTypeSelectd.
        HelperUtils::setSpriteGray(getBoundNode(), nation::own().peerage < portrait->peerage);
    }

    void setSelected(bool isSelected) { imgSelected->setVisible(isSelected); }
    void setClickEvent(const ClickCallback& callback) { onClick = callback; }
    int getPortraitType() const { return portraitType; }

private:
    engine::BitmapText* fntLevel = nullptr;
    engine::BitmapText* fntName = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::Node* imgSelected = nullptr;
    ClickCallback onClick;
    int portraitType = -1;
};

// One row of the grid. The size of cells must agree with the item_%d widgets in the layout and
// with kColumns, by which scrollToPortrait counts rows.
class UiNationPeeragePortraitSetListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeeragePortraitSetListItem.csb";
    void onInit() override { bindParts(cells, "item_%d"); }

    std::array<UiNationPeeragePortraitSetSingleItem*, kColumns> cells {};
};

void UiNationPeeragePortraitSetPanel::bindMembers()
{
    // Forgets the choice of an earlier opening, so refreshPortraits starts from the portrait now
    // worn.
    selectedId = -1;
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    bindClick(btnConfirm, "btn_confirm", [this] { onClickedBtn(kConfirm); });
    bind(imgPreview, "img_role_avatar");
    setText(getWidget<engine::Text>("txt_consume_gold"), kPrice);
    bindGrid(
        rows, "list_items", [this](UiNationPeeragePortraitSetSingleItem* cell, int index) { fillCell(cell, index); });
}

void UiNationPeeragePortraitSetPanel::onShow()
{
    // Opening the panel switches this tip off for good; the flush stores that at once.
    engine::settings::setBool("PEERAGEPORTRAIT_TIPS", false);
    engine::settings::flush();
    refreshPortraits();
    observe(kPlayerPortraitChanged, &UiNationPeeragePortraitSetPanel::onRecvPortraitChangeResult);
}

void UiNationPeeragePortraitSetPanel::fillCell(UiNationPeeragePortraitSetSingleItem* cell, int index)
{
    cell->refreshUi(portraitIds[static_cast<size_t>(index)]);
    // Compared after refreshUi, which gives the cell its new portrait id; before it, a reused cell
    // would still have the old one.
    cell->setSelected(cell->getPortraitType() == selectedId);
    cell->setClickEvent([this](auto* tapped) { onPortraitTypeSelectd(tapped->getPortraitType()); });
}

void UiNationPeeragePortraitSetPanel::refreshPortraits()
{
    if (!getRootNode())
        return;
    // The ids must be complete before setCount, as fillCell reads them by index while the rows are
    // made.
    portraitIds.clear();
    for (const PeeragePortraitConfig* portrait : nations().getPeeragePortraits())
        portraitIds.push_back(portrait->id);
    rows->setCount(static_cast<int>(portraitIds.size()));
    if (portraitIds.empty())
        return;
    // A choice already made survives a refresh; at the opening, with -1, the worn portrait is
    // taken.
    const int current = selectedId < 0 ? player().role.portraitId : selectedId;
    if (findConfig<PeeragePortraitConfig>(current))
        scrollToPortrait(current);
    onPortraitTypeSelectd(current);
}

/// The id stands for the place: the table counts its portraits one by one.
void UiNationPeeragePortraitSetPanel::scrollToPortrait(int portraitId)
{
    engine::ListView* list = rows->getListView();
    const float view = list->getContentSize().height, way = list->getInnerContainerSize().height - view;
    // A list no taller than its view cannot scroll, and way would be an invalid divisor below.
    if (way <= 0 || !list->getItem(0))
        return;
    // Portrait 9 gives (9 + 1) / 4 = 2 rows above it. With rows 100 high, a view of 300 and a way
    // of 400, y is 200 and the jump goes to (200 - 150) * 100 / 400 = 12.5 percent, which puts y
    // in the middle of the view. Near either end the clamp holds it within 0 and 100.
    const int rowsAbove = (portraitId + 1) / kColumns;
    const float y = std::trunc(list->getItem(0)->getContentSize().height * static_cast<float>(rowsAbove));
    list->jumpToVerticalPercent(std::clamp((y - view / 2) * 100 / way, 0.f, 100.f));
}

void UiNationPeeragePortraitSetPanel::onPortraitTypeSelectd(int portraitId)
{
    static constexpr int kLockedText = 139;
    const auto* portrait = findConfig<PeeragePortraitConfig>(portraitId);
    if (!portrait || !getRootNode())
        return;
    // A locked portrait only brings the warning; the earlier choice, its mark and the preview
    // stay.
    if (nation::own().peerage < portrait->peerage)
        return showMessageWarn(kLockedText);
    // Must be set before the rows are redrawn, since fillCell compares each cell with it to move
    // the mark.
    selectedId = portraitId;
    rows->refreshRows();
    refreshUi(portraitId);
    // The portrait already worn cannot be bought again, so the button is disabled right after an
    // opening too.
    btnConfirm->setEnabled(portraitId != player().role.portraitId);
}

void UiNationPeeragePortraitSetPanel::refreshUi(int portraitId)
{
    if (const auto* portrait = getRootNode() ? findConfig<PeeragePortraitConfig>(portraitId) : nullptr)
        showFile(imgPreview, portrait->iconF);
}

void UiNationPeeragePortraitSetPanel::onClickedBtn(int button)
{
    if (button == kClose)
        close();
    else if (button == kConfirm && selectedId != -1)
        askToChange();
}

void UiNationPeeragePortraitSetPanel::askToChange() const
{
    static constexpr int kQuestionText = 958, kTooLittleGoldText = 1143;
    if (nation::own().gold < kPrice)
        return showMessageWarn(kTooLittleGoldText);
    // The chosen id is captured by value, so the request carries the portrait the question was
    // asked about even if the selection changes meanwhile.
    showMessageConsumeEconomyBoxWithText(
        gameText(kQuestionText), kAwardMoney, kGold, kPrice, [portraitId = selectedId](UiTemplate*) {
            beginWait();
            nations().requestPeerageChangePortrait(portraitId);
        });
}

/// Without a record the new portrait itself has come. The result of a guild's request uses the message too.
void UiNationPeeragePortraitSetPanel::onRecvPortraitChangeResult(const S2CCommonResult* answer)
{
    static constexpr int kChangeRequest = 312, kChangedText = 1026;
    // An answer to another request is dropped before endWait, so it cannot end the wait of this
    // panel.
    if (answer && answer->requestId != kChangeRequest)
        return;
    endWait();
    // A refusal ends the wait but keeps the panel open, with the choice still standing.
    if (answer && answer->result != 0)
        return;
    showMessageWarn(kChangedText);
    close();
}
