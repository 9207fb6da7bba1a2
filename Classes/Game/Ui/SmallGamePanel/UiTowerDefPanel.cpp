/*
 * Runs the tower game from start to result. start() queues the monsters with their times, and
 * update() releases them and lets armed fighters hit. Monsters answer with addScore() or loseHP(),
 * which may end the game in the middle of a loop over places or monsters. Points call fighters to
 * place 0, and drags come back through heroMoveEnd(), which moves, merges or exchanges them. The
 * layers own the pieces, so fighters must be cleared whenever its pointers would outlive them.
 */
#include "Game/Ui/SmallGamePanel/UiTowerDefPanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Data/TowerTables.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SmallGamePanel/Kinds.h"

static const RegisterUi<UiTowerDefPanel> kRegistration(kUiTowerDefPanel);

static constexpr int kStage = 1; // the only one that is played
static constexpr int kFirstLife = 100;
static constexpr int kFirstScore = 30;
static constexpr int kFighterPrice = 50;
static constexpr int kLostText = 999;

void UiTowerDefPanel::bindMembers()
{
    bindClose();
    bind(txtLife, "txt_HP");
    bind(txtScore, "txt_score");
    bind(txtResult, "txt_result");
    bind(monsterLayer, "layout_monster");
    bind(fighterLayer, "layout_hero");
    bindAll(towers,
        { "img_tower", "img_tower_1", "img_tower_2", "img_tower_3", "img_tower_4", "img_tower_5", "img_tower_6" });
    start();
}

void UiTowerDefPanel::start()
{
    const int64_t now = TimeUtils::currentTimeMS();
    arrivals.clear();
    // The table gives seconds from the start; 12 becomes now + 12000. It is widened before the
    // product so that it cannot overflow an int. update() looks only at the front, so the rows
    // have to come in order of time.
    for (const TowerStageConfig* row : allConfigs<TowerStageConfig>())
        if (row->stage == kStage)
            arrivals.push_back({ row->monsterLevel, now + int64_t { row->time } * 1000 });
    fighters = {};
    // Must be set before addScore(), which does nothing while no game is on.
    isPlaying = true;
    life = kFirstLife;
    setText(txtLife, life);
    score = 0;
    createHero(); // the first points pay for none, and only fighters earn more
    addScore(kFirstScore);
}

void UiTowerDefPanel::onShow()
{
    // A finished game stays still when the panel is shown again.
    if (isPlaying)
        scheduleUpdate();
}

void UiTowerDefPanel::gameOver()
{
    // From here on late reports from monsters are ignored by addScore() and loseHP().
    isPlaying = false;
    unscheduleUpdate();
    arrivals.clear();
    fighters = {};
    monsterLayer->removeAllChildren();
    fighterLayer->removeAllChildren();
}

void UiTowerDefPanel::finish(int resultText)
{
    setText(txtResult, gameText(resultText));
    gameOver();
}

// --- Monsters

void UiTowerDefPanel::update(float)
{
    // At most one monster comes per frame; others that are due wait for the next.
    if (!arrivals.empty() && TimeUtils::currentTimeMS() >= arrivals.front().time)
        spawnMonster();
    for (int place = 0; place < kTowerPlaces; ++place)
        if (fighters[place] && fighters[place]->isArmed())
            attack(place);
}

void UiTowerDefPanel::spawnMonster()
{
    auto* monster = makeComponent<UiTowerDefEnemy>();
    // The level is set before opening, because the walk needs its speed.
    if (monster->setLv(arrivals.front().level)) {
        monsterLayer->addChild(monster);
        monster->open();
    }
    // Removed even if the level was unknown, or it would hold up the rest of the queue.
    arrivals.pop_front();
}

std::vector<engine::RefPtr<UiTowerDefEnemy>> UiTowerDefPanel::livingMonsters() const
{
    // A copy with its own references: a hit can empty the layer while the caller still walks
    // through the list.
    std::vector<engine::RefPtr<UiTowerDefEnemy>> living;
    for (const auto& child : monsterLayer->getChildren())
        if (auto* monster = dynamic_cast<UiTowerDefEnemy*>(child.get()); monster && monster->isAlive())
            living.emplace_back(monster);
    return living;
}

