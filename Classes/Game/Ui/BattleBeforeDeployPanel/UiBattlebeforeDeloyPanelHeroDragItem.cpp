/*
 * Makes an own place both the source and the target of a drag. It shows whom the current mission
 * has at its row and column; a drop changes that mission in User, and the panel then redraws all
 * places from it. The panel must therefore set row and column before showMissionHero().
 */
#include "Game/Ui/BattleBeforeDeployPanel/UiBattlebeforeDeloyPanelHeroDragItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattleBeforeDeployPanel.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kDropSound = 1134;

using Place = UiBattlebeforeDeloyPanelHeroDragItem;

void Place::onInit()
{
    UiHeroDeployItem::onInit();
    restraint.init(getWidget("node_restainEffect"), "ui/battleBeforeDeployPanel/battleBeforeRestainEnemyEffect.csb");
    getTouchNode()->setTouchCallback([this](engine::Widget* area, engine::TouchPhase phase) {
        // An empty place starts no drag. In the contest the place is filled by type, so the type
        // is tested there instead of the id.
        if ((currentBattleType() == kContendBattle ? getHeroType() : getHeroID()) > 0)
            followTouch(area, phase);
    });
}

void Place::showMissionHero()
{
    const int hero = user().getMissionHeroIdByPos(row, column);
    if (hero < 1) {
        clear();
    } else if (currentBattleType() == kContendBattle) { // its team holds hero types
        setHeroWithParams(hero, contest().commonLevel, contest().commonGrade, 0);
    } else {
        setHeroID(hero);
        if (currentBattleType() == kCaptureBattle)
            showForce(false, true);
    }
}

const HeroConfig* Place::findHero() const
{
    // Goes from the hero's id to his entry in the bag and from there to his type's configuration;
    // a missing link gives null.
    const HeroEntry* entry = getHeroID() > 0 ? heroBag().getHeroEntryById(getHeroID()) : nullptr;
    return entry ? findConfig<HeroConfig>(entry->heroType) : nullptr;
}

void Place::playRestainEffect(bool play) { play ? restraint.play(true) : restraint.stop(); }

engine::Node* Place::createDragObject()
{
    engine::Node* node = createDragImage();
    // The dragged picture is a deploy item of its own, so it has to be given the force display and
    // the running soldier effect.
    if (auto* image = node ? dynamic_cast<UiHeroDeployItem*>(node->getUserObject()) : nullptr) {
        image->showForce(false, currentBattleType() == kCaptureBattle);
        image->playSoldierKindEffect(isPlayingSoldierKindEffect());
    }
    return node;
}

void Place::onEndDrag(int isAccepted)
{
    // onStartDrag() hid the hero. If no place took him, no refresh follows, and he must be shown
    // again here.
    if (isAccepted < 1)
        showContent(true);
    playSound(kDropSound);
}

void Place::onAcceptObject(UiDragCreater* source, int)
{
    // Comes before the return below, so that a hero dropped on his own place reappears.
    showContent(true);
    const auto* from = dynamic_cast<Place*>(source);
    if (!from || from == this)
        return;
    // Both ids are read before either is removed. With A at (0,0) dropped on B at (1,2), A ends at
    // (1,2) and B at (0,0); on a free place only A moves.
    const int dragged = user().getMissionHeroIdByPos(from->row, from->column);
    const int displaced = user().getMissionHeroIdByPos(row, column);
    user().removeMissionHeroId(dragged);
    user().removeMissionHeroId(displaced);
    user().addMissionHeroIdAtPos(dragged, row, column);
    if (displaced > 0)
        user().addMissionHeroIdAtPos(displaced, from->row, from->column);
    if (auto* panel = findOpenPanel<UiBattleBeforeDeployPanel>())
        panel->refresh();
}
