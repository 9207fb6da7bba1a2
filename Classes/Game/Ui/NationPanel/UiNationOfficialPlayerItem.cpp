/*
 * Draws one seat of the officials' panel and turns a tap on it into a deed. initItemIndex fixes
 * the seat and draws the post's title and picture; updateItemIndex then finds the post's entry and
 * draws its holder. The cell keeps the post's id and not the entry, so a tap fetches the entry
 * afresh, lets tapOnCentralSeat or tapOnCitySeat choose the deed and passes both to act. Dismissal
 * and challenge check once more, after the player's answer, that the same holder still has the
 * post.
 */
#include "Game/Ui/NationPanel/UiNationOfficialPlayerItem.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialAppointPanel.h"
#include "Game/Ui/NationPanel/UiNationOfficialPanel.h"

static constexpr int kHeldFrame = 0, kVacantFrame = 5;

// The ruler's post alone gets a longer title, built from the camp's name and the name for the
// nation's level. With three otherNames, levels 0 to 2 find one; any other level, or a camp
// without an entry, falls back on the type's plain name.
static std::string titleOf(const OfficialTypeConfig& type, int camp)
{
    static constexpr int kRulerFormat = 550;
    const NationEntry* realm = type.id == kRuler ? nations().getNationEntryByCamp(camp) : nullptr;
    if (!realm || realm->level < 0 || realm->level >= std::ssize(type.otherNames))
        return type.name;
    return formatText(kRulerFormat, type.name, campName(camp), type.otherNames[realm->level]);
}

// The wait begins right after the request is sent, and only if the player agrees; a refusal leaves
// the panel free for input.
static void confirmRequest(int textId, std::function<void()> request)
{
    confirm(textId, [request = std::move(request)] {
        request();
        beginWait();
    });
}

/// Null when another has come to the post while the question stood.
static const OfficialEntry* findHeldPost(int postId, int holder)
{
    const OfficialEntry* post = nations().officials.getById(postId);
    return post && post->playerId == holder ? post : nullptr;
}

static void confirmChallenge(const OfficialEntry& post)
{
    static constexpr int kChallengeFormat = 583;
    const std::string question = formatText(kChallengeFormat, withoutMarkup(engine::fieldText(post.playerName)));
    // The id and the holder are captured by value, because the entry behind the reference may
    // change while the box is open.
    showMessageBoxWithTextDQ(
        1, question, [postId = post.postId, holder = post.playerId](UiMessageBoxPanel*, int event) {
            const OfficialEntry* target = findHeldPost(postId, holder);
            if (event != kMessageBoxSure || !target)
                return;
            // The target is stored before the request goes out, so it is in place by the time an
            // answer arrives.
            nations().challengeTarget = *target;
            nations().requestChallenge(postId);
        });
}

/// Only a tip, or nothing, comes without a post.
static void act(SeatTap tap, const OfficialEntry* post)
{
    static constexpr int kDismissText = 923, kApplyText = 926, kResignText = 928, kHigherPostFormat = 614;
    switch (tap.deed) {
    case SeatTap::kNothing:
        return;
    case SeatTap::kTip:
        return showMessageWarn(tap.textId);
    case SeatTap::kResign:
        return confirmRequest(kResignText, [] { nations().requestNationOfficialResignRequest(); });
    case SeatTap::kApply:
        return confirmRequest(kApplyText, [id = post->postId] { nations().requestNationOfficialApplyRequest(id); });
    case SeatTap::kDismiss:
        // This does not go through confirmRequest, since the wait may begin only when a request is
        // really sent; with a new holder nothing goes out and nothing would end the wait.
        return confirm(kDismissText, [id = post->postId, holder = post->playerId] {
            if (!findHeldPost(id, holder))
                return;
            nations().requestNationOfficialDismissRequest(id);
            beginWait();
        });
    case SeatTap::kChallenge:
        return confirmChallenge(*post);
    case SeatTap::kAppoint:
        if (auto* panel = openPanel<UiNationOfficialAppointPanel>(kUiNationOfficialAppointPanel))
            panel->setLordItem(*post);
        return;
    case SeatTap::kNeedsHigherPost:
        // Types are ranked by id, so a post of type 3 names type 4 here. Above the highest type
        // there is no row, and no message shows.
        if (const auto* higher = findConfig<OfficialTypeConfig>(post->officialType + 1))
            showMessageWarnFormat(kHigherPostFormat, higher->name);
        return;
    }
}

void UiNationOfficialPlayerItem::onInit()
{
    bind(txtName, "txt_name");
    bind(txtFighting, "txt_official_fighting");
    bind(txtExploit, "txt_official_exploit");
    bind(fntTitle, "fnt_officer");
    bind(fntPeerage, "fnt_level");
    bind(imgHead, "img_head");
    bind(imgPost, "img_officer");
    bind(imgOwn, "img_bg_player");
    bind(imgNormal, "img_normal");
    bind(imgKing, "img_king");
    setAllVisible({ imgOwn, imgNormal, imgKing }, false);
    // The layout's colour is kept before showAgainstOwn can recolour the label; it is what a
    // holder of another camp is drawn in.
    plainColor = txtFighting->getTextColor();
    // The kind is read at the tap and not at the binding, so initItemIndex may change it later.
    bindTouchArea(
        "touch", [this] { kind == kCitySeat ? onClickCityOfficial() : onClickCentralOfficial(); }, kClickSound);
}