/// The last kill ends the game, and the fighter with it.
void UiTowerDefPanel::attack(int place)
{
    // Both are read before the first hit, as the fighter may be gone after it.
    const engine::Rect reach = fighters[place]->getWQRect();
    const int damage = fighters[place]->getDamage();
    for (const auto& monster : livingMonsters())
        if (monster->getGWRect().intersectsRect(reach))
            monster->downHP(damage, false, place);
}

void UiTowerDefPanel::addScore(int points)
{
    if (!isPlaying)
        return;
    score += points;
    summon();
    // The monster just killed has no life left and so does not count as living, even while it
    // fades.
    if (arrivals.empty() && livingMonsters().empty())
        finish(kWonText);
}

void UiTowerDefPanel::loseHP(int damage)
{
    if (!isPlaying)
        return;
    // The damage is the life the monster had left: one that arrives with 30 takes 100 down to 70.
    life = std::max(0, life - damage);
    setText(txtLife, life);
    if (life == 0)
        finish(kLostText);
}

// --- Fighters

void UiTowerDefPanel::createHero()
{
    auto* fighter = makeComponent<UiTowerDefHero>();
    fighterLayer->addChild(fighter);
    // The level comes before the place; put() then starts the charge afresh.
    fighter->setLv(1);
    put(fighter, 0);
}

/// When the points pay for a fighter, and there is room for him.
void UiTowerDefPanel::summon()
{
    // Only one fighter comes per call. With 120 points one is bought and 70 remain; the next waits
    // until place 0 is free.
    if (score >= kFighterPrice && !fighters[0]) {
        score -= kFighterPrice;
        createHero();
    }
    setText(txtScore, score);
}

void UiTowerDefPanel::put(UiTowerDefHero* fighter, int place)
{
    // Does not clear the place he came from; the caller has to.
    fighters[place] = fighter;
    fighter->setRNPos(towers[place]->getPosition(), place);
    fighter->starAim();
}

/// The own place where there is no other.
int UiTowerDefPanel::findTarget(int ownPlace, engine::Vec2 worldPoint) const
{
    for (int place = 0; place < kTowerPlaces; ++place)
        if (place != ownPlace && HelperUtils::getNodeWorldRect(towers[place]).containsPoint(worldPoint))
            return place;
    return ownPlace;
}

void UiTowerDefPanel::heroMoveEnd(int place, engine::Vec2 worldPoint)
{
    // The place is empty if the game ended during the drag.
    if (!getFighter(place))
        return;
    const int target = findTarget(place, worldPoint);
    // The old place is emptied before put() fills the target, so this also works when both are the
    // same and he just returns.
    if (target == place || !fighters[target])
        put(std::exchange(fighters[place], nullptr), target);
    else
        meet(place, target);
    // Place 0 may have become free for a fighter already paid for.
    summon();
}

/// Two of one level merge, as long as there is a higher one; others exchange their levels.
void UiTowerDefPanel::meet(int place, int target)
{
    UiTowerDefHero* dragged = fighters[place];
    UiTowerDefHero* standing = fighters[target];
    const int level = dragged->getLevel();
    if (level != standing->getLevel()) {
        // Only levels change hands, not the fighters: a 2 dragged onto a 5 leaves the 2 there and
        // goes home as a 5.
        dragged->setLv(standing->getLevel());
        standing->setLv(level);
    } else if (findConfig<TowerHeroConfig>(level + 1)) {
        // Two of level 3 leave one of level 4 on the target. The pointer is cleared first, since
        // removal may destroy the dragged one.
        standing->setLv(level + 1);
        fighters[place] = nullptr;
        return dragged->removeFromParent();
    }
    // Also reached by two of the highest level, where the dragged one simply goes back.
    put(dragged, place);
}
