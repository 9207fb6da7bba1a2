/*
 * Runs a battle from loading to teardown. startPreload fetches pictures ahead for the troops on
 * both sides; onStart builds the battlefield and then either reports to the server or opens the
 * panel for placing heroes. After that breathe drives the battle's objects, the observers and the
 * field once per frame. onEnd resets the player's battle flags and leaves the rest to dropBattle,
 * whose steps depend on their order.
 */
#include "Game/Framework/BattleStage.h"

#include "Game/Battle/BattleContainers.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/layout/LayoutFile.h"

static constexpr int kSharedAnimations[] = { 1, 2, 4, 94, 112 };
// The one list behind startPreload, onStart and onEnd, so a sheet added here is decoded, loaded
// and unloaded without further changes.
static constexpr const char* kSheets[] = {
    "ui/battlePanel/battleEffect.plist", "ui/battlePanel/battleEffect2.plist",
    "animation/battle/battleSceneEffect.plist", "ui/manor/manorBuildingsExt.plist",
    "ui/battlePanel/battlePanel.plist", // of the panel that opens when the troops are deployed
};

void BattleStage::startPreload()
{
    for (const char* sheet : kSheets)
        ResourceManager::decodeAhead(sheet);
    for (const int animation : kSharedAnimations)
        AnimationManager::getInstance()->preLoadAnimationImage(animation);
    std::vector<DeployHeroItem> troops;
    for (int i = 0; i < 9; ++i)
        for (const DeployHeroList* side : { &heroBag().selfDeployList, &heroBag().enemyDeployList })
            if (side->cells[i].item.heroId > 0)
                preLoadHeroResource(troops.emplace_back(side->cells[i].item));
    // Gets the occupied cells of both sides in turn, own cell 0, enemy cell 0, own cell 1 and so
    // on, 18 at most.
    prepareTroops(troops);
}

void BattleStage::preLoadHeroResource(const DeployHeroItem& item)
{
    const auto preload = [](int animation) { AnimationManager::getInstance()->preLoadAnimationImage(animation); };
    const auto* hero = findConfig<HeroConfig>(item.heroType);
    // Without a hero row the soldier can't be found, and the skill's effects are skipped too.
    if (!hero)
        return;
    // The soldier row has two keys: the hero's kind and the soldier level of this troop.
    if (const auto* soldier = findConfig<SoldierConfig>(hero->kind, item.soldierLevel))
        preload(soldier->animationID);
    if (const auto* skill = findConfig<HeroSkillConfig>(item.heroType))
        for (const int animation :
            { skill->launcherEffectUp, skill->launcherEffectDown, skill->targetEffectUp, skill->targetEffectDown })
            if (animation > 0)
                preload(animation);
}

/// Tells the server that the player is ready. False when the player has to place the heroes first.
static bool enterBattle()
{
    static constexpr int kWatcherTypes = 7; // that the server knows
    switch (user().getCurrentBattleType()) {
    case kMercenaryBattle:
        battle().requestMercenaryBorrowDeployFinish();
        return true;
    case kCaptureBattle:
    case kVersusBattle:
        // The order decides: a player under capture protection reports ready even when the battle
        // is also a consecutive one. Only without protection does a consecutive battle lead to
        // placing heroes.
        if (user().getIsCaptureProtect())
            battle().requestCaptureRobProtectReady();
        else if (user().getIsCaptureConsecBattle())
            return false;
        else {
            // Emptied before the request goes out, so nothing of an earlier layout is left when
            // this battle begins.
            countryWar().watchLayout = {};
            battle().requestCaptureDeployFinish();
        }
        return true;
    case kWatchedBattle:
        // A watcher type outside 0 to 6 sends nothing, yet the result is still true, because a
        // watcher has no heroes to place.
        if (user().getWatcherType() >= 0 && user().getWatcherType() < kWatcherTypes)
            countryWar().requestWatcherEnterBattleReady();
        return true;
    case kTransferBattle:
        user().getIsRobber() ? battle().requestTransferRobChallengeBattleDeployFinish()
                             : battle().requestTransferRobProtectReady();
        return true;
    case kEncampBattle:
        user().getIsRobber() ? battle().requestEncampRobChallengeBattleDeployFinish()
                             : battle().requestEncampRobProtectReady();
        return true;
    case kGatherBattle:
        user().getIsRobber() ? battle().requestResourceGatherRobAttachReady()
                             : battle().requestResourceGatherRobProtectReady();
        return true;
    case kConvoyBattle:
        user().getIsRobber() ? battle().requestConvoyRobDeployFinish() : battle().requestConvoyProtectReady();
        return true;
    case kBarbarianBattle:
        battle().requestBarbarianDeployFinish();
        return true;
    case kBanditBattle:
        battle().requestBanditDeployFinish();
        return true;
    // For all other battle types nothing is sent here, and onStart opens the panel for placing
    // heroes.
    default:
        return false;
    }
}

