/*
 * Shows a help book: a tree of chapter headers and entries beside a page built for the chosen
 * entry. The opener picks a group and an item, directly or through a panel's name; the tabs are
 * then rebuilt from the table, folded, placed and marked, and marking the tabs also fills the
 * page. Clicks on tabs come back through onclickTab and run the same steps without rebuilding the
 * tree. All of this reads currentGroup and currentItem, so these must be set before a refresh.
 */
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"

#include "Game/Data/HelpTables.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookTabItem.h"
#include "Game/Ui/HelpPanel/HelpTexts.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/Sprite.h"

static const RegisterUi<UiGameBookPanel> kRegistration(kUiGameBookPanel);

static constexpr int kHeaderGap = 2; // it counts in the tree's height, but lies at its bottom

void UiGameBookPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgDim, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiGameBookPanel::bindMembers()
{
    bindClose();
    // The empty handler makes clicks on this area do nothing, and kNoSound keeps them silent.
    bindClick("layout_touch", [] { }, kNoSound);
    bind(tree, "scroll_tab");
    tree->setScrollBarEnabled(true);
    bind(page, "listview");
    HelperUtils::enableListViewScrollBar(page);
}

void UiGameBookPanel::setUiKind(int uiKind, int location)
{
    const std::string name = HelperUtils::getUiNameByKind(uiKind);
    // The first row that matches both name and location wins. Without a match nothing is built and
    // the selection stays as it was.
    for (const GameBookUiConfig* row : allConfigs<GameBookUiConfig>())
        if (row->uiName == name && row->uiLocation == location)
            return showGameBook(row->showBookGroup, row->showBookStage);
}

void UiGameBookPanel::showGameBook(int group, int item)
{
    // The choice is stored before the check, so it is kept even when the tree cannot be built.
    // Note that findConfig takes the item first and the group second.
    currentGroup = group;
    currentItem = item;
    if (!getRootNode() || !findConfig<GameBookConfig>(item, group))
        return;
    initTabData();
    // Folding comes first, then marking, which also loads the page.
    refreshTabShowState(true);
    refreshTabClickState();
}

// --- The tree

void UiGameBookPanel::initTabData()
{
    // The list is emptied first because the tree owns the tabs: once its children are removed,
    // these pointers must not be used.
    tabs.clear();
    tree->removeAllChildren();
    for (const GameBookConfig* row : allConfigs<GameBookConfig>())
        tree->addChild(tabs.emplace_back(UiGameBookTabItem::create(*row)));
}

static bool isHeader(const UiGameBookTabItem& tab) { return tab.getItemType() == UiGameBookTabItem::kHeader; }

static bool isOfGroup(const UiGameBookTabItem& tab, int group)
{
    // A tab without a row belongs to no group. Callers rely on this check to read the row
    // afterwards without testing it for null.
    return tab.getGameBookConfig() && tab.getGameBookConfig()->group == group;
}

bool UiGameBookPanel::isOfCurrentGroup(const UiGameBookTabItem& tab) const { return isOfGroup(tab, currentGroup); }

/// Tabs are hidden, never removed: this runs inside the click of one.
void UiGameBookPanel::refreshTabShowState(bool open)
{
    for (UiGameBookTabItem* tab : tabs) {
        // With open false no tab is unfolded, so the headers alone stay visible. With open true
        // the entries of the current group join them.
        const bool isUnfolded = open && isOfCurrentGroup(*tab);
        tab->setItemOpen(isHeader(*tab) && isUnfolded);
        tab->setItemShow(isHeader(*tab) || isUnfolded);
    }
    updateTabListView(open);
}

// Adds up the headers and, when open, the entries of the group. With 5 headers of 60 and 3 open
// entries of 50 this gives 5 * 62 + 150 = 460.
int UiGameBookPanel::getTabInnerContainerHeight(int group, bool open) const
{
    int height = 0;
    for (const UiGameBookTabItem* tab : tabs) {
        if (isHeader(*tab))
            height += tab->getItemHeigh() + kHeaderGap;
        else if (open && isOfGroup(*tab, group))
            height += tab->getItemHeigh();
    }
    // Never less than the visible height, so a short tree still fills its view; in a view of 600
    // the 460 above becomes 600. The clamp in updateTabListView needs this too, as its lower bound
    // must not exceed 0.
    return std::max(height, static_cast<int>(tree->getContentSize().height));
}

