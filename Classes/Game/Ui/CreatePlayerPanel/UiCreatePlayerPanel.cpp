/*
 * Leads a new player through two steps: choosing a camp on the map, then a role and a name. A tap
 * on an open area shows that camp's details and lets its leader speak; confirming locks the map
 * and zooms into the area, after which an animation leads to the roles. Going back undoes the zoom
 * and the lock but keeps the camp. The chosen role, camp and name come together in onClickCreate,
 * which sends the request.
 */
#include "Game/Ui/CreatePlayerPanel/UiCreatePlayerPanel.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/TextTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/CreatePlayerPanel/Kinds.h"
#include "Game/Ui/LoginPanel/ReturnToLogin.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiCreatePlayerPanel> kRegistration(kUiCreatePlayerPanel);

static constexpr int kMusic = 1027;
static constexpr int kNoCampIntroductionText = 693;
static constexpr int kChooseCampText = 684;
static constexpr int kCampClosedText = 1055;

static constexpr int kHeroAward = 3;
static constexpr int kLongestName = 5; // characters
// Works with the length limit above: five Asian characters have a width of exactly 10.
static constexpr int kWidestName = 10; // an Asian character counts 2
static constexpr int kRoleAtFirst = 2;
// Roles from this one on draw from the women's names; lower ones, and the -1 of no choice yet,
// from the men's.
static constexpr int kFirstWoman = 3;

static constexpr int kChosenAreaZ = 100;
static constexpr float kFlySeconds = 0.5f;
static constexpr float kFlyScale = 3;
static constexpr const char* kFlyTimer = "UiCreatePlayerPanelFly";

UiCreatePlayerPanel::UiCreatePlayerPanel() = default;
UiCreatePlayerPanel::~UiCreatePlayerPanel() = default;

// --- Binding

void UiCreatePlayerPanel::bindMembers()
{
    // -1 stands for nothing chosen. A chosen camp is 1 or more, which is what the tests with camp
    // < 1 rely on.
    role = camp = -1;
    lastTalkCamp = 1;
    isFlying = isCampLocked = false;
    bindMap();
    bindCampDetails();
    bindRoles();
    bindClick(btnClose, "btn_close", &askToReturnToLogin);
    bindClick("btn_back", [this] { onClickBack(); });
    bindClick("btn_select", [this] { onClickSelect(); });
    setIntroduceText(gameText(kNoCampIntroductionText));
}

void UiCreatePlayerPanel::bindMap()
{
    // The map reports camps from 1, while onClickedArea takes an index from 0.
    bindCampMap([this](int tapped) { onClickedArea(tapped - 1); });
    bind(flyNode, "flyNode");
    for (int i = 0; i < kCamps; ++i) {
        areas[i]->ignoreContentAdaptWithSize(false);
        areas[i]->setContentSize(areas[i]->getNormalPictureSize());
        // A closed area only loses its bright look; it still takes taps, which onClickedArea
        // answers with a warning.
        areas[i]->setBright(isCampOpen(i + 1));
    }
    marker->setVisible(false);
    bind(recommendationAward, "node_recommand_gold");
    recommendationAward->setVisible(false);
    bind(imgAward, "img_recomend_icon");
    bind(txtAward, "txt_gold");
}

void UiCreatePlayerPanel::bindCampDetails()
{
    bind(details, "node_select_detail");
    details->setVisible(false);
    bind(campPicture, "spr_camp");
    for (int i = 0; i < std::ssize(heroes); ++i) {
        bindPart(heroes[i], "awardItem_" + std::to_string(i));
        heroes[i]->clear();
        heroes[i]->hide();
    }
}

void UiCreatePlayerPanel::bindRoles()
{
    // The index is captured by value, since the loop has moved on by the time a button is tapped.
    for (int i = 0; i < kRoles; ++i)
        bindClick(roles[i], "btn_role_" + std::to_string(i), [this, i] { onSelectedItem(i); });
    bindEditBox(name, "editor_name");
    name->setMaxLength(kLongestName);
    bindClick("btn_random", [this] { randomName(); });
    bindClick("btn_createplayer", [this] { onClickCreate(); });
}

