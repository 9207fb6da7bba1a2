#include "Game/Ui/CreatePlayerPanel/UiCreatePlayerPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/TextTables.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Parts/UiTalkAnimation.h"
#include "Game/Ui/LoginPanel/ReturnToLogin.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiCreatePlayerPanel> kRegistration(kUiCreatePlayerPanel);

static constexpr const char* kSheets[]
    = { "ui/createRolePanel/selectCampPanel.plist", "ui/createRolePanel/selectCampPanel01.plist" };
static constexpr const char* g_selectCampFlag[] = { "Qi", "Chu", "Qin", "Yan", "Zhao", "Wei", "Han", "Yue" };

static constexpr int kMusic = 1027;
static constexpr int kFirstIntroductionText = 685; // one a camp
static constexpr int kNoCampIntroductionText = 693;
static constexpr int kBadNameText = 519;
static constexpr int kChooseCampText = 684;
static constexpr int kCampClosedText = 1055;

static constexpr int kHeroAward = 3;
static constexpr int kLongestName = 5; // characters
static constexpr int kWidestName = 10; // an Asian character counts 2
static constexpr size_t kIntroductionWidth = 21; // of a line
static constexpr int kRoleAtFirst = 2;
static constexpr int kFirstWoman = 3;

static constexpr int kRecommendationZ = 1000;
static constexpr int kChosenAreaZ = 100;
static constexpr float kFlySeconds = 0.5f;
static constexpr float kFlyScale = 3;
static constexpr const char* kFlyTimer = "UiCreatePlayerPanelFly";
static constexpr int kTalkTag = 64;
static constexpr int kNextTalkTag = 65;
static constexpr float kTalkLeavesSeconds = 0.6f;

static bool isCampOpen(int camp) { return User::sharedUser()->zoneFlags[camp - 1] > 0; }

UiCreatePlayerPanel::UiCreatePlayerPanel() = default;
UiCreatePlayerPanel::~UiCreatePlayerPanel() = default;

void UiCreatePlayerPanel::onLoadExternRes()
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->loadImage(sheet, true);
}

void UiCreatePlayerPanel::onUnLoadExternRes()
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->unLoadImage(sheet, true);
}

// --- Binding

void UiCreatePlayerPanel::bindMembers()
{
    role = camp = lastTalk = -1;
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
    bind(map, "map_layout");
    bind(flyNode, "flyNode");
    for (int i = 0; i < kCamps; ++i) {
        bind(areas[i], "btn_area_" + std::to_string(i));
        areas[i]->ignoreContentAdaptWithSize(false);
        areas[i]->setContentSize(areas[i]->getNormalTextureSize());
        areas[i]->setAlphaTestEnabled(true);
        areas[i]->setBright(isCampOpen(i + 1));
        bindClick(areas[i], [this, i] { onClickedArea(i); });
        bind(marks[i], "img_sel_" + std::to_string(i));
        marks[i]->setVisible(false);
    }
    bindPart(talk, "talkAnimation");
    talk->hide();
    bind(recommendation, "node_recomend");
    recommendation->setLocalZOrder(kRecommendationZ);
    recommendation->setVisible(false);
    bind(recommendationSpace, "spr_shili");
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
    bind(txtCampName, "txt_cur_camp_name");
    bind(imgFlag, "img_camp");
    bind(introduction[0], "txt_introduce_0");
    bind(introduction[1], "txt_introduce_1");
    for (int i = 0; i < std::ssize(heroes); ++i) {
        bindPart(heroes[i], "awardItem_" + std::to_string(i));
        heroes[i]->clear();
        heroes[i]->hide();
    }
}

void UiCreatePlayerPanel::bindRoles()
{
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
    observe(kCampRecommended, &UiCreatePlayerPanel::onRecommendCamp);
    PlayerProcessor::sharedPlayerProcessor()->requestRecomentCamp();
    showForceTalk(-1);
}