// Walks down from the top of the container, taking off the height of what lies above the chosen
// tab and of that tab itself, so the result is near its bottom edge. Heights are measured upwards
// from the container's bottom.
int UiGameBookPanel::getClickTabItemPosY(bool open) const
{
    int y = getTabInnerContainerHeight(currentGroup, open);
    for (const UiGameBookTabItem* tab : tabs) {
        if (isHeader(*tab)) {
            y -= tab->getItemHeigh() + kHeaderGap;
        } else if (isOfCurrentGroup(*tab)) {
            const int item = tab->getGameBookConfig()->itemId;
            // In an open group the entries up to the chosen one count, and the walk ends there. In
            // a folded group it ends after the first entry, one entry's height below the group's
            // header.
            if (!open || item <= currentItem)
                y -= tab->getItemHeigh();
            if (!open || item == currentItem)
                break;
        }
    }
    return y;
}

void UiGameBookPanel::updateTabListView(bool open)
{
    static constexpr int kRoomAbove = 120; // the chosen tab
    const int height = getTabInnerContainerHeight(currentGroup, open);
    // Both old values must be read before the container is resized below, since they tell where
    // the player had scrolled to.
    const auto heightBefore = static_cast<int>(tree->getInnerContainerSize().height);
    const auto scrolledBefore = static_cast<int>(tree->getInnerContainerPosition().y);
    // Visible tabs are stacked from the top down. Hidden ones are skipped and take no room, so
    // folding a group closes the space it filled.
    for (int y = height; UiGameBookTabItem * tab : tabs) {
        if (!tab->getItemShow())
            continue;
        y -= tab->getItemHeigh();
        // With the anchor at the bottom left corner, y is the tab's lower edge, which is why its
        // height is taken off first.
        tab->setAnchorPoint({});
        tab->setPositionY(static_cast<float>(y));
    }
    tree->setInnerContainerSize({ tree->getInnerContainerSize().width, static_cast<float>(height) });

    const auto view = static_cast<int>(tree->getContentSize().height);
    // sameTop keeps the container's top edge where it was on the screen, so the tree does not jump
    // when its height changes. With 800 before, 1000 now and a scroll of -200 it is 800 - 1000 -
    // 200 = -400: the top edge lies at 600 both times.
    const int chosen = getClickTabItemPosY(open), sameTop = heightBefore - height + scrolledBefore;
    // An old position of 0, which a new tree also has when it does not scroll, places the chosen
    // tab's lower edge kRoomAbove below the top of the view. For a view of 600 and a chosen
    // position of 700 that is 600 - 700 - 120 = -220.
    const int target = scrolledBefore == 0 ? view - chosen - kRoomAbove : chosen + sameTop < 0 ? chosen : sameTop;
    // view - height shows the top of the tree and 0 its bottom; the clamp keeps the container from
    // leaving a blank strip at either end.
    tree->setInnerContainerPosition({ 0, static_cast<float>(std::clamp(target, view - height, 0)) });
}

void UiGameBookPanel::onclickTab(const UiGameBookTabItem* tab)
{
    const GameBookConfig* row = tab->getGameBookConfig();
    if (!getRootNode() || !row)
        return;
    // A second click on the current group's header folds or unfolds it and leaves the marked entry
    // and the page alone.
    if (isHeader(*tab) && row->group == currentGroup)
        return refreshTabShowState(!tab->getItemOpen());
    currentGroup = row->group;
    // The header of another group selects its item 1, so item numbers within a group are expected
    // to start there.
    currentItem = isHeader(*tab) ? 1 : row->itemId;
    // The group must be set by now, as it decides what is unfolded. An entry can be clicked only
    // while its group is open, so it needs no new layout.
    if (isHeader(*tab))
        refreshTabShowState(true);
    refreshTabClickState();
}

void UiGameBookPanel::refreshTabClickState()
{
    // Two tabs end up marked: the header of the current group and the chosen entry. The group test
    // comes first and also guarantees that the row is not null.
    for (UiGameBookTabItem* tab : tabs)
        tab->selectItem(isOfCurrentGroup(*tab) && (isHeader(*tab) || tab->getGameBookConfig()->itemId == currentItem));
    refreshContentPage();
}

// --- The page

