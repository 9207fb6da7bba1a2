/*
 * Lets the player pick another camp on a map, shows what the move costs and sends the request.
 * onShow asks for the fees, which arrive in changeCampFeeResult and are kept in fees, indexed by
 * camp minus one; choose and refreshCountry redraw from them. Confirming runs canChangeCamp, which
 * checks room, ties to the country, payment and passage before the request goes out.
 * changeCampResult closes the panel when the move succeeded.
 */
#include "Game/Ui/NationPanel/UiNationChangeCampPanel.h"

#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationChangeCampPanel> kRegistration(kUiNationChangeCampPanel);

static constexpr int kFullFrame = 0, kFreeFrame = 5, kPriceAndPassageFrame = 10, kPassageFrame = 15, kPriceFrame = 20;

static constexpr int kAlreadyThereText = 907, kChangedText = 908;
static constexpr int kFullText = 1159, kDefendingText = 1162, kGatheringText = 1166, kConvoyText = 1167;
static constexpr int kMercenaryText = 1168, kNoPassageText = 1169, kHeroesAwayText = 1390;
static constexpr int kResignFirstFormat = 458;

// Outside a truce the player must also hold a passage item, whatever the price.
static bool needsPassage() { return player().getCountryWarState() != kWarTruce; }

static void markHeld(engine::Text* label, bool isEnough) { label->setTextColor(isEnough ? kSoftGreen : kSoftRed); }

/// Whether nothing binds the player to his country any more. A tip tells him what does.
static bool isFreeToLeave()
{
    // The first tie found ends the check, so the player is told of one at a time.
    const CountryWarProcessor& world = countryWar();
    if (world.ownDefences.getCount() > 0)
        return refuse(kDefendingText);
    if (world.ownGatherings.getCount() > 0)
        return refuse(kGatheringText);
    if (convoys().ownConvoy.convoyId > 0)
        return refuse(kConvoyText);
    if (std::ranges::any_of(world.mercenaryPosts, [](const MercenaryPostEntry& post) { return post.heroId > 0; }))
        return refuse(kMercenaryText);
    if (const S2CPlayerAttribute& own = nation::own(); own.officialType > kNoPost) {
        // A post without a config row still blocks the move, just without a tip.
        if (findConfig<OfficialTypeConfig>(own.officialType))
            showMessageWarnFormat(kResignFirstFormat, nations().getOfficialName(own.officialType, own.officialCityId));
        return false;
    }
    const auto isAway = [](const HeroEntry& hero) { return hero.state >= kHeroMoving; };
    return std::ranges::none_of(heroBag().heroList, isAway) || refuse(kHeroesAwayText);
}

void UiNationChangeCampPanel::bindMembers()
{
    chosenCamp = nation::ownCamp();
    fees = {};
    bindClose();
    bindClick(btnConfirm, "btn_confirm", [this] {
        if (!canChangeCamp())
            return;
        player().requestSelectCamp(chosenCamp);
        beginWait();
    });
    bind(price, "node_cost");
    bindCampMap([this](int camp) { choose(camp); });
    for (int i = 0; i < kCamps; ++i)
        areas[i]->setEnabled(isCampOpen(i + 1));
    refreshCountry();
    btnConfirm->setEnabled(false);
    // The zeroed fees would make a camp look free and not full, so the button stays hidden until
    // changeCampFeeResult has real ones.
    setAllVisible({ btnConfirm, price }, false);
}

void UiNationChangeCampPanel::adaptExtUiForIPhoneX() { war::shiftTitleCorner(*this); }

void UiNationChangeCampPanel::onShow()
{
    placeMarker(nation::ownCamp()); // another, when the line was lost before the answer
    player().requestSelectCampFee();
    beginWait();
    observeAnswer(kCampChanged, &UiNationChangeCampPanel::changeCampResult);
    observeAnswer(kCampChangeFees, &UiNationChangeCampPanel::changeCampFeeResult);
    showForceTalk();
}

