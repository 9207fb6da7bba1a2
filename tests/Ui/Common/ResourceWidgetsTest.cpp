/*
 * Checks the small widgets that show resources: the counter, the strip of counters and the line
 * that sets a need against the stock. The tests write straight into the player's record and then
 * post an event, because an open widget reads the record when it is told to. A resource is named
 * by a type and a parameter, whose meaning depends on the type. One widget often goes through
 * several cases, so remains of the former case would be noticed.
 */
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiFixedWidthDynamicResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "engine/file/Files.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

struct ResourceWidgetsTest : UiTest {
    /// A panel opens only with a layout.
    void allowOpening(int kind)
    {
        // A layout that exists is left as it is. For a kind without a configuration, such as the
        // -1 that stands for no panel, nothing is written.
        if (const UiConfigPramas* panel = findUiConfig(kind); panel && !engine::files::exists(panel->layoutFile))
            file(panel->layoutFile, "<layout/>");
    }
    void setGold(int gold)
    {
        // The record has to be written before the post, since the widgets read it in answer.
        role.gold = gold;
        post(kEconomyChanged);
    }
    engine::Color color(const char* name) const { return find<engine::Text>(name)->getTextColor(); }

    // A reference into the shared processor: what a test writes here is what the widgets see.
    S2CPlayerAttribute& role = PlayerProcessor::sharedPlayerProcessor()->attributes;
};

TEST_F(ResourceWidgetsTest, ACounterReadsEachResourceFromItsOwnPlace)
{
    role = { .level = 20,
        .coin = 12'345,
        .wood = 7,
        .token = 30,
        .forage = 800,
        .warCoin = 21,
        .jade = 17,
        .contestScore = 10 };
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 1, .propType = 1004, .count = 4 });
    // Asked after the record is filled, so the expected text follows whatever limit the player
    // has.
    const std::string limit = std::to_string(PlayerProcessor::sharedPlayerProcessor()->getMaxEconomyByType(1, 9));
    const struct {
        int type, param;
        std::string amount, icon;
    } cases[] = { { 1, 2, "12.3K", "TongQian" }, { 1, 3, "-1", "MuChai" }, { 1, 9, "30/" + limit, "JunLing" },
        { 1, 10, "10", "JiFen" }, { 1, 17, "17", "JadeBi" }, { 1, 21, "21", "ZhanGongBi" }, { 2, 0, "800", "JunLiang" },
        { 7, 1004, "4", "ZhengBa" } };
    auto* counter = makeCell<UiResourceItem>();
    for (const auto& [type, param, amount, icon] : cases) {
        counter->refreshInfo(type, param, false);
        EXPECT_EQ(text("txt_value"), amount);
        EXPECT_EQ(picture("img_icon"), "common/TY_Res_" + icon + "_Middle.png");
    }
    // Type 2 with 0 was forage; with 1 it finds the entry whose uid is 1 and shows its count. The
    // picture of the case before must disappear.
    counter->refreshInfo(2, 1, false);
    EXPECT_EQ(text("txt_value"), "4");
    EXPECT_FALSE(isShown("img_icon"));
}

TEST_F(ResourceWidgetsTest, ACounterRollsToTheLatestAmountAndEndsAsItStood)
{
    role.gold = 100;
    auto* counter = makeCell<UiResourceItem>();
    counter->refreshInfo(1, 1, true);
    counter->show();
    const engine::Node* label = find("txt_value");
    // The label moves and grows during the roll, so its place is noted beforehand for the
    // comparison at the end.
    const engine::Vec2 place = label->getPosition();

    setGold(900);
    step(0.2);
    EXPECT_EQ(text("txt_value"), "100");
    EXPECT_GT(label->getScale(), 2);
    // A roll takes eight ticks, here of 100 each, so three lead from 100 to 400.
    step(0.75); // three ticks
    EXPECT_EQ(text("txt_value"), "400");
    // A new amount during the roll does not start it over. The five ticks left share the new
    // distance: (450 - 400) / 5 = 10, hence 410 after the next.
    setGold(450);
    step(0.1);
    EXPECT_EQ(text("txt_value"), "410");
    step(0.5);
    EXPECT_EQ(text("txt_value"), "450");
    EXPECT_EQ(label->getPosition(), place);
    EXPECT_EQ(label->getAnchorPoint(), (engine::Vec2 { 0, 0.5f }));
    EXPECT_EQ(label->getScale(), 1);
    EXPECT_EQ(label->getColor(), engine::Color {});

    // A roll that was cut short leaves no ticks to the next.
    setGold(100);
    // As long as the two steps above, so the roll is in its midst when refreshInfo() cuts it
    // short.
    step(0.95);
    counter->refreshInfo(1, 1, true);
    setGold(900);
    step(1.5);
    EXPECT_EQ(text("txt_value"), "900");

    // Hidden, it no longer follows the gold and keeps its last text.
    counter->hide();
    setGold(5);
    step(1.5);
    EXPECT_EQ(text("txt_value"), "900");
}