void UiCreatePlayerPanel::onShow()
{
    randomName();
    SoundManager::getInstance()->playBGM(kMusic, true);
    // Observed before the request goes out, so that the answer finds its listener.
    observe(kCampRecommended, &UiCreatePlayerPanel::onRecommendCamp);
    player().requestRecomentCamp();
    // -1 is no camp, so drawn leaders take turns until the player picks one.
    showForceTalk(-1);
}

// --- The choice of a camp

void UiCreatePlayerPanel::onClickedArea(int clicked)
{
    // Runs before the checks below, so even a closed area, or one tapped while the choice is
    // locked, comes to the front.
    for (int i = 0; i < kCamps; ++i)
        areas[i]->setLocalZOrder(i == clicked ? kChosenAreaZ : 0);
    // A second tap on the chosen camp must not restart its leader's speech.
    if (clicked + 1 == camp || isCampLocked)
        return;
    if (!isCampOpen(clicked + 1))
        return showMessageWarn(kCampClosedText);
    onClickedCamp(clicked);
    details->setVisible(true);
}

void UiCreatePlayerPanel::onClickedCamp(int index)
{
    camp = index + 1;
    showCamp(camp);
    campPicture->stopAllActions();
    campPicture->setVisible(true);
    showHeroes(camp);
    // The award is tied to the recommended camp and disappears when another one is chosen.
    recommendationAward->setVisible(camp == player().campRecommend.camp);
    showForceTalk(camp);
}

void UiCreatePlayerPanel::showHeroes(int ofCamp)
{
    for (int i = 0; i < std::ssize(heroes); ++i) {
        // Hero numbers are the camp times 100 plus a place from 1: the second hero of camp 3 is
        // 302.
        const int heroType = ofCamp * 100 + i + 1;
        const auto* hero = findConfig<HeroConfig>(heroType);
        heroes[i]->show();
        heroes[i]->setAward(kHeroAward, heroType, 1);
        heroes[i]->setNumberVisible(false);
        if (auto* label = heroes[i]->getBoundNode()->find<engine::Text>("txt_hero_name"))
            label->setString(hero ? hero->name : std::string());
    }
}

void UiCreatePlayerPanel::onRecommendCamp()
{
    const S2CCampRecommend& recommended = player().campRecommend;
    recommendationAward->setVisible(false);
    marker->setVisible(recommended.camp >= 1);
    // Without a valid camp there is no award to fill in and no area to place the marker on.
    if (!isCamp(recommended.camp))
        return;
    HelperUtils::setImageIconByRes(1, recommended.awardEconomyType, imgAward, 0);
    setText(txtAward, recommended.awardCount);
    placeMarker(recommended.camp);
}

// --- The leaders speak

static int drawCamp(int lastCamp)
{
    // Gathers the open camps apart from the last speaker's, so that the same leader doesn't speak
    // twice in a row while another is open.
    std::vector<int> open;
    for (int camp = 1; camp <= UiCreatePlayerPanel::kCamps; ++camp)
        if (camp != lastCamp && CampMapPanel::isCampOpen(camp))
            open.push_back(camp);
    // Reached when no camp is open or only the last one is; then any of the eight may speak, even
    // a closed one.
    if (open.empty())
        return HelperUtils::Random(1, UiCreatePlayerPanel::kCamps);
    return open[HelperUtils::Random(0, static_cast<int>(open.size()) - 1)];
}

void UiCreatePlayerPanel::showForceTalk(int ofCamp)
{
    stopTalk();
    int speaker = ofCamp;
    // Only drawn speakers are remembered in lastTalkCamp; a camp the player chose leaves it as it
    // was.
    if (!isCamp(ofCamp))
        speaker = lastTalkCamp = drawCamp(lastTalkCamp);
    // Passes on ofCamp and not the speaker: -1 draws a new leader after each speech, while 3 stays
    // with camp 3. The chain ends with stopTalk or when letLeaderSpeak finds no speech.
    letLeaderSpeak(speaker, [this, ofCamp] { showForceTalk(ofCamp); });
}

// --- To the roles and back

void UiCreatePlayerPanel::onClickSelect()
{
    if (camp < 1)
        return showMessageWarn(kChooseCampText);
    // A second tap during the flight would start it again from the centre.
    if (isFlying)
        return;
    // The target is needed in the map's own coordinates, because breathe divides it by the map's
    // size to get an anchor.
    if (const engine::Node* target = findInArea(camp, "node_recommend"))
        playFlyAnimation(map->toNodeSpace(target->toWorldSpace({})), kFlySeconds);
    stopTalk();
    // Keeps the areas from changing the camp while the roles are shown; onClickBack lifts it.
    isCampLocked = true;
}

