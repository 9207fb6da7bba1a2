// The buttons of the map's main panel, the developers' command box, and the fingers on the map.

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/Features.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/BattleArrayPanel/Kinds.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSoldierLinePanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTocampPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MainPanel/MainMenu.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/action/Action.h"
#include "engine/widget/Layout.h"
#include "engine/widget/TextInputs.h"

#include <cstdio>

// --- Buttons

void UiCountryWarMainPanel::bindButton(std::string_view name, std::function<void()> action, int sound)
{
    // Every phase but Began and Moved sets the scale back to 1, so the button does not stay small
    // however the touch ends. Moved leaves the scale as it is.
    static constexpr float kPressedScale = 0.94f;
    bindClick(name, std::move(action), sound)->setTouchCallback([](engine::Widget* button, engine::TouchPhase phase) {
        if (phase != engine::TouchPhase::Moved)
            button->setScale(phase == engine::TouchPhase::Began ? kPressedScale : 1);
    });
}

void UiCountryWarMainPanel::bindButtons()
{
    static constexpr std::pair<const char*, int> kPanelButtons[] = {
        { "btn_hero", kUiHeroListPanel },
        { "btn_country", kUiNationMainPanel },
        { "btn_deploy", kUiBattleArrayPanel },
        { "btn_mail", kUiMailPanel },
        { "btn_prop", kUiMagicItemOperatePanel },
        { "btn_equip", kUiItemOperatePanel },
        { "btn_middle_map", kUiCountryWarMiddleMapPanel },
        { "btn_hero_countrywar", kUiCountryWarHeroListPanel },
        { "btn_mission", kUiTaskPanel },
    };
    for (const auto& [name, kind] : kPanelButtons)
        bindButton(name, [kind = kind] { openPanel(kind); });
    bindButton("btn_rank", [] { openPanel(kUiRankingPanel); }, kNoSound);
    for (const char* home : { "btn_home", "btn_home_Versus" })
        bindButton(home, [this] { goHome(); });
    bindButton("btn_detail", [this] {
        if (stageType != kVersusMap)
            return void(openPanel(kUiCountryWarSituationPanel));
        // On the versus map the tap opens no panel by itself but asks the server, with the wait
        // begun before the request.
        beginWait();
        versus().requestVersusSituationInfo();
    });
    bindButton("btn_gm", [this] { runCommand(); });
    bindButton("btn_help_info", [this] {
        guild().requestGuildWorkHelpAssistAll();
        // Hidden at once, without waiting for an answer; onRecvGuildWorkHelpNotify() shows it
        // again if helpCount is above 0.
        btnHelp->setVisible(false);
    });
    bindButton("btn_guild", openGuild);
    bindButton("btn_soldierLine", [this] { toggleSoldierLines(); });

    bind(btnHelp, "btn_help_info");
    // Only the look depends on the feature here; openGuild is bound to the tap either way.
    getWidget<engine::Widget>("btn_guild")->setBright(isFeatureOpen(kGuildFeature));
    getWidget("btn_middle_map")->setLocalZOrder(2);
    bindEditBox(editCommand, "edit_gm");
    getWidget("img_input_bg")->setVisible(false);
}

// The city is read at the tap, so a target that changed after the binding is followed. A slot
// without a city leads to the strategy panel instead.
static void goToTarget(int slot)
{
    if (const int cityId = guild().strategy.units[slot].cityId; cityId > 0)
        war::map().fastMoveToCity(cityId, true);
    else
        openPanel(kUiNationStrategyPanel);
}

// Camp 1 goes to city 501, camp 2 to 503 and camp 3 to 502, so the order of the list matters. Any
// other camp, or a city that the table lacks, leaves the camera where it is.
static void goToBarbarians()
{
    static constexpr int kCities[] = { 501, 503, 502 }; // of the camps from 1
    const int camp = player().role.camp;
    if (camp < 1 || camp > std::ssize(kCities))
        return;
    if (const auto place = findPlace<CityConfig>(kCities[camp - 1]))
        war::map().setFastMove(*place);
}

