/*
 * Lists where a hero's souls or an item's pieces can be had, with how many the player holds. The
 * base panel binds the shared widgets and builds the rows; the two derived panels look up their
 * subject in the tables and the bag and pass it on as a Subject. Control runs from showType to the
 * derived refresh and on to showSubject. Nothing here observes the bag, so the numbers stay until
 * the next refresh.
 */
#include "Game/Ui/HandBookPanel/HandBookCells.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookGetWayListItem.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHandBookHeroGetWayPanel> kHeroWays(kUiHandBookHeroGetWayPanel);
static const RegisterUi<UiHandBookItemGetWayPanel> kItemWays(kUiHandBookItemGetWayPanel);

static constexpr int kLowestRareStar = 2;
static constexpr int kIconFrame = 5; // of a cell

void UiHandBookGetWayPanel::bindWays(std::string_view rareNoteName)
{
    // Binding forgets the type, so showType has to name it afterwards.
    shownType = -1;
    bindClose();
    bind(txtName, "txt_name");
    bind(txtWholes, "txt_cost");
    bind(txtParts, "txt_has");
    bind(rareNote, rareNoteName);
    bind(list, "listItems");
    HelperUtils::enableListViewScrollBar(list);
}

void UiHandBookGetWayPanel::onClickedBtn(int button)
{
    if (button != 0)
        return;
    playSound(stackUi ? kClickSound : kNoSound);
    closeWithAniamtionIfPosssible();
}

void UiHandBookGetWayPanel::showType(int type)
{
    shownType = type;
    // Without a root node there are no widgets to fill, so the type is merely noted.
    if (getRootNode())
        refresh();
}

/// Stages that can be fought come first, then those that can tomorrow, then the others; then the shops.
void UiHandBookGetWayPanel::showSubject(const Subject& subject)
{
    using Row = UiHandBookGetWayListItem;
    setText(txtName, subject.name);
    setText(txtWholes, subject.wholes);
    setText(txtParts, formatted("%d/%d", subject.parts, subject.neededParts));
    rareNote->setVisible(subject.star >= kLowestRareStar);

    // The rows are made before they enter the list, because a row knows its status, the key for
    // sorting, after setInfo has run.
    std::vector<Row*> stages;
    for (const DropPieceDuplicateInfo& drop : subject.stages)
        stages.emplace_back(makeComponent<Row>())->setInfo(drop, {});
    // False sorts before true. An open stage gives (false, true), an exhausted one (true, false),
    // and a locked one or an entry without a stage (true, true), which puts them in that order.
    sortBy(stages, [](const Row* row) {
        return std::tuple(row->getStatus() != Row::kOpenStage, row->getStatus() != Row::kExhaustedStage);
    });
    // Clears all earlier rows, so anything extra, such as the card draw, must be appended after
    // showSubject.
    list->removeAllItems();
    for (Row* row : stages)
        list->appendItem(row);
    // Numbers of 0 or less in the table stand for no station and get no row.
    for (const int station : subject.stations)
        if (station > 0)
            appendRow()->setDropStation(station);
}

UiHandBookGetWayListItem* UiHandBookGetWayPanel::appendRow()
{
    auto* row = makeComponent<UiHandBookGetWayListItem>();
    list->appendItem(row);
    return row;
}

// --- Souls

void UiHandBookHeroGetWayPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur }); }

void UiHandBookHeroGetWayPanel::bindMembers()
{
    bindWays("txt_has_soul");
    // A second widget that closes the panel, besides the default one.
    bindClose("bg");
    bindPart(icon, "icon_head");
    icon->gotoFrame(kIconFrame);
}

void UiHandBookHeroGetWayPanel::refresh()
{
    const auto* hero = findConfig<HeroConfig>(shownType);
    if (!hero)
        return;
    const SoulEntry* souls = heroBag().getSoulEntryByHeroType(shownType);
    icon->setHeroPieceId(shownType);
    // Here wholes counts the heroes of this type in the bag, so two copies give 2, while parts
    // counts loose souls and is 0 when the bag has no entry for them.
    showSubject({ .name = hero->name,
        .star = hero->star,
        .wholes = static_cast<int>(std::ranges::count(heroBag().heroList, shownType, &HeroEntry::heroType)),
        .parts = souls ? souls->count : 0,
        .neededParts = hero->soul,
        .stages = hero->dropStageId,
        .stations = hero->dropStation });
    // Added last, so the card draw stands below the stages and shops.
    if (hero->appear == 1 && hero->breed == 0)
        appendRow()->setDrawCardStation();
}

void openWaysToSouls(int heroType)
{
    // Panels above an open ways panel are closed first, so that it isn't left covered when it gets
    // its new hero.
    closePanelsAbove(kUiHandBookHeroGetWayPanel);
    openPanel(&UiHandBookHeroGetWayPanel::setSoulType, heroType);
}

// --- Pieces

void UiHandBookItemGetWayPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiHandBookItemGetWayPanel::bindMembers()
{
    bindWays("txt_has_piece");
    bind(txtNoWay, "txt_no_get_way");
    bindPart(icon, "icon_head");
    icon->gotoFrame(kIconFrame);
}

void UiHandBookItemGetWayPanel::refresh()
{
    if (const auto* item = findConfig<ItemConfig>(shownType)) {
        const PieceEntry* pieces = itemBag().getPieceEntryByPieceType(shownType);
        icon->setItemPieceId(shownType);
        // As for heroes, wholes counts complete items of this type and parts the loose pieces.
        showSubject({ .name = item->name,
            .star = item->star,
            .wholes = static_cast<int>(std::ranges::count(itemBag().items, shownType, &ItemEntry::itemType)),
            .parts = pieces ? pieces->count : 0,
            .neededParts = item->needs,
            .stages = item->dropStageId,
            .stations = item->dropStation });
    }
    // Asked after the rows are in, and outside the condition, so that an unknown type also gets
    // the note if the list is empty.
    txtNoWay->setVisible(list->getItemCount() == 0);
}
