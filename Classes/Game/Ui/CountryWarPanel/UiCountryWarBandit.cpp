/*
 * Draws a band of bandits on the map: a random pose, name, level, remaining life and, while it is
 * fought, the fight animation. The pose is chosen once when the widget is built, and
 * setBanditPoint stores a record and redraws the rest from it. A tap asks the server for the
 * band's details by the id in that record.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"

#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/TroopFigure.h"
#include "engine/picture/SpriteFrame.h"

static constexpr const char* kNamePictures[] = {
    "bandit/banditNames/bandit_name_coin.png",
    "bandit/banditNames/bandit_name_forage.png",
    "bandit/banditNames/bandit_name_soldier.png",
    "bandit/banditNames/bandit_name_guildb.png",
    "bandit/banditNames/bandit_name_honor.png",
    "bandit/banditNames/bandit_name_jade.png",
    "bandit/banditNames/bandit_name_Hanfei.png",
    "bandit/banditNames/bandit_name_Daqiu.png",
    "bandit/banditNames/bandit_name_Bingxian.png",
};

void UiCountryWarBandit::onInit()
{
    bind(nodeFight, "node_fightAnim");
    if (auto* area = findWidget<engine::Widget>("layout_touch")) {
        bindClick(area, [this] {
            countryWar().requestCountryBanditInfo(banditData.banditId);
            beginWait();
        });
        // The touch area lies on the map, so touches are let through to it and dragging can begin
        // on a band.
        war::letTouchesPass(area, war::kOnMapTolerance);
    }
    bind(imgLevel, "img_level");
    bind(imgName, "img_bandit_name");
    imgName->ignoreContentAdaptWithSize(true);
    bind(barLife, "bar_status");
    choosePose();
}

void UiCountryWarBandit::choosePose()
{
    const std::array poses { getWidget("node_anim_up"), getWidget("node_anim_down") };
    // One number decides two things: half of it picks the pose, its parity mirrors it. So 1 is the
    // first pose mirrored, 2 the second as it is.
    const int choice = HelperUtils::Random(0, 3);
    showOneOf(poses, choice / 2);
    if (choice % 2 == 1)
        poses[choice / 2]->setScaleX(-1);
}

/// Leaving the map stops the fight where it is.
void UiCountryWarBandit::cleanup()
{
    UiComponent::cleanup();
    showTroopFight(nodeFight, false);
}

void UiCountryWarBandit::setBanditPoint(const BanditPoint& point)
{
    banditData = point;
    refreshUi();
}

void UiCountryWarBandit::refreshUi()
{
    static constexpr float kScale = 1.6f, kVersusScale = 1.2f;
    // An id below 1 means that no record has been set yet.
    if (banditData.banditId < 1)
        return;
    // Comes before the type's lookup, so the fight is shown or ended even for a type without a
    // row.
    showTroopFight(nodeFight, banditData.banditState == 1);
    const auto* type = findConfig<BanditTypeConfig>(banditData.banditType);
    if (!type)
        return;
    const std::string_view name = PictureTable(kNamePictures)[type->genre];
    // The genre is the index into the name pictures, so their order matters. A picture that isn't
    // loaded is replaced by an empty name.
    showFrame(imgName, engine::frames::get(name) ? name : "");
    barLife->setPercent(troopPercent(banditData.life, banditData.maxLife));
    const int level = showPointLevel(imgLevel, type->level);
    const engine::Node* sample = findWidget(formatted("node_level_scale_%d", level));
    // The layout may hold a sample node whose scale suits the level. Without one the versus map
    // uses 1.2 and other maps 1, which makes 1.6 * 1.2 = 1.92 or 1.6.
    setScale(kScale * (sample ? sample->getScale() : countryWar().stageType == kVersusMap ? kVersusScale : 1));
}
