/*
 * Fills a tip box with an award's picture, title, description, origin and property lines. setAward
 * or setExtAward comes first: they store the type that isEquipment() reads, and that decides the
 * layout frame, the place of the description and whether property lines show. Each text then adds
 * its height to the box as it stands, so the description is set before the origin text, which is
 * placed below it. For currencies, troops and props setAward finds the texts in the tables; for
 * equipment it adds only the line about the hero, and the caller sets the rest.
 */
#include "Game/Ui/Common/Tips/UiItemTipsPanel.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/GuildTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"

#include <algorithm>

static const RegisterUi<UiItemTipsPanel> kRegistration(kUiItemTipsPanel);

static constexpr int kGuildGift = 100; // as award type
// Text numbers, indexed by the property's kind. The 0 at the front only fills the place of kind 0,
// so that kind 2 reads 40.
static constexpr int kPropertyNames[] = { 0, 39, 40, 41 }; // force, ruse, lead

// Frames of the layout
static constexpr int kPlainFrame = 0;
static constexpr int kEquipmentFrame = 5;

// setDesc grows the box by what exceeds this: a text 68 high adds 48, one of exactly 20 adds
// nothing.
static constexpr float kDescHeight = 20; // of one line, for which the box has room
static constexpr float kDescFromTop = 130;
static constexpr float kDescFromTopOfEquipment = 160;
static constexpr float kGetwayGap = 20;

void UiItemTipsPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiItemTipsPanel::bindMembers()
{
    bind(txtTitle, "txt_title");
    bind(txtDesc, "txt_desc");
    bind(txtGetway, "txt_tips");
    bind(txtGetwayValue, "txt_tips_value");
    bind(txtType, "txt_type");
    bind(imgBox, "imgBg");
    bind(imgIcon, "img_icon");
    // The widgets count from 1, the array from 0: properties[0] is txt_tips1 and txt_property1.
    // The names stay hidden until setProperty shows them.
    for (int i = 0; i < std::ssize(properties); ++i) {
        bind(properties[i].name, "txt_tips" + std::to_string(i + 1));
        bind(properties[i].value, "txt_property" + std::to_string(i + 1));
        properties[i].name->setVisible(false);
    }
    bindRichText(txtMaster, "txt_special");
    txtMaster->setVisible(false);
    txtGetway->setVisible(false);
    txtDesc->setLineSpacing(4);
    // Wraps at the width the layout gives, so a longer text gets higher and not wider; setDesc
    // relies on that height.
    txtDesc->setMaxLineWidth(txtDesc->getContentSize().width);
    bindPart(award, "awardItem");
    bindTouchBegan("tips_layout", [this] { close(); });
}

void UiItemTipsPanel::setAward(int awardType, int awardId, int count)
{
    type = awardType;
    id = awardId;
    award->setAward(type, id, count);
    award->setNumberVisible(false);
    imgIcon->setVisible(false);
    txtMaster->setVisible(false);
    // Chosen from the type stored above, so type must be set before this line.
    gotoFrameAndPause(isEquipment() ? kEquipmentFrame : kPlainFrame);
    // Props are looked up here too: a prop takes its title and description from its own table, but
    // its origin text from this row, if there is one.
    const MoneyConfig* money = HelperUtils::getMoneyConfigByEconomyType(type, id);
    if (type == kAwardMoney || type == kAwardTroops) {
        if (money) {
            setTitle(money->moneyname);
            setDesc(money->moneydesc);
            setGetway(money->moneytips);
        }
    } else if (isEquipment()) {
        showMaster(id);
    } else if (const auto* prop = type == kAwardProp ? findConfig<PropMainConfig>(id) : nullptr) {
        setTitle(prop->name);
        setDesc(prop->desc);
        if (money)
            setGetway(money->moneytips);
    }
    updateTypeInfo();
}

/// The hero who gets more out of the item.
void UiItemTipsPanel::showMaster(int itemType)
{
    const auto* item = findConfig<ItemConfig>(itemType);
    // An unknown item leads to a null master as well, so the one check below covers both tables.
    // The line then stays hidden, as setAward left it.
    const auto* master = item ? findConfig<HeroConfig>(item->master1) : nullptr;
    if (!master || master->name.empty())
        return;
    txtMaster->setVisible(true);
    txtMaster->setText(formatText(kMasterFormat, master->name, item->extra));
}