/// The panel opens in the battle's first frame; its files are parsed now, behind the loading screen.
static void prepareHud()
{
    const bool isWatched = user().getCurrentBattleType() == kWatchedBattle;
    engine::preloadLayout(findUiConfig(isWatched ? kUiBattleWatchPanel : kUiBattlePanel)->layoutFile);
}

void BattleStage::onStart(const void*, int, int)
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->loadImage(sheet, false);
    battlefield = Battlefield::create();
    if (Battlefield* field = getBattlefield())
        field->loadBattleMap(HelperUtils::Random(2, 5));
    prepareHud();
    // Reset before enterBattle contacts the server, so values that come with its answer aren't
    // overwritten.
    battle().moraleSynced = false;
    battle().morale = 0;
    UiManager& panels = *UiManager::getInstance();
    if (enterBattle())
        GameManager::getInstance()->playerBattleBGM();
    else
        panels.openUi(kUiBattleBeforeDeployPanel);
    // These open in both cases, after the deploy panel if there is one.
    for (const int panel : { kUiGameTouchEffect, kUiTaskGuidePanel, kUiBigEventPanel })
        panels.openUi(panel);
}

void BattleStage::breathe(float dt)
{
    updateBattleContainers(dt);
    // Observers get a pointer to this call's dt and must not keep it. The field is looked up only
    // afterwards, so one that an observer has dropped isn't touched.
    post(kBattleFrame, &dt);
    if (Battlefield* field = getBattlefield())
        field->breathe(dt);
}

void BattleStage::onEnd()
{
    // A protection that was waiting during this battle becomes the flag that enterBattle reads for
    // the next one.
    user().setIsCaptureProtect(user().getIsCaptureWaitingProtect());
    user().setIsRobber(false);
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->unLoadImage(sheet);
    countryWar().clearWatchStates();
    dropBattle(battlefield);
}

// Takes the caller's own pointer by reference, so that it is null afterwards. The pointer may also
// be null on entry; the rest is still cleared.
void dropBattle(engine::RefPtr<engine::Node>& battlefield)
{
    // The battle's objects go first, while the board and the animation pools still exist.
    destroyBattleContainers();
    if (auto* field = static_cast<Battlefield*>(battlefield.get())) {
        field->unloadBattleMap();
        field->removeFromParent();
    }
    battlefield = nullptr;
    // The nodes have to go before removeAllResourceData unloads the sheets they draw from.
    AnimationManager::getInstance()->destroy();
    AnimationManager::getInstance()->removeAllResourceData();
    UiManager::getInstance()->clearStack(false);
    MessageCenter::sharedMessageCenter()->dumpAllObservers();
    // Comes last, when the board, the animations and the panels have let go of their pictures.
    ResourceManager::getInstance()->cleanup();
}

// The member is declared as a plain node, but onStart puts only a Battlefield into it, so the cast
// holds. Null stays null.
Battlefield* BattleStage::getBattlefield() const { return static_cast<Battlefield*>(battlefield.get()); }

// Constructed when the program starts, which ties kBattleStage to this class without a call from
// elsewhere.
static const RegisterStage<BattleStage> kRegistration(kBattleStage);
