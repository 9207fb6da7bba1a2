/*
 * Fills an award cell with a name and a coloured amount on top of what its base draws. showAward
 * clears the cell and hands a typed award to setAward, which lets the base draw it and then asks
 * countOwned what the player has. That order matters, because countOwned relies on the name of the
 * award just set.
 */
#include "Game/Ui/ActivityPanel/UiActivityItem.h"

#include "Game/Data/AwardTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"

void UiActivityItem::onInit()
{
    UiAwardItem::onInit();
    keep(getWidget("txt_num")); // the base goes on writing to the plain label, which has left the layout
    bindRichText(txtAmount, "txt_num");
    bind(txtName, "txt_name");
    clear();
}

bool UiActivityItem::hasMoneyPicture(int kind) const { return kind >= 1 && kind <= kJade && kind != kWounded; }

void UiActivityItem::clear()
{
    UiAwardItem::clear();
    txtAmount->setText({});
    txtName->setString({});
}

// Zero and nothing differ: zero owned is still shown, in red, while no value leaves the amount
// empty.
std::optional<int> UiActivityItem::countOwned(int type, int id) const
{
    const auto countOf = [](const auto* held) { return held ? held->count : 0; };
    // Contest points are kept among the player's attributes, not with the other currencies.
    if (type == kAwardMoney && hasMoneyPicture(id))
        return id == kContestPoints ? player().attributes.contestScore : player().getEconomyByType(type, id);
    if (getAwardName().empty()) // its table does not know it
        return std::nullopt;
    switch (type) {
    case kAwardHero:
        return heroBag().getHeroCountByType(id, 0);
    case kAwardSoul:
        return countOf(heroBag().getSoulEntryByHeroType(id));
    case kAwardItem:
        return itemBag().getItemCountByType(id);
    case kAwardPiece:
        return countOf(itemBag().getPieceEntryByPieceType(id));
    case kAwardProp:
        return propBag().getItemCount(id);
    default:
        return std::nullopt;
    }
}

void UiActivityItem::setAward(int type, int id, int count, bool plainNumber)
{
    // This overload hides the base's, hence the explicit call.
    UiAwardItem::setAward(type, id, count);
    const bool isMoney = type == kAwardMoney || type == kAwardTroops;
    const MoneyConfig* money = isMoney ? HelperUtils::getMoneyConfigByEconomyType(type, id) : nullptr;
    setText(txtName, money ? money->moneyname : getAwardName());

    const std::optional<int> owned = countOwned(type, id);
    const std::string needed = HelperUtils::formatNumString(count);
    // Even the plain form stays empty for an award that cannot be counted.
    if (!owned || plainNumber)
        return txtAmount->setText(owned ? needed : std::string());
    // Owning 3 of 5 gives a red 3 before /5, and 5 of 5 is already green. Money shows just the
    // needed sum in that colour.
    const char* coloured = *owned < count ? "<color=229,21,21>%s</>" : "<color=42,198,74>%s</>";
    txtAmount->setText(isMoney ? formatted(coloured, needed)
                               : formatted(coloured, HelperUtils::formatNumString(*owned)) + "/" + needed);
}

void UiActivityItem::showAward(const AwardTriple& award, bool plainNumber)
{
    // A cell may be used again, so the old award goes first, even if no new one follows.
    clear();
    setVisible(award.type > 0);
    if (award.type > 0)
        setAward(award.type, award.awardId, award.count, plainNumber);
}
