/*
 * Shows a category list and, next to it, one page at a time. Opening requests the invitations and
 * the activities; the activity answer rebuilds the categories for the current channel, picks the
 * first if none is chosen yet, and reloads its page. A tapped row takes the same path through
 * reloadPage, which hides the pages made so far, makes the wanted one on first use and redraws the
 * rows. A table ties each category type to a node name, a layout and a maker, and the same type is
 * the index into the array of pages.
 */
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"

#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ActivityPanel/ActivityNotices.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityAwardListPage.h"
#include "Game/Ui/ActivityPanel/UiActivityCategoryItem.h"
#include "Game/Ui/ActivityPanel/UiActivityConvertChargeGiftPage.h"
#include "Game/Ui/ActivityPanel/UiActivityDiscountChargeGiftPage.h"
#include "Game/Ui/ActivityPanel/UiActivityEverydayChargeGiftPage.h"
#include "Game/Ui/ActivityPanel/UiActivityGrowupFoundingPage.h"
#include "Game/Ui/ActivityPanel/UiActivityInviteGiftPage.h"
#include "Game/Ui/ActivityPanel/UiActivityMonthCardPage.h"
#include "Game/Ui/ActivityPanel/UiActivityServerBuffPage.h"
#include "Game/Ui/ActivityPanel/UiActivitySignAwardPage.h"
#include "Game/Ui/ActivityPanel/UiActivityWishGiftPage.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/LayoutFile.h"

static const RegisterUi<UiActivityPanel> kRegistration(kUiActivityPanel);

static constexpr float kTouchScale = 0.95f;
static constexpr int kPageZ = -1;

namespace {

// The maker is a plain function pointer, which lets the table be constexpr. Its lambda captures
// nothing, so it gets the kind back as an argument to read the layout and the type from.
struct PageKind {
    int type;
    const char* nodeName;
    const char* layout;
    UiActivityPage* (*make)(const PageKind& kind, engine::Node* node);
};

// For a category with a page class of its own, which names its layout in kLayout.
template <class Page> constexpr PageKind page(int type, const char* nodeName)
{
    return { type, nodeName, Page::kLayout, [](const PageKind& kind, engine::Node* node) -> UiActivityPage* {
                return UiBindComponent::make<Page>(node, kind.layout);
            } };
}

// One page class serves several categories here, so the layout comes from the table and the type
// is passed on to tell the page which activity it shows.
constexpr PageKind awardList(int type, const char* nodeName, const char* layout)
{
    return { type, nodeName, layout, [](const PageKind& kind, engine::Node* node) -> UiActivityPage* {
                return UiActivityAwardListPage::create(kind.type, node, kind.layout);
            } };
}

constexpr PageKind kPageKinds[] = {
    awardList(kActivityNewZone, "newzone_gift_page", "ui/activity/activityNewzoneGiftPage.csb"),
    awardList(kActivityFestivalLogin, "festival_login_gift_page", "ui/activity/activityFestivalLoginGiftPage.csb"),
    awardList(kActivityOnline, "online_gift_page", "ui/activity/activityOnlineGiftPage.csb"),
    awardList(kActivityGrowUpGift, "growup_gift_page", "ui/activity/activityGrowupGiftPage.csb"),
    awardList(kActivityTotalChargeGift, "total_charge_gift_page", "ui/activity/activityTotalChargeGiftPage.csb"),
    awardList(kActivityTotalChargeReal, "total_charge_real_page", "ui/activity/activityTotalChargeRealPage.csb"),
    awardList(kActivityDailyTotalCharge, "day_total_charge_page", "ui/activity/activityDayTotalChargePage.csb"),
    awardList(kActivityTotalConsume, "total_consume_gift_page", "ui/activity/activityTotalConsumeGiftPage.csb"),
    page<UiActivityGrowupFoundingPage>(kActivityGrowthFund, "growup_founding_page"),
    page<UiActivityEverydayChargeGiftPage>(kActivityEverydayCharge, "everyday_charge_gift_page"),
    page<UiActivityDiscountChargeGiftPage>(kActivityDiscount, "discount_charge_gift_page"),
    page<UiActivityInviteGiftPage>(kActivityInvitation, "invite_gift_page"),
    page<UiActivityConvertChargeGiftPage>(kActivityExchange, "convert_gift_page"),
    page<UiActivitySignAwardPage>(kCategorySignIn, "sign_award_page"),
    page<UiActivityServerBuffPage>(kCategorySubsidy, "server_buff_page"),
    page<UiActivityAnouncePage>(kCategoryAnnouncement, "server_announce_page"),
    page<UiActivityWishGiftPage>(kCategoryWish, "wish_gift_page"),
    page<UiActivityMonthCardPage>(kCategoryMonthCard, "month_card_page"),
};

} // namespace