void UiNationOfficialPlayerItem::initItemIndex(int seatKind, int seatIndex, int seatCityId)
{
    kind = seatKind;
    index = seatIndex;
    cityId = seatCityId;
    // The table counts seats and kinds from 1, the cell from 0: the first seat of a city, index 0
    // and kind 1, is row (1, 2). Without such a row the cell keeps its earlier look.
    const auto* seat = findConfig<OfficialSettingConfig>(index + 1, kind + 1);
    if (!seat)
        return;
    if (const auto* type = findConfig<OfficialTypeConfig>(seat->type)) {
        const int camp = UiNationOfficialPanel::shownCamp();
        setText(fntTitle, titleOf(*type, camp));
        showFrame(imgPost, postPicture(type->id, camp));
    }
    imgKing->setVisible(kind == kCentralSeat && seat->type == kRuler);
    imgNormal->setVisible(!imgKing->isVisible());
    // The seat looks vacant until a holder is drawn. A city's seat goes on to that at once, while
    // a central seat waits for its owner to call updateItemIndex.
    gotoFrameAndPause(kVacantFrame);
    if (kind == kCitySeat)
        updateItemIndex(index);
}

const OfficialEntry* UiNationOfficialPlayerItem::findPost() const
{
    std::vector<OfficialEntry*> posts;
    if (kind == kCitySeat)
        nations().getOfficialEntryByCityId(cityId, posts);
    else
        nations().getCentralOfficialEntryByCamp(UiNationOfficialPanel::shownCamp(), posts);
    const auto found = std::ranges::find_if(posts, [this](const OfficialEntry* post) {
        // Types from 1 to kGovernor belong to a city. The check beside the seat number passes over
        // a post of the other group that has the same number.
        const bool isOfCity = post->officialType >= 1 && post->officialType <= kGovernor;
        return post->seat == index + 1 && isOfCity == (kind == kCitySeat);
    });
    return found == posts.end() ? nullptr : *found;
}

void UiNationOfficialPlayerItem::updateItemIndex(int seatIndex)
{
    index = seatIndex;
    const OfficialEntry* post = findPost();
    // The id is kept for a vacant post too, so a tap can still apply for it; 0 means that no entry
    // was found.
    postId = post ? post->postId : 0;
    // An entry with player id 0 is a post without a holder and is drawn like a missing one, in the
    // vacant frame.
    const bool isHeld = post && post->playerId > 0;
    imgOwn->setVisible(isHeld && war::isPlayer(post->playerId));
    if (isHeld)
        showHolder(*post);
    gotoFrameAndPause(isHeld ? kHeldFrame : kVacantFrame);
}

void UiNationOfficialPlayerItem::showHolder(const OfficialEntry& post)
{
    static constexpr int kFightingPercentValue = 69, kExploitPercentValue = 70;
    // A rival here is a holder of the player's own camp; for holders of other camps the figures
    // are not compared.
    const bool isRival = post.camp == nation::ownCamp();
    setText(txtName, post.playerName);
    showAgainstOwn(
        txtFighting, post.fighting, player().calculateTotalDeployHeroFighting(), kFightingPercentValue, isRival);
    showAgainstOwn(txtExploit, post.exploit, nation::own().exploit, kExploitPercentValue, isRival);
    setText(fntPeerage, post.peerage);
    showPortrait(imgHead, post.portrait);
}

/// Red where the player falls short of the share that a challenge asks for.
void UiNationOfficialPlayerItem::showAgainstOwn(
    engine::Text* label, int holders, int own, int percentValue, bool isRival) const
{
    setText(label, holders);
    // With 1000 for the holder and a configured share of 80 percent, the label is marked when the
    // player has less than 800. The product is taken in 64 bits, since 30,000,000 times 80 would
    // overflow an int. The other branch restores the plain colour, which a reused cell may have
    // lost.
    if (isRival)
        markShortage(label, own < int64_t { holders } * Figure::getInstance()->getInitValue(percentValue) / 100);
    else
        label->setTextColor(plainColor);
}

void UiNationOfficialPlayerItem::onClickCentralOfficial() const
{
    // The entry is looked up again at the tap, as the post may have changed hands or gone since
    // the cell was drawn.
    const OfficialEntry* post = nations().officials.getById(postId);
    act(tapOnCentralSeat(post), post);
}

void UiNationOfficialPlayerItem::onClickCityOfficial() const
{
    const OfficialEntry* post = nations().officials.getById(postId);
    act(tapOnCitySeat(post), post);
}