// --- The choice of a camp

engine::Node* UiCreatePlayerPanel::findInArea(int number, const char* child) const
{
    return areas[number - 1]->getChildByName(child);
}

void UiCreatePlayerPanel::onClickedArea(int clicked)
{
    for (int i = 0; i < kCamps; ++i)
        areas[i]->setLocalZOrder(i == clicked ? kChosenAreaZ : 0);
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
    for (int i = 0; i < kCamps; ++i)
        marks[i]->setVisible(i == index);
    campPicture->stopAllActions();
    campPicture->setVisible(true);
    txtCampName->setString(gameText(g_CountryWarNames[camp]));
    imgFlag->ignoreContentAdaptWithSize(false);
    imgFlag->loadTexture(std::string("selectCampPanel/Selectcountry_Country_") + g_selectCampFlag[index] + ".png",
        engine::PictureKind::Frame);
    showHeroes(camp);
    setIntroduceText(gameText(kFirstIntroductionText + index));
    recommendationAward->setVisible(camp == PlayerProcessor::sharedPlayerProcessor()->campRecommend.camp);
    showForceTalk(camp);
}

void UiCreatePlayerPanel::showHeroes(int ofCamp)
{
    for (int i = 0; i < std::ssize(heroes); ++i) {
        const int heroType = ofCamp * 100 + i + 1;
        const auto* hero = findConfig<HeroConfig>(heroType);
        heroes[i]->show();
        heroes[i]->setAward(kHeroAward, heroType, 1);
        heroes[i]->setNumberVisible(false);
        if (auto* label = heroes[i]->getBoundNode()->find<engine::Text>("txt_hero_name"))
            label->setString(hero ? hero->name : std::string());
    }
}

void UiCreatePlayerPanel::onRecommendCamp(const void*)
{
    const S2CCampRecommend& recommended = PlayerProcessor::sharedPlayerProcessor()->campRecommend;
    recommendationAward->setVisible(false);
    recommendation->setVisible(recommended.camp >= 1);
    if (recommended.camp < 1 || recommended.camp > kCamps)
        return;
    HelperUtils::setImageIconByRes(1, recommended.awardEconomyType, imgAward, 0);
    setText(txtAward, recommended.awardCount);
    if (const engine::Node* place = findInArea(recommended.camp, "node_recommend"))
        recommendation->setPosition(recommendationSpace->convertToNodeSpace(place->convertToWorldSpace({})));
}

void UiCreatePlayerPanel::setIntroduceText(const std::string& text)
{
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units))
        return;
    for (size_t i = 0; i < introduction.size() && i * kIntroductionWidth < units.size(); ++i) {
        std::string line;
        engine::utf16ToUtf8(units.substr(i * kIntroductionWidth, kIntroductionWidth), line);
        introduction[i]->setString(line);
    }
}

// --- The leaders speak

static int drawCamp(int lastCamp)
{
    std::vector<int> open;
    for (int camp = 1; camp <= UiCreatePlayerPanel::kCamps; ++camp)
        if (camp != lastCamp && isCampOpen(camp))
            open.push_back(camp);
    if (open.empty())
        return HelperUtils::Random(1, UiCreatePlayerPanel::kCamps);
    return open[HelperUtils::Random(0, static_cast<int>(open.size()) - 1)];
}

/// One of the camp's speeches by their weights, but not the last one; 0 when there is none.
static int drawSpeech(int camp, int lastSpeech)
{
    const int count = ConfigManager::sharedConfigManager()->getConfigSizeByGenre(kGenreForce);
    const auto weightOf = [camp, lastSpeech](int speech) {
        const auto* force = speech == lastSpeech ? nullptr : findConfig<ForceConfig>(speech);
        return force && force->camp == camp ? force->percent : 0;
    };
    int total = 0;
    for (int speech = 1; speech <= count; ++speech)
        total += weightOf(speech);
    if (total <= 0)
        return 0;
    int rest = HelperUtils::Random(1, total);
    int speech = 1;
    while ((rest -= weightOf(speech)) > 0)
        ++speech;
    return speech;
}