void UiActivityPanel::loadUiTypeConfiguration()
{
    setStyle({ .adaptIPhoneX = true,
        .delayNewGuide = true,
        .sheets
        = { "ui/activity/activity2.plist", "ui/activity/activity_ext.plist", "ui/shopPanel/shopPanel.plist" } });
}

void UiActivityPanel::bindMembers()
{
    // pages is indexed by category type, so the build stops if its size and the number of types
    // drift apart.
    static_assert(kPages == kActivityCategories);
    // Starting without pages makes obtainPage build each one anew under the node that is bound
    // below.
    pages = {};
    categories.clear();
    bindClose();
    bind(pagesNode, "node_pages");
    bindAll(titles, { "txt_title_activity", "txt_title_welfare" });
    // A channel that was set before the widgets existed was only stored; now that the titles are
    // bound, its title can be shown.
    setChannel(channel);

    bindList(rows, "list_left",
        [this](UiActivityCategoryItem* row, int index) { fillCategory(row, categories[index]); },
        { .touchScale = kTouchScale });
    if (engine::Widget* slot = rows->getListView()->getItemModel())
        slot->setTouchEnabled(true);
    onRowChosen(rows->getListView(), [this](int index) {
        // An index of -1, or one past the end of the categories, is ignored.
        if (index >= 0 && index < std::ssize(categories))
            showCategoryPage(categories[index]);
    });

    auto* resources = bindPart<UiResourceItemNode>("res_bar");
    resources->setResType(0, kAwardMoney, kMerit, false);
    resources->setResType(1, kAwardMoney, kCoins, true);
    resources->setResType(2, kAwardMoney, kGold, true);
}

void UiActivityPanel::onShow()
{
    // The observers are registered before the requests go out, so that an answer finds its
    // listener.
    observeAnswer(kInvitationsArrived);
    observeAnswer(kActivitiesArrived, &UiActivityPanel::newActivityResponse);
    observe(kActivityAwarded, [](const S2CCommonAwardResult* result) { showAwardTips(result); });
    observe({ kWishesArrived, kPlayerAttributesChanged, kGrowthFundBought }, &UiActivityPanel::prepareCheckTips);
    player().requestInviteList();
    activities().requestNewActivity();
    beginWait();
}

void UiActivityPanel::setChannel(int newChannel)
{
    // Stored even while there are no widgets, for bindMembers to apply. A value other than the two
    // channels leaves the titles alone, since it has no entry there.
    channel = newChannel;
    if (getRootNode() && (channel == kActivities || channel == kAwards))
        showOneOf(titles, channel);
}

// --- Categories

void UiActivityPanel::newActivityResponse()
{
    categories = listCategories(channel, heldActivities());
    // The count is set only when it changes. With at least one category, the contents are redrawn
    // anyway by refreshRows at the end of reloadPage.
    if (const int count = static_cast<int>(categories.size()); count != rows->getCount()) {
        rows->setCount(count);
        rows->getListView()->setScrollBarEnabled(false);
    }
    if (categories.empty())
        return;
    // Closing resets the type to kNoType, so this holds for the first answer of an opening. A
    // later answer keeps the player's choice and redraws its page without animation.
    const bool isFirst = selectedType == kNoType;
    if (isFirst)
        selectedType = categories.front();
    reloadPage(selectedType, isFirst);
    endWait(); // the page may have begun another
    if (channel == kAwards)
        triggerNewGuide();
}

