/*
 * Draws any award in one cell that can be filled again and again. setAward() stores the triple,
 * and redraw() first takes back what the previous award left, then picks a drawing method by type.
 * Those methods also set the name that getAwardName() returns. The mask and the star setters
 * change single pictures on top of that, so they belong after setAward(). A touch runs the owner's
 * callback first and then explains the stored triple. A small second cell at the end shows just a
 * currency and its amount.
 */
#include "Game/Ui/Common/Cells/UiAwardItem.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "engine/draw/ClippingNode.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

// The award id is the index, so the order must stay: id 1 takes the JinDing picture and id 17 the
// JadeBi one. An id past the end has no picture.
static constexpr const char* kMoneyPictures[] = {
    "",
    "common/TY_Res_JinDing_Big.png",
    "common/TY_Res_TongQian_Big.png",
    "common/TY_Res_MuChai_Big.png",
    "common/TY_Res_ShiChai_Big.png",
    "common/TY_Res_TieKuang_Big.png",
    "common/TY_Res_WuXun_Big.png",
    "common/TY_Res_RongYu_Big.png",
    "common/TY_Res_Juntuanbi_Big.png",
    "common/TY_Res_JunLing_Big.png",
    "common/TY_Res_JiFen_Big.png",
    "common/TY_Res_JHuFu_Big.png",
    "common/TY_Res_ShengWang_Big.png",
    "common/TY_Res_JunGong_Big.png",
    "common/TY_Res_VIP_Big.png",
    "common/TY_Res_TianFu_Big.png",
    "",
    "common/TY_Res_JadeBi_Big.png",
    "",
    "common/TY_Res_Jia_Big.png",
    "common/TY_Res_JunLiang_Big.png",
    "common/TY_Res_ZhanGongBi_Big.png",
};
static constexpr const char* kTroopPictures[] = { "common/TY_Res_JunLiang_Big.png", "common/TY_Res_Jia_Big.png" };

void UiAwardItem::onInit()
{
    bind(imgIcon, "img_item");
    bind(imgRarity, "img_hero_type");
    bind(imgFrame, "img_frame");
    bind(imgBackground, "img_bg");
    bind(imgPiece, "img_item_stencil");
    bind(nodePiece, "node_stencil");
    bind(txtCount, "txt_num");
    layoutTouch = bindTouchArea("layout_touch", [this] { onClicked(); });
    // Must be read before clear(), which already sets the icon to this size.
    iconSize = imgIcon->getContentSize();
    clear();
}

void UiAwardItem::setAward(int type, int id, int count)
{
    award = { type, id, count };
    redraw();
    // Comes after redraw(), which empties the count text.
    setNumber(count);
}

// Shows the count again, so a cell without a number needs setNumberVisible(false) after this or
// setAward(), not before.
void UiAwardItem::setNumber(int count)
{
    txtCount->setVisible(true);
    txtCount->setString(shortNumber(count));
}

void UiAwardItem::setNumberVisible(bool visible) { txtCount->setVisible(visible); }

void UiAwardItem::clear()
{
    // A type of -1 makes redraw() stop early, so the icon, the rarity and the piece stay hidden.
    award = { -1, -1, -1 };
    imgIcon->ignoreContentAdaptWithSize(false); // a currency shows at its picture's own size
    imgIcon->setContentSize(iconSize);
    redraw();
}

void UiAwardItem::redraw()
{
    awardName.clear();
    txtCount->setVisible(true);
    txtCount->setString({});
    imgBackground->setVisible(true);
    nodePiece->setVisible(false);
    imgIcon->setVisible(false);
    imgRarity->setVisible(false);
    if (award.type <= 0)
        return; // the frame stays until there is another award
    imgFrame->setVisible(false);

    const bool isMoney = award.type == kAwardMoney || award.type == kAwardTroops;
    imgIcon->ignoreContentAdaptWithSize(isMoney);
    // A currency shown earlier let the icon take its picture's size; the other types need the
    // layout's size back.
    if (!isMoney)
        imgIcon->setContentSize(iconSize);
    // A type without a case, or an id without a config row, draws nothing more: icon, frame and
    // rarity stay hidden and the name empty, though setAward() still writes the count.
    switch (award.type) {
    case kAwardMoney:
    case kAwardTroops:
        drawMoney();
        break;
    case kAwardHero:
        if (const auto* hero = findConfig<HeroConfig>(award.awardId))
            drawHero(*hero);
        break;
    case kAwardSoul:
        if (const auto* hero = findConfig<HeroConfig>(award.awardId))
            drawPiece(hero->name, hero->rectangleHead, hero->star, g_HeroRarityResSmall[hero->degree]);
        break;
    case kAwardItem:
        if (const auto* item = findConfig<ItemConfig>(award.awardId))
            drawItem(*item);
        break;
    case kAwardPiece:
        if (const auto* item = findConfig<ItemConfig>(award.awardId))
            drawPiece(item->name, item->icon, item->star, g_ItemRarityRes[item->degree - 1]);
        break;
    case kAwardProp:
        if (const auto* prop = findConfig<PropMainConfig>(award.awardId))
            drawIcon(prop->name, prop->icon);
        break;
    case kAwardBox:
        if (const auto* box = findConfig<BoxConfig>(award.awardId))
            drawIcon(box->name, box->icon);
        break;
    }
}