void UiCountryWarMainPanel::bindClickAreas()
{
    bindClick("layout_coin_add", [] {
        if (auto* panel = openPanel<UiResourceMultiGainPanel>(kUiResourceMultiGainPanel))
            panel->setSelectedTab(1, 2);
    });
    bindClick("layout_gold_add", [] { openPanel(kUiShopPanel); });
    bindClicks(targets, "layout_target_%d", goToTarget);
    bindClick("layout_touch_middle_map", [] { openPanel(kUiCountryWarMiddleMapPanel); }, kNoSound);
    bindClick(layoutBarbarian, "layout_barbarian", goToBarbarians);
    // Stays hidden until onRefreshBarbarian() finds an invasion; on the versus map that method
    // returns before it touches the layout.
    layoutBarbarian->setVisible(false);
    getWidget<engine::Layout>("layout_touch")
        ->setMultiTouchCallback([this](engine::Widget*, const std::vector<engine::Touch*>& touches,
                                    engine::TouchPhase phase) { onTouchMap(touches, phase); });
    // The areas below are bound on the world map alone.
    if (stageType == kVersusMap)
        return;
    bindClick("touch_detail", [] {
        if (requireFeature(kWarShopFeature))
            openPanel(kUiShopWarcoinPanel);
    });
    bindClick("touch_score", [] { openPanel(kUiCountryWarSituationPanel); });
}

// Sends the request before the panel closes and the manor loads. Both the request and the second
// stage given to loadStage() depend on the map, so a change to one has to consider the other.
void UiCountryWarMainPanel::goHome()
{
    const bool isVersus = stageType == kVersusMap;
    isVersus ? countryWar().requestVersusLevel() : countryWar().requestLeaveCountryMap();
    close();
    GameManager::getInstance()->loadStage(kManorStage, isVersus ? kVersusStage : kCountryWarStage);
}

void UiCountryWarMainPanel::toggleSoldierLines()
{
    // The encampment list goes in either case, also when the tap hides the soldier lines.
    encampList->hide();
    soldierLines->setVisible(!soldierLines->getBoundNode()->isVisible());
}

void UiCountryWarMainPanel::runCommand()
{
    const std::string command = editCommand->getString();
    // A number that the command leaves out stays -1: showGuide(12) yields 12 and -1,
    // showGuide(12,3) yields 12 and 3. At most nine characters are read for each, so the value
    // fits a 32-bit int.
    int first = -1, second = -1;
    if (std::sscanf(command.c_str(), "showGuide(%9d,%9d)", &first, &second) >= 1) {
        popPanel();
        return NewGuideManager::sharedNewGuideManager()->setNewGuideAndShow(first, second);
    }
    if (std::sscanf(command.c_str(), "goto(%9d)", &first) == 1)
        return war::map().fastMoveToCity(first, true);
    // This command opens its panel and is then sent to the server like other text, whereas
    // showGuide and goto have returned by now.
    if (command == "country")
        openPanel(kUiNationMainPanel);
    if (!command.empty())
        player().requestGMCommand(command.c_str());
}

// --- The camera

void UiCountryWarMainPanel::onTouchMap(std::span<engine::Touch* const> touches, engine::TouchPhase phase)
{
    // Stands before the early return, so that the fingers are told of every phase.
    fingers.follow(touches, phase);
    if (phase == engine::TouchPhase::Began) {
        encampList->hide();
        soldierLines->hide();
        showChatBig(false);
        return;
    }
    const bool isMoving = phase == engine::TouchPhase::Moved;
    // A fade starts only when the state changes: Began, Moved, Moved, Ended gives one fade out at
    // the first Moved and one fade in at the end. A plain tap starts none and just sets the first
    // two bars to full opacity.
    if (hudFaded != isMoving)
        fadeBars(isMoving);
    else if (!isMoving)
        for (engine::Node* bar : { bars[0], bars[1] })
            bar->setOpacity(255);
    // Refreshes once the touch is over and the camera has no speed; a map that still glides is not
    // refreshed here.
    if (!isMoving && war::map().getSpeed() == engine::Vec2())
        war::map().refreshPart(true);
}

void UiCountryWarMainPanel::fadeBars(bool faded)
{
    static constexpr float kFadeSeconds = 0.25f;
    // Noted at the start, so that further moves during the fade do not begin it anew.
    hudFaded = faded;
    for (engine::Node* bar : bars) {
        bar->stopAllActions(); // a short drag ends before they have gone
        bar->runAction(faded ? engine::fadeOut(kFadeSeconds) : engine::fadeIn(kFadeSeconds));
    }
}