void UiActivityPanel::fillCategory(UiActivityCategoryItem* row, int type) const
{
    row->setType(type);
    // Auto-play gets this name from getSelectedActivityTypeName; type 3 gives activity_category_3.
    row->setName(formatted("activity_category_%d", type));
    row->setSelected(type == selectedType);
    row->setTipsVisible(hasCategoryDot(channel, type));
}

void UiActivityPanel::checkActivityTips()
{
    if (!getRootNode())
        return;
    // Just the rows in view are updated; fillCategory sets the dot of a row whenever it is filled.
    for (UiActivityCategoryItem* row : rows->getVisibleRows())
        row->setTipsVisible(hasCategoryDot(channel, row->getType()));
}

void UiActivityPanel::showCategoryPage(int type)
{
    // A tap on the category that is already shown neither reloads its page nor replays the
    // animation.
    if (!getRootNode() || type == selectedType)
        return;
    selectedType = type;
    reloadPage(type, true);
}

// --- Pages

void UiActivityPanel::reloadPage(int type, bool animate)
{
    // Runs before the page is obtained, so that reloading the current page also takes it through
    // hide and clearUi before it is shown again.
    clearAllPages();
    if (UiActivityPage* shown = obtainPage(type)) {
        // Auto-play presses the first widget of a name, hidden or not: the page that shows stands before the others.
        shown->getBoundNode()->setLocalZOrder(kPageZ - 1);
        shown->show();
        shown->refreshUi(animate);
    }
    // fillCategory marks the row whose type equals selectedType, so callers set selectedType
    // before they come here.
    rows->refreshRows();
}

void UiActivityPanel::clearAllPages()
{
    for (UiActivityPage* made : pages) {
        if (!made)
            continue;
        made->hide();
        made->clearUi();
        // Takes back the -2 of the page shown before, so that one page at most stands ahead of the
        // others at -1.
        made->getBoundNode()->setLocalZOrder(kPageZ);
    }
}

/// Null for a category without a page.
UiActivityPage* UiActivityPanel::obtainPage(int type)
{
    // A type missing from the table returns before it is used as an index into pages.
    const PageKind* kind = std::ranges::find(kPageKinds, type, &PageKind::type);
    if (kind == std::end(kPageKinds))
        return nullptr;
    // The layout is loaded only while the type has no page. If loading fails the entry stays null,
    // and reloadPage then shows nothing, as for a category without a page.
    if (engine::Node* node = pages[type] ? nullptr : engine::loadLayout(kind->layout)) {
        node->setName(kind->nodeName);
        pagesNode->addChild(node, kPageZ);
        hold(pages[type], keep(kind->make(*kind, node)));
    }
    return pages[type];
}

// --- For auto-play

std::string UiActivityPanel::getSelectedActivityTypeName() const
{
    const auto* row = getRootNode() ? rows->findRow(rows->getListView()->getSelectedIndex()) : nullptr;
    return row ? row->getName() : std::string();
}

std::string UiActivityPanel::getSignAwardRecieveAbleItemName() const
{
    // The cast relies on the page table, which makes a UiActivitySignAwardPage for this type. The
    // entry is null until that page is first shown.
    const auto* calendar = static_cast<const UiActivitySignAwardPage*>(pages[kCategorySignIn]);
    return calendar ? calendar->getSignAwardRecieveAbleItemName() : std::string();
}

const WishEntry* UiActivityPanel::getWishEntry(int slot) const
{
    // The cast holds for the same reason: the table pairs kCategoryWish with
    // UiActivityWishGiftPage.
    const auto* wishes = static_cast<const UiActivityWishGiftPage*>(pages[kCategoryWish]);
    return wishes ? wishes->getEntry(slot) : nullptr;
}