TEST_F(ResourceWidgetsTest, ATapLeadsToMoreOrExplainsTheResource)
{
    auto* counter = makeCell<UiResourceItem>();
    // With the plus a tap leads to where more can be had, and without it to an explanation. Some
    // resources have neither, and then nothing may open.
    const struct {
        int type, param;
        bool showsAdd;
        int opens; // -1: nothing
    } cases[] = { { 1, 1, true, kUiShopPanel }, { 1, 2, true, kUiResourceMultiGainPanel },
        { 2, 0, true, kUiResourceMultiGainPanel }, { 1, 9, true, kUiMessageVipBuyBoxPanel }, { 1, 6, true, -1 },
        { 1, 6, false, kUiItemTipsPanel }, { 7, 1004, false, kUiItemTipsPanel }, { 2, 0, false, -1 } };
    for (const auto& [type, param, showsAdd, opens] : cases) {
        SCOPED_TRACE(testing::Message() << type << " " << param);
        allowOpening(opens);
        counter->refreshInfo(type, param, showsAdd);
        EXPECT_EQ(isShown("btn_add"), showsAdd);
        tap("layout_touch");
        const UiTemplate* opened = UiManager::getInstance()->getLastOpenedUi();
        EXPECT_EQ(opened ? opened->getKindID() : -1, opens);
        // Closing and one step more keep this panel from being taken for the result of the next
        // case, which may expect none.
        if (opened)
            UiManager::getInstance()->closeUi(opened->getKindID());
        step();
    }
}

TEST_F(ResourceWidgetsTest, TheStripShowsTheSlotsThatWereGivenAResource)
{
    auto* strip = makeCell<UiResourceItemNode>();
    strip->setResType(1, 1, 1, true);
    // Giving a slot the resource it already has changes nothing, so the plus from the first call
    // stays.
    strip->setResType(1, 1, 1, false); // the same again
    // Type 0 and type -1 leave their slots empty, and slot 5 lies beyond the last, item4.
    strip->setResType(2, 0, 1, true);
    strip->setResType(3, -1, 1, true);
    strip->setResType(5, 1, 1, true);
    for (const char* slot : { "item0", "item2", "item3", "item4" })
        EXPECT_FALSE(isShown(slot));
    EXPECT_TRUE(isShown("item1,btn_add"));

    strip->show();
    strip->hide();
    // Changed while the strip is hidden. Showing it again must bring the new amount, but not the
    // slots without a resource.
    setGold(70);
    strip->show();
    step(1.5);
    EXPECT_TRUE(isShown("item1"));
    EXPECT_FALSE(isShown("item0"));
    EXPECT_EQ(text("item1,txt_value"), "70");
}

TEST_F(ResourceWidgetsTest, TheNeedLineIsRedWithAButtonUntilAPropFillsTheGap)
{
    using Line = UiDynamicResourceItem;
    role.wood = 499;
    auto* line = makeCell<Line>();
    // The need stands on the left and the stock on the right. The last argument decides which of
    // them is coloured: true the stock, false the need.
    line->setEconomy(1, 3, 500, true);
    EXPECT_EQ(text("txt_left") + text("txt_gap") + text("txt_right"), "500/499");
    EXPECT_EQ(color("txt_left"), Line::DEFAULT);
    EXPECT_EQ(color("txt_right"), Line::RED);
    tap("btn_economy_resource_add");
    EXPECT_TRUE(isOpen(kUiResourcePropPanel));
    tap("btn_close");

    // Exactly enough counts as enough. The line learns of it through the post, without another
    // setEconomy().
    role.wood = 500;
    post(kPropUsedAtOnce);
    EXPECT_EQ(color("txt_right"), Line::GREEN);
    EXPECT_FALSE(isShown("btn_economy_resource_add"));

    line->setDisableAddBtn(true);
    // One wood is missing again, but the button stays away because it was switched off.
    line->setEconomy(1, 3, 501, false);
    EXPECT_EQ(color("txt_left"), Line::RED);
    EXPECT_EQ(color("txt_right"), Line::DEFAULT);
    EXPECT_FALSE(isShown("btn_economy_resource_add"));
    // A need of -1 means that there is none: dashes stand for the number, and nothing counts as
    // missing.
    line->setEconomy(1, 3, -1, false);
    EXPECT_EQ(text("txt_left"), "---");
    EXPECT_EQ(color("txt_left"), Line::GREEN);
}

TEST_F(ResourceWidgetsTest, TheFixedLineStandsEdgeToEdgeAndShrinksToItsWidth)
{
    auto* line = makeCell<UiFixedWidthDynamicResourceItem>();
    engine::Text* model = engine::Text::create("", "", 26);
    model->setTextColor({ 1, 2, 3, 255 });
    line->copyProperties(model);
    line->setAlignLeft(true);
    line->setValuesWithCustomLeftColor(5, 9, UiDynamicResourceItem::GOLDEN);
    EXPECT_EQ(color("txt_left"), UiDynamicResourceItem::GOLDEN);
    EXPECT_EQ(color("txt_right"), model->getTextColor());
    // No greatest width is set yet, so the line keeps its full size.
    EXPECT_EQ(find("layout")->getScale(), 1);

    line->setValues(123'456, 9'999, false);
    line->setMaxWidth(80);
    EXPECT_EQ(color("txt_right"), UiDynamicResourceItem::RED);
    EXPECT_EQ(find("txt_left")->getBoundingBox().origin.x, 0);
    const engine::Rect last = find("txt_right")->getBoundingBox();
    // The box is measured inside the layout, before its scale. Only the right edge times the scale
    // gives the width on the screen, which must be the 80 asked for.
    EXPECT_NEAR((last.origin.x + last.size.width) * find("layout")->getScale(), 80, 0.01);
}

} // namespace
