/*
 * Shows the posts on which the player hires out heroes, and the award for the hires. onShow asks
 * for the posts, and the answer sizes the list, so that each cell looks up its post by number in
 * the handler's list and shows it as locked, empty or posted. Tapping a post opens the hero
 * selection, while the cancel and receive buttons send requests. The cells keep no post data of
 * their own, only the number.
 */
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenaryPanel.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenarySelectPanel.h"

static const RegisterUi<UiCountryWarMercenaryPanel> kRegistration(kUiCountryWarMercenaryPanel);

static constexpr int kWasHiredText = 335, kNothingEarnedText = 1144, kLowPeerageFormat = 452;
static constexpr int kAwardOfHire = 33; // of the constants

static std::span<const MercenaryPostEntry> posts() { return countryWar().mercenaryPosts; }
// Post numbers start at 1 and the list at 0: with 3 posts, number 3 gives element 2, while 0, 4
// and the initial -1 give null. The pointer leads into the handler's list, so it should not be
// kept.
static const MercenaryPostEntry* findPost(int post)
{
    return post >= 1 && post <= std::ssize(posts()) ? &posts()[post - 1] : nullptr;
}
static const MercenaryPostConfig* findRow(int post)
{
    return findPost(post) ? findConfig<MercenaryPostConfig>(post) : nullptr;
}

// --- A post

void UiCountryWarMercenaryItem::onInit()
{
    bindPost();
    bind(txtLevel, "txt_level");
    bind(txtCount, "txt_count");
    bind(txtRank, "txt_rank");
    bindClick("btn_cancel", [this] { takeHeroOff(); });
}

void UiCountryWarMercenaryItem::setSlotID(int number)
{
    post = number;
    refresh();
}

void UiCountryWarMercenaryItem::refresh()
{
    imgTips->setVisible(false);
    const MercenaryPostConfig* row = findRow(post);
    if (!row)
        return;
    // findRow gives a row only for a number that findPost accepts, so this pointer cannot be null
    // here.
    const MercenaryPostEntry& entry = *findPost(post);
    // A true result means that the player's peerage is enough. The lock is tested first, so a post
    // that is out of reach shows as locked whatever its entry holds.
    if (!player().isPeerageLimit(row->peerage)) {
        setText(txtRank, nameOfRow<PeerageConfig>(row->peerage));
        showState(kLocked);
    } else if (entry.heroId <= 0) {
        showState(kEmpty);
    } else if (showOwnHero(entry.heroId)) {
        setText(txtCount, borrowCountText(entry.borrowCount));
        showState(kPosted);
    }
}

void UiCountryWarMercenaryItem::handleHeroPostEvent() const
{
    const MercenaryPostConfig* row = findRow(post);
    if (!requireWar(kNoHiringText) || !row)
        return;
    if (!player().isPeerageLimit(row->peerage))
        return showMessageWarnFormat(kLowPeerageFormat, nameOfRow<PeerageConfig>(row->peerage));
    openPanel(&UiCountryWarMercenarySelectPanel::setMercenarySlotId, int { post });
}

void UiCountryWarMercenaryItem::takeHeroOff() const
{
    const MercenaryPostEntry* entry = findPost(post);
    if (!entry || entry->heroId <= 0)
        return;
    // A hero who has been hired at least once stays on the post, and no request is sent for him.
    if (entry->borrowCount != 0)
        return showMessageWarn(kWasHiredText);
    beginWait();
    countryWar().requestCountryMercenaryRemoveHero(post);
}

// --- The panel

static void collectAward()
{
    // The hires of all posts are added up, so one hired hero is enough for the request to go out.
    if (UiCountryWarMercenaryPanel::getBorrowCount() == 0)
        return showMessageWarn(kNothingEarnedText);
    beginWait();
    countryWar().requestCountryMercenaryGetAward();
}

int UiCountryWarMercenaryPanel::getBorrowCount()
{
    int count = 0;
    for (const MercenaryPostEntry& post : posts())
        count += post.borrowCount;
    return count;
}

void UiCountryWarMercenaryPanel::bindMembers()
{
    bindClose();
    bindClick(btnReceive, "btn_recieve", collectAward);
    bind(txtHeroCount, "txt_hero_num");
    setText(txtHeroCount, 0);
    // The list counts cells from 0 and posts are numbered from 1, hence the added one.
    bindGrid(rows, "list_heros", [](UiCountryWarMercenaryItem* cell, int index) { cell->setSlotID(index + 1); },
        { .gradual = true });
}

void UiCountryWarMercenaryPanel::onShow()
{
    // The observer is in place before the request goes out, so the answer cannot be missed. Until
    // then the figures come from what the handler already holds.
    observeAnswer(kMercenaryPostsArrived, &UiCountryWarMercenaryPanel::onRevMercenaryData);
    beginWait();
    countryWar().requestCountryMercenaryPostData();
    refreshMercenaryInfo();
}

void UiCountryWarMercenaryPanel::onRevMercenaryData()
{
    refreshList();
    // Uses the same bound as the cells, which treat a heroId of 0 or less as an empty post.
    const auto filled = std::ranges::count_if(posts(), [](const MercenaryPostEntry& post) { return post.heroId > 0; });
    setText(txtHeroCount, static_cast<int>(filled));
}

void UiCountryWarMercenaryPanel::refreshList()
{
    if (!getRootNode())
        return;
    rows->setCount(static_cast<int>(posts().size()));
    btnReceive->setEnabled(true);
    setText(getWidget<engine::Text>("txt_btn_name"), gameText(kCollectText));
    refreshMercenaryInfo();
}

void UiCountryWarMercenaryPanel::refreshMercenaryInfo()
{
    if (!getRootNode())
        return;
    auto* txtCost = getWidget<engine::Text>("txt_receive_cost");
    setText(txtCost, gameText(kFreeText));
    txtCost->setTextColor(kPureGreen);
    setText(getWidget<engine::Text>("txt_receive_count"), 0);
    // The award grows evenly with the hires: posts hired 2, 0 and 1 times give 3 times the
    // constant.
    setText(getWidget<engine::Text>("txt_award"), getBorrowCount() * Figure::getInstance()->getInitValue(kAwardOfHire));
}