// The map itself runs no action. flyNode moves from the map's centre to the point while growing
// from 1 to 3, and breathe copies its place and scale to the map until endFlight.
void UiCreatePlayerPanel::playFlyAnimation(engine::Vec2 point, float seconds)
{
    const engine::Size size = map->getContentSize();
    map->setAnchorPoint({ 0.5f, 0.5f });
    isFlying = true;
    flyNode->stopAllActions();
    // The centre matches the anchor of 0.5 set above, so the zoom starts without a jump.
    flyNode->setPosition(size.width / 2, size.height / 2);
    flyNode->setScale(1);
    flyNode->runAction(engine::parallel(engine::moveTo(seconds, point), engine::scaleTo(seconds, kFlyScale)));
    btnClose->setVisible(false);
    schedule([this](float dt) { breathe(dt); }, 0, kFlyTimer);
    performDelay(seconds, [this] { endFlight(); });
}

void UiCreatePlayerPanel::breathe(float)
{
    if (!isFlying)
        return;
    const engine::Size size = map->getContentSize();
    // Turns the place into a fraction of the map: on a map of 1000 by 800, the point 750, 200
    // gives the anchor 0.75, 0.25. The size must not be 0.
    map->setAnchorPoint({ flyNode->getPositionX() / size.width, flyNode->getPositionY() / size.height });
    map->setScale(flyNode->getScale());
}

void UiCreatePlayerPanel::endFlight()
{
    isFlying = false;
    unschedule(kFlyTimer);
    // The first role is selected only when the animation has finished.
    playUiAnimationWithCallBack("animation0", [this] { onSelectedItem(kRoleAtFirst); });
    btnClose->setVisible(true);
    // The marks would lie over the next step; onClickBack brings the chosen one back through
    // onClickedCamp.
    for (engine::Widget* mark : marks)
        mark->setVisible(false);
}

void UiCreatePlayerPanel::onClickBack()
{
    isCampLocked = false;
    gotoFrameAndPause(0);
    // Undoes what breathe last set, as the flight leaves the map enlarged and anchored at the
    // area.
    map->setAnchorPoint({ 0.5f, 0.5f });
    map->setScale(1);
    // Shows the camp again in full, including its mark, and restarts the speech that onClickSelect
    // stopped.
    if (camp >= 1)
        onClickedCamp(camp - 1);
}

// --- Looks and name

void UiCreatePlayerPanel::onSelectedItem(int chosen)
{
    // Returning to the same role changes nothing, and a new role leaves the name alone, so a typed
    // name is kept.
    if (chosen == role)
        return;
    role = chosen;
    for (int i = 0; i < kRoles; ++i)
        roles[i]->setEnabled(i != role);
}

/// A part of a name from one of the table's rows, of which the first `rows` can be used.
static std::string drawNamePart(int rows, std::string RandNameConfig::* part)
{
    // Without usable rows nothing is drawn, since 1 to 0 is no range. That case and a missing row
    // both give an empty part.
    const auto* row = rows > 0 ? findConfig<RandNameConfig>(HelperUtils::Random(1, rows)) : nullptr;
    return row ? row->*part : std::string();
}

void UiCreatePlayerPanel::randomName()
{
    const GameOptions* options = GameOptions::GetInst();
    name->setString(drawNamePart(options->randLastNameCount, &RandNameConfig::lastName)
        + (role >= kFirstWoman ? drawNamePart(options->randWomanNameCount, &RandNameConfig::woman)
                               : drawNamePart(options->randManNameCount, &RandNameConfig::man)));
}

void UiCreatePlayerPanel::onClickCreate()
{
    const std::string& typed = name->getString();
    // With no name or no camp the tap is ignored without a message; a name that is present but not
    // allowed gets a warning.
    if (typed.empty() || camp < 1)
        return;
    if (!isNameAllowed(typed, kWidestName))
        return showMessageWarn(kBadNameText);
    player().requestCreatePlayer(typed.c_str(), role, camp);
    // Follows the request, so a rejected name never starts the wait.
    beginWait();
}