void UiCreatePlayerPanel::showForceTalk(int ofCamp)
{
    stopTalk();
    int speaker = ofCamp;
    if (ofCamp < 1 || ofCamp > kCamps)
        speaker = lastTalkCamp = drawCamp(lastTalkCamp);
    const int speech = drawSpeech(speaker, lastTalk);
    const engine::Node* place = findInArea(speaker, "node_talk");
    if (speech == 0 || !place)
        return;
    lastTalk = speech;
    talk->show();
    talk->getBoundNode()->setPosition(map->convertToNodeSpace(place->convertToWorldSpace({})));
    talk->setForceType(speech);
    talk->playUiAnimation("animation0", false);

    const auto next = [this, ofCamp] { showForceTalk(ofCamp); };
    const auto leave = [this, next] {
        talk->playUiAnimation("animation1", false);
        HelperUtils::performFuntionDelay(getRootNode(), next, kTalkLeavesSeconds, kNextTalkTag);
    };
    HelperUtils::performFuntionDelay(getRootNode(), leave, findConfig<ForceConfig>(speech)->delayTime, kTalkTag);
}

void UiCreatePlayerPanel::stopTalk()
{
    talk->hide();
    getRootNode()->stopActionByTag(kTalkTag);
    getRootNode()->stopActionByTag(kNextTalkTag);
}

// --- To the roles and back

void UiCreatePlayerPanel::onClickSelect()
{
    if (camp < 1)
        return showMessageWarn(kChooseCampText);
    if (isFlying)
        return;
    if (const engine::Node* target = findInArea(camp, "node_recommend"))
        playFlyAnimation(map->convertToNodeSpace(target->convertToWorldSpace({})), kFlySeconds);
    stopTalk();
    isCampLocked = true;
}

void UiCreatePlayerPanel::playFlyAnimation(engine::Vec2 point, float seconds)
{
    const engine::Size size = map->getContentSize();
    map->setAnchorPoint({ 0.5f, 0.5f });
    isFlying = true;
    flyNode->stopAllActions();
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
    map->setAnchorPoint({ flyNode->getPositionX() / size.width, flyNode->getPositionY() / size.height });
    map->setScale(flyNode->getScale());
}

void UiCreatePlayerPanel::endFlight()
{
    isFlying = false;
    unschedule(kFlyTimer);
    playUiAnimationWithCallBack("animation0", [this] { onSelectedItem(kRoleAtFirst); });
    btnClose->setVisible(true);
    for (engine::Widget* mark : marks)
        mark->setVisible(false);
}

void UiCreatePlayerPanel::onClickBack()
{
    isCampLocked = false;
    gotoFrameAndPause(0);
    map->setAnchorPoint({ 0.5f, 0.5f });
    map->setScale(1);
    if (camp >= 1)
        onClickedCamp(camp - 1);
}

// --- Looks and name

void UiCreatePlayerPanel::onSelectedItem(int chosen)
{
    if (chosen == role)
        return;
    role = chosen;
    for (int i = 0; i < kRoles; ++i)
        roles[i]->setEnabled(i != role);
}

/// A part of a name from one of the table's rows, of which the first `rows` can be used.
static std::string drawNamePart(int rows, std::string RandNameConfig::*part)
{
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
    if (typed.empty() || camp < 1)
        return;
    if (TextRegexManager::sharedTextRegexManager()->trimName(typed.c_str()) != typed
        || HelperUtils::isTextInlimit(typed, kWidestName) || !HelperUtils::isTextInCJK(typed))
        return showMessageWarn(kBadNameText);
    PlayerProcessor::sharedPlayerProcessor()->requestCreatePlayer(typed.c_str(), role, camp);
    beginWait();
}