void UiAwardItem::drawMoney()
{
    // A derived cell can refuse a currency through hasMoneyPicture(); the icon then stays hidden
    // and the award nameless. Troop awards are not asked about.
    if (award.type == kAwardMoney && !hasMoneyPicture(award.awardId))
        return;
    const std::string_view picture = award.type == kAwardMoney ? PictureTable(kMoneyPictures)[award.awardId]
                                                               : PictureTable(kTroopPictures)[award.awardId];
    showFrame(imgIcon, picture);
    // The name is set just when there is both a config row and a picture, so a currency that
    // cannot be drawn has no name either.
    if (const auto* money = HelperUtils::getMoneyConfigByEconomyType(award.type, award.awardId);
        money && !picture.empty())
        awardName = money->moneyname;
}

// The common part of heroes, items, props and boxes. It hides the background, which currencies
// keep.
void UiAwardItem::drawIcon(const std::string& name, const std::string& picture)
{
    awardName = name;
    imgBackground->setVisible(false);
    showFile(imgIcon, picture);
}

void UiAwardItem::drawHero(const HeroConfig& hero)
{
    drawIcon(hero.name, hero.rectangleHead);
    showFrame(imgFrame, g_StarFrameEmptyRes[hero.star]);
    showFrame(imgRarity, g_HeroRarityResSmall[hero.degree]);
}

void UiAwardItem::drawItem(const ItemConfig& item)
{
    drawIcon(item.name, item.icon);
    // Degree 1 takes the first picture; degree 0 gives index -1, which is outside the table and
    // hides the badge.
    showFrame(imgRarity, g_ItemRarityRes[item.degree - 1]);
}

// Uses imgPiece under nodePiece in place of imgIcon, which redraw() has hidden. Souls and item
// pieces differ in their rarity table, so the caller looks that picture up.
void UiAwardItem::drawPiece(const std::string& name, const std::string& picture, int star, std::string_view rarity)
{
    awardName = name;
    clipPieces();
    imgBackground->setVisible(false);
    nodePiece->setVisible(true);
    showFile(imgPiece, picture);
    showFrame(imgFrame, g_PieceFrameRes[star]);
    showFrame(imgRarity, rarity);
}

void UiAwardItem::clipPieces()
{
    // The mask is made once per cell, on its first piece, and serves the later ones. The exchange
    // sets the flag and returns its old value, so a second call leaves here.
    if (std::exchange(isClipped, true))
        return;
    engine::Node* mask = HelperUtils::createStencilMask(
        findWidget<engine::Node>("img_bg_stencil"), findWidget<engine::Node>("spr_mask"), false, 0.1f);
    if (!mask)
        return;
    nodePiece->setCascadeOpacityEnabled(true);
    nodePiece->addChild(mask);
}

void UiAwardItem::setClickedEvent(const ClickCallback& callback)
{
    onClick = callback;
    // An empty callback leaves the swallowing as it stands.
    if (onClick)
        layoutTouch->setSwallowTouches(true);
}

void UiAwardItem::setEnableTouch(bool on) { layoutTouch->setTouchEnabled(on); }

void UiAwardItem::onClicked()
{
    // The callback may drop the last other reference to this cell, for instance by rebuilding its
    // list; this one keeps the members valid until the tips are done. enableTips is read after the
    // callback, which can therefore still switch the tips off.
    const engine::RefPtr<UiAwardItem> alive = this;
    callCopy(onClick, this);
    if (enableTips)
        showAwardTips();
}

void UiAwardItem::showAwardTips() { explainAward(award, layoutTouch); }

// Leaves the stored award alone, so the tips still explain what setAward() was given, while
// getAwardName() returns the mask's name. An unknown mask changes nothing.
void UiAwardItem::setMaskType(int heroType, int maskId)
{
    const auto* mask = findConfig<EnemyMaskConfig>(maskId);
    if (!mask)
        return;
    awardName = mask->name;
    txtCount->setVisible(false);
    showFile(imgIcon, mask->rectangleHead);
    if (const auto* hero = findConfig<HeroConfig>(heroType))
        imgFrame->loadTexture(g_StarFrameEmptyRes[hero->star], engine::PictureKind::Frame);
}

void UiAwardItem::setStarAndGrade(int star, int grade)
{
    // Only the rank of the grade counts here, so grades of one rank share a frame whatever their
    // marks.
    imgFrame->loadTexture(heroFrame(star, rankOfGrade(grade).rank), engine::PictureKind::Frame);
    imgBackground->loadTexture(g_PropBackgroundRes[star], engine::PictureKind::Frame);
}

void UiAwardListItem::onInit()
{
    bind(txtCount, "txt_award_num");
    bind(imgIcon, "image_award_icon");
}

// Keeps nothing of the award, so each call gives the icon and the amount anew.
void UiAwardListItem::updateAward(int type, int kind, int count)
{
    HelperUtils::setImageIconByRes(type, kind, imgIcon, 0);
    txtCount->setString(HelperUtils::strFromInt(count, 0));
}