void UiItemTipsPanel::updateTypeInfo()
{
    static constexpr int kCurrencyText = 504;
    static constexpr struct {
        int type, text;
    } kTypeTexts[] = { { kAwardTroops, 505 }, { kAwardHero, 500 }, { kAwardSoul, 501 }, { kAwardItem, 502 },
        { kAwardPiece, 503 }, { kAwardProp, 506 }, { kGuildGift, 992 } };
    // A type that is not in the table, such as kAwardMoney, ends at std::end and gets the currency
    // text.
    const auto* found = std::ranges::find(kTypeTexts, type, [](const auto& entry) { return entry.type; });
    txtType->setString(gameText(found == std::end(kTypeTexts) ? kCurrencyText : found->text));
}

void UiItemTipsPanel::setTitle(const std::string& text) { txtTitle->setString(text); }

void UiItemTipsPanel::growBox(float height)
{
    const engine::Size size = imgBox->getContentSize();
    // Adds to the present height, so calls add up: 200 grown by 48 and then by 30 gives 278. A
    // negative height makes the box smaller.
    imgBox->setContentSize({ size.width, size.height + height });
    engine::layOut(getRootNode());
}

void UiItemTipsPanel::setDesc(const std::string& text)
{
    txtDesc->setString(text);
    growBox(txtDesc->getContentSize().height - kDescHeight);
    // Positions count from the bottom, so the distance from the top is taken off the height after
    // growing. A plain box grown from 200 to 248 puts the description at 118.
    txtDesc->setPositionY(imgBox->getContentSize().height - (isEquipment() ? kDescFromTopOfEquipment : kDescFromTop));
}

void UiItemTipsPanel::setGetway(const std::string& text)
{
    // Taken before the frame changes and the box grows, because it is the distance to keep. With a
    // box of 248 and the description at 118 it is 130; once the box is 298 high, the description
    // goes to 168. The cast drops any fraction.
    const int descFromTop = static_cast<int>(imgBox->getContentSize().height - txtDesc->getPositionY());
    gotoFrameAndPause(kPlainFrame);
    // Without a text the heading is not shown and the box keeps its height, but the frame has
    // already changed.
    if (text.empty())
        return;
    txtGetwayValue->setString(text);
    txtGetway->setVisible(true);
    // Makes room for the heading and the text together. The positions below use the new height, so
    // they have to follow this call.
    growBox(txtGetwayValue->getContentSize().height + txtGetway->getContentSize().height);
    txtDesc->setPositionY(imgBox->getContentSize().height - static_cast<float>(descFromTop));
    // Starts from the description's new position, one description height and a gap lower: at 168
    // with a height of 68 the heading goes to 80.
    txtGetway->setPositionY(txtDesc->getPositionY() - txtDesc->getContentSize().height - kGetwayGap);
}

void UiItemTipsPanel::setProperty(int line, int kind, int value)
{
    if (line < 0 || line >= std::ssize(properties))
        return;
    // For anything but equipment this hides the name and the method ends, so a call for a currency
    // does no harm to its box.
    properties[line].name->setVisible(isEquipment());
    if (!isEquipment())
        return;
    // Kind 0 and kinds past the table have no name; their line shows just the colon and the value.
    const bool hasName = kind > 0 && kind < std::ssize(kPropertyNames);
    properties[line].name->setString((hasName ? gameText(kPropertyNames[kind]) : std::string()) + ":");
    properties[line].value->setString(std::to_string(value));
}

void UiItemTipsPanel::setExtAward(int kind, int awardId)
{
    type = kind;
    id = awardId;
    // The plain icon takes the place of the award cell here; setAward does the reverse and hides
    // the icon.
    award->hide();
    txtMaster->setVisible(false);
    gotoFrameAndPause(kPlainFrame);
    const auto* gift = kind == kGuildGift ? findConfig<GuildGiftTypeConfig>(awardId) : nullptr;
    imgIcon->setVisible(true);
    if (gift)
        imgIcon->loadTexture(gift->icon, engine::PictureKind::Frame);
    updateTypeInfo();
}

void UiItemTipsPanel::setMaskType(int heroType, int maskId)
{
    award->setMaskType(heroType, maskId);
    award->setNumberVisible(false);
}

void UiItemTipsPanel::setTipsPosition(const engine::Node* touched) { placeTips(imgBox, touched); }