void UiNationChangeCampPanel::choose(int camp)
{
    if (camp == chosenCamp)
        return;
    chosenCamp = camp;
    refreshCountry();
    // Must follow refreshCountry, which disables the button for a full camp.
    btnConfirm->setEnabled(chosenCamp != nation::ownCamp()); // for a full one too, where it answers with a tip
    showForceTalk();
}

void UiNationChangeCampPanel::refreshCountry()
{
    // Past this check chosenCamp - 1 serves as an index into the fee arrays.
    if (!isCamp(chosenCamp))
        return;
    showCamp(chosenCamp);
    price->setVisible(chosenCamp != nation::ownCamp());
    if (chosenCamp == nation::ownCamp())
        return btnConfirm->setEnabled(false);
    const bool isFull = fees.isFull[chosenCamp - 1] >= 1;
    btnConfirm->setEnabled(!isFull);
    if (isFull)
        gotoFrameAndPause(kFullFrame);
    else
        showPrice();
}

void UiNationChangeCampPanel::showPrice()
{
    const int currency = fees.economyTypes[chosenCamp - 1], amount = fees.prices[chosenCamp - 1];
    if (currency >= 0) {
        auto* txtAmount = getWidget<engine::Text>("txt_gold_value");
        setText(txtAmount, shortNumber(amount));
        HelperUtils::setImageIconByRes(
            kAwardMoney, currency, getWidget<engine::ImageView>("img_change_camp_consume"), 0);
        // A currency other than gold or coins counts as none held, so a price in it is marked red.
        const int held = currency == kGold ? nation::own().gold : currency == kCoins ? nation::own().coin : 0;
        markHeld(txtAmount, held >= amount);
    }
    // Price and passage together choose one of four frames: in a truce a price of 500 gives frame
    // 20 and a price of 0 gives frame 5; outside a truce they give 10 and 15.
    if (!needsPassage())
        return gotoFrameAndPause(amount > 0 ? kPriceFrame : kFreeFrame);
    gotoFrameAndPause(amount > 0 ? kPriceAndPassageFrame : kPassageFrame);
    markHeld(getWidget<engine::Text>("txt_prop_changecamp"), heldProps(kPassage) > 0);
}

void UiNationChangeCampPanel::showForceTalk()
{
    // The callback calls this method again and reads chosenCamp at that moment, so a camp picked
    // in between is the one that speaks.
    letLeaderSpeak(chosenCamp, [this] { showForceTalk(); });
}

bool UiNationChangeCampPanel::canChangeCamp() const
{
    if (!isCamp(chosenCamp) || chosenCamp == nation::ownCamp())
        return false;
    const int index = chosenCamp - 1;
    if (fees.isFull[index] >= 1)
        return refuse(kFullText);
    // Ties come before payment, and a failure here skips the passage check, so the tips do not
    // pile up.
    if (!isFreeToLeave()
        || !HelperUtils::checkPlayerRes(kAwardMoney, fees.economyTypes[index], fees.prices[index], true))
        return false;
    return !needsPassage() || heldProps(kPassage) > 0 || refuse(kNoPassageText);
}

void UiNationChangeCampPanel::changeCampFeeResult(const S2CCampChangeFees& answer)
{
    fees = answer;
    // Redraws for the camp chosen by now, which may have changed while the answer was on its way.
    refreshCountry();
    btnConfirm->setVisible(true);
}

void UiNationChangeCampPanel::changeCampResult(const S2CCampChanged& answer)
{
    if (answer.result == 1)
        showMessageWarn(kAlreadyThereText);
    // Only 0 is a success; with other results the panel stays open for another choice.
    if (answer.result != 0)
        return;
    showMessageWarn(kChangedText);
    player().requestSelectCampFee();
    btnConfirm->setEnabled(chosenCamp != nation::ownCamp());
    closeWithAniamtionIfPosssible();
}