void UiGameBookPanel::refreshContentPage()
{
    // An unknown pair leaves the old page standing, because the items are removed only after this
    // check.
    const auto* row = findConfig<GameBookConfig>(currentItem, currentGroup);
    if (!row)
        return;
    page->removeAllItems();
    // Type 0 assembles the page from lines of the content table; other types load a finished
    // layout.
    if (row->type == 0)
        showContentPageByCSV(row->contentGroup);
    else
        showContentPageByCSB(row->layout);
    page->doLayout();
    page->jumpToTop();
}

void UiGameBookPanel::showContentPageByCSB(const std::string& path)
{
    UiComponent* content = UiComponent::create(path);
    // The old items are gone by now, so a layout that fails to load leaves the page empty.
    if (!content || !content->getRootNode())
        return;
    // The component takes over its root's size, which the list needs to give the item its room.
    content->setContentSize(content->getRootNode()->getContentSize());
    page->appendItem(content);
}

void UiGameBookPanel::showContentPageByCSV(int contentGroup)
{
    enum TitleType { kTitle, kBullet, kBody };
    static constexpr int kFirstTitleGap = 20, kTitleGap = 38, kParagraphGap = 15;
    bool hasTitle = false, followsBody = false;
    // Lines are added in table order. Lines of other groups or of unknown title types are skipped
    // without touching the two flags, so they do not affect the spacing.
    for (const GameBookContentConfig* line : allConfigs<GameBookContentConfig>()) {
        if (line->group != contentGroup || line->titleType < kTitle || line->titleType > kBody)
            continue;
        if (line->titleType == kTitle) {
            // The exchange reads the flag and sets it in one step, so the first title gets the
            // small gap and later ones the large gap.
            addContentGap(std::exchange(hasTitle, true) ? kTitleGap : kFirstTitleGap);
            addSectionTitle(line->content);
        } else {
            // A bullet always gets a gap; body text gets one unless it continues body text. Title,
            // body, body, bullet, title therefore have gaps of 20, 15, none, 15 and 38 before
            // them.
            if (line->titleType == kBullet || !followsBody)
                addContentGap(kParagraphGap);
            addParagraph(line->content, line->titleType == kBullet);
        }
        followsBody = line->titleType == kBody;
    }
}

engine::Widget* UiGameBookPanel::addPageItem(float height)
{
    engine::Layout* item = engine::Layout::create();
    // The height is fixed here, so callers measure their content before they ask for an item. Gaps
    // are such items without children.
    item->setContentSize({ std::trunc(page->getContentSize().width), height });
    page->appendItem(item);
    return item;
}

void UiGameBookPanel::addContentGap(int height) { addPageItem(static_cast<float>(height)); }

void UiGameBookPanel::addSectionTitle(const std::string& title)
{
    engine::Sprite* ribbon = engine::Sprite::create();
    // The frame must be set before the height is read, because it gives the sprite its size.
    ribbon->setSpriteFrame("GB_Bg_Title_0.png");
    const float height = ribbon->getContentSize().height;
    ribbon->setAnchorPoint({ 0, 0.5f });
    ribbon->setPosition(24, height / 2);
    addPageItem(height)->addChild(ribbon);

    auto* label = engine::BitmapText::create(title, "image/font/fnt_Ui_GameBook.fnt");
    label->setAnchorPoint({ 0, 0.5f });
    label->setScale(0.55f);
    label->setPosition(5, height / 2 + 3);
    // The label is a child of the ribbon, so its position counts from the ribbon's corner and not
    // from the page's.
    ribbon->addChild(label);
}

void UiGameBookPanel::addParagraph(const std::string& text, bool isBullet)
{
    static constexpr engine::Color kBulletColor = kPaleBlue, kBodyColor = kDimBlue;
    // The text starts at x = 56, so taking 90 off the width leaves 34 free on the right.
    RichTextEx* label
        = createHelpLine(text, isBullet ? kBulletColor : kBodyColor, std::trunc(page->getContentSize().width - 90));
    const float height = std::trunc(label->getContentSize().height);
    label->setPosition(56, height);
    // The 5 extra units separate body lines that follow each other without a gap item.
    engine::Widget* item = addPageItem(height + 5);
    item->addChild(label);
    if (isBullet)
        item->addChild(createBullet({ 26, height }));
}
