// A troop as a squad: its soldiers, its life and what shows on it. Its commands are in TroopCommands.cpp.

#include "Game/Battle/Troop.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Battle/BloodContainer.h"
#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Buffer.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Battle/Flag.h"
#include "Game/Battle/FloatingLabels.h"
#include "Game/Battle/HeroContainer.h"
#include "Game/Battle/SkillRange.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/SoldierContainer.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "engine/widget/ImageView.h"

#include <algorithm>

static constexpr int kPassiveAnimation = 94, kTacticAnimation = 127;
static constexpr int kBanditScaleValue = 24; // in percent

/// The first soldiers fill the middle of the block, the later ones its edges.
static constexpr GridPos kFormation[Troop::kMaxSoldiers] = { { 2, 1 }, { 1, 1 }, { 1, 2 }, { 2, 2 }, { 3, 1 }, { 2, 0 },
    { 1, 0 }, { 3, 0 }, { 3, 2 }, { 0, 0 }, { 2, 3 }, { 0, 2 }, { 0, 1 }, { 1, 3 }, { 3, 3 }, { 0, 3 } };

// Also turns away -1, the formationIndex of a soldier who belongs to no troop.
static bool isSlot(int index) { return index >= 0 && index < Troop::kMaxSoldiers; }

// A range of 0 or less gives no scatter, so Random() is not called with its bounds reversed.
static float scatter(int range) { return range > 0 ? static_cast<float>(HelperUtils::Random(-range, range)) : 0; }

/// The corners are drawn in, a third of the way to both neighbours, and nobody stands quite in line.
static engine::Vec2 formationOffset(GridPos slot, const BattleMapAttribute& board)
{
    // In units of slots, with the column along x and the row along y. Slot (0, 0) has its middle
    // at (0.5, 0.5) and is drawn in to about (0.83, 0.83); in a block of four columns the last one
    // goes from 3.5 to about 3.17.
    engine::Vec2 place { static_cast<float>(slot.column) + 0.5f, static_cast<float>(slot.row) + 0.5f };
    if ((slot.row == 0 || slot.row == board.soldierRows - 1)
        && (slot.column == 0 || slot.column == board.soldierCols - 1))
        place = place + engine::Vec2 { slot.column == 0 ? 1.f : -1.f, slot.row == 0 ? 1.f : -1.f } * (1.f / 3);
    return { place.x * static_cast<float>(board.slotWidth) + scatter(6),
        place.y * static_cast<float>(board.slotHeight) + scatter(6) };
}

Troop* Troop::create(const SoldierConfig* soldiers, const SoldierSkillConfig* skill)
{
    return engine::make<Troop>(soldiers, skill);
}

Troop::Troop() = default;
Troop::~Troop() = default;

// The offsets, scatter included, are drawn once here. reset() keeps them, so a troop that serves
// again has its soldiers stand in the same places.
bool Troop::init(const SoldierConfig* soldiers, const SoldierSkillConfig* skill)
{
    soldierConfig = soldiers;
    soldierSkillConfig = skill;
    const BattleMapAttribute board = user().getBattleMapAttribute();
    soldierCount = board.soldierSlots;
    for (int i = 0; i < kMaxSoldiers; ++i)
        slots[i].offset = formationOffset(getSoldierGridPosByIndex(i), board);
    flagNode = Flag::create();
    skillRange = SkillRange::create();
    skillRange->setVisible(false);
    bufferUp = Buffer::create();
    bufferDown = Buffer::create();
    return true;
}

// Clears what belongs to one stay on the board. The two configs stay, which is why the troop can
// only serve heroes whose soldiers are of the same kind.
void Troop::reset()
{
    for (SoldierSlot& slot : slots)
        if (const auto soldier = std::exchange(slot.soldier, nullptr)) {
            // The slot is already empty, but the local reference keeps the soldier alive while his
            // links to the troop are cut.
            soldier->troop = nullptr;
            soldier->formationIndex = -1;
        }
    troopId = life = moveSpeed = shownSoldiers = lifePerSoldier = 0;
    gridPos = {};
    viewPos = worldPos = destPos = {};
    lifeState = kFresh;
    followList.clear();
    bufferUp->clear();
    bufferDown->clear();
    flagNode->reset();
    skillRange->setVisible(false);
}

Chessboard* Troop::getChessboard() const { return chessboard; }
void Troop::setChessboard(Chessboard* board) { chessboard = board; }

// The order matters: the side, the soldier count and the cell must be known before buildSoldiers()
// places anybody, and the life is applied last because it thins out the soldiers who were just
// built. An unknown hero type leaves the troop as it was.
void Troop::setTroopAttribute(const DeployHeroItem& item)
{
    Hero* leader = HeroContainer::sharedHeroContainer()->obtainHero(item.heroType);
    if (!leader)
        return;
    hero = leader;
    hero->setAttribute(item);
    scaleLevel = item.scaleId;
    // The server may name more soldiers than the board has slots for; the rest are not shown, and
    // the life is shared out among those who are.
    soldierCount = std::min(item.soldiers, user().getBattleMapAttribute().soldierSlots);
    troopId = item.troopId;
    moveSpeed = item.speed;
    followSpeed = static_cast<float>(moveSpeed);
    // Rounded up: 1000 life among 12 soldiers makes 84 each, and 1000 / 84, rounded up again in
    // soldiersByLife(), gives back the 12.
    lifePerSoldier = divideUp(item.maxLife, soldierCount);

    const ChessGrid grid = ChessGrid::at({ item.row, item.column });
    gridPos = grid.gridPos;
    worldPos = grid.centerPos;
    // The shown position jumps along, or the flag would glide in from where the troop stood
    // before.
    viewPos = displayPos = displayTarget = grid.viewPos;
    buildSoldiers();

    flagNode->setVisible(true);
    flagNode->initBlood(item.maxLife, divideUp(item.maxLife, GameOptions::GetInst()->flagCellBlood));
    flagNode->updateFlagInfo(side, hero->config, item.maskId, nullptr);
    flagNode->setPosition(viewPos);
    // The count is capped one below the greatest int, so that adding 1 cannot overflow.
    flagNode->setReviveInfo(std::min(item.reviveCount, INT32_MAX - 1) + 1, item.reviveValue);
    // A troop that comes in wounded loses soldiers at once: with 84 life each, 500 life leaves 6
    // of 12 standing.
    removeSoldiersOutOfLife(item.life);
}

// --- On the battlefield ---

void Troop::placeNodes(engine::Vec2 point)
{
    bufferUp->setPosition(point);
    bufferDown->setPosition(point);
    flagNode->setPosition(point);
    skillRange->setPosition(point);
}

void Troop::addAllThingsToBattle()
{
    Battlefield& field = *chessboard->getBattlefield();
    forEachSoldier([&field](Soldier& soldier) { field.addSoldier(&soldier); });
    placeNodes(viewPos);
    field.addEntity(flagNode, Battlefield::kEntityLayer);
    field.addEntity(skillRange, Battlefield::kBottomLayer);
    field.addEntity(bufferDown, Battlefield::kBottomLayer);
    field.addEntity(bufferUp, Battlefield::kTopLayer);
    skillRange->pulse();
}

void Troop::removeAllThingsFromBattle()
{
    // removeSoldier() empties the slot being visited. That does not disturb the loop, as the array
    // keeps its size.
    forEachSoldier([this](Soldier& soldier) { removeSoldier(&soldier); });
    Battlefield& field = *chessboard->getBattlefield();
    for (engine::Node* node : std::initializer_list<engine::Node*> { flagNode, skillRange, bufferUp, bufferDown })
        field.removeEntity(node);
}

void Troop::battleEnd()
{
    skillRange->setVisible(false);
    bufferUp->stopBuff();
    bufferDown->stopBuff();
    BattleStatistics& statistics = battle().statistics;
    if (BattleStatistics::Item* item = hero ? statistics.getStatisticsItem(side, hero->heroId) : nullptr)
        item->endValue = life;
    // The next traits start without a wait again. Animations that end after this find the counter
    // at 0 and leave it there.
    passiveCount = tacticCount = 0;
}

// --- Soldiers ---

GridPos Troop::getSoldierGridPosByIndex(int index)
{
    return isSlot(index) && index < user().getBattleMapAttribute().soldierSlots ? kFormation[index] : GridPos {};
}

Soldier* Troop::getSoldierByIndex(int index) const { return isSlot(index) ? slots[index].soldier.get() : nullptr; }
engine::Vec2 Troop::getSoldierOffset(int index) const { return isSlot(index) ? slots[index].offset : engine::Vec2 {}; }
engine::Vec2 Troop::getServerWorldCornerPos(GridPos cell) { return ChessGrid::at(cell).cornerPos; }

int Troop::findEmptySlot() const
{
    // Searching only the first `soldierCount` slots keeps a small squad in the middle of the
    // block. The result is -1 when the squad is full.
    for (int i = 0; i < soldierCount && isSlot(i); ++i)
        if (!slots[i].soldier)
            return i;
    return -1;
}

void Troop::buildSoldiers()
{
    // On a revival the old soldiers may still lie in their slots, so only the gaps are filled. The
    // counter ends the loop even if obtainSoldier() yields null, which addSoldier() ignores and
    // which would leave the gap open.
    for (int i = 0; i < soldierCount && findEmptySlot() >= 0; ++i)
        addSoldier(SoldierContainer::sharedSoldierContainer()->obtainSoldier(hero->config->kind, hero->soldierLevel));
}

void Troop::addSoldier(Soldier* soldier)
{
    const int index = findEmptySlot();
    if (index < 0 || !soldier)
        return;
    slots[index].soldier = soldier;
    soldier->setVisible(true);
    soldier->troop = this;
    soldier->formationIndex = index;
    soldier->side = side;
    soldier->moveSpeed = static_cast<float>(moveSpeed);
    soldier->faceEnemy();
    if (side == kEnemySide && user().getCurrentBattleType() == kBanditBattle)
        soldier->setScale(static_cast<float>(Figure::getInstance()->getClientInitValue(kBanditScaleValue)) / 100);
    placeSoldier(*soldier);
    ++shownSoldiers;
}

void Troop::placeSoldier(Soldier& soldier) const
{
    soldier.cell = gridPos;
    soldier.setWorldPosition(getServerWorldCornerPos(gridPos) + getSoldierOffset(soldier.formationIndex));
}

void Troop::removeSoldier(Soldier* soldier)
{
    // A soldier of another troop, or of none, is not the one found under his index and is left
    // alone.
    if (!soldier || getSoldierByIndex(soldier->formationIndex) != soldier)
        return;
    // `kept` holds the soldier to the end of the method, since the slot may have had the last
    // reference and he is still used below.
    const auto kept = std::exchange(slots[soldier->formationIndex].soldier, nullptr);
    // A fallen soldier was counted off when he fell; counting him again would make the number too
    // low.
    if (!soldier->isFallen())
        --shownSoldiers;
    chessboard->getBattlefield()->removeSoldier(soldier);
}

/// By chance, among the first `shownSoldiers` who fit.
template <class Fits> Soldier* Troop::pickSoldier(Fits fits) const
{
    if (shownSoldiers <= 0)
        return nullptr;
    // Of three who stand, a draw of 2 passes over two and takes the third. The draw counts down
    // only at soldiers who fit, so if fewer fit than `shownSoldiers`, the loop can run out and the
    // result is null.
    int skipped = std::rand() % shownSoldiers;
    for (const SoldierSlot& slot : slots)
        if (slot.soldier && fits(*slot.soldier) && skipped-- == 0)
            return slot.soldier;
    return nullptr;
}

Soldier* Troop::randSoldier() const
{
    return pickSoldier([](const Soldier& soldier) { return soldier.isValide() && !soldier.isFallen(); });
}

Soldier* Troop::randInitSoldier() const
{
    // Does not ask for isValide(), because setTroopAttribute() already thins out soldiers before
    // start() has run.
    return pickSoldier([](const Soldier& soldier) { return !soldier.isFallen(); });
}

engine::Vec2 Troop::getCenterPosBySoldier() const
{
    engine::Vec2 sum;
    float count = 0;
    forEachSoldier([&](const Soldier& soldier) {
        if (!soldier.isFallen()) {
            sum = sum + soldier.getPosition();
            ++count;
        }
    });
    return count > 0 ? sum * (1 / count) : viewPos;
}

// --- Life ---

int Troop::soldiersByLife() const { return divideUp(std::max(life, 0), lifePerSoldier); }

/// Soldiers fall, by chance, until no more stand than the life is good for.
void Troop::thinOut(void (Soldier::*fall)())
{
    // The count goes down even when nobody was found, so the loop ends in any case. `fall` has to
    // leave the soldier fallen, or the next draw could pick him again.
    for (; shownSoldiers > soldiersByLife(); --shownSoldiers)
        if (Soldier* soldier = randInitSoldier())
            (soldier->*fall)();
}

void Troop::removeSoldiersOutOfLife(int lifeLeft)
{
    life = lifeLeft;
    flagNode->setBlood(life, false);
    thinOut(&Soldier::endDeath);
}

void Troop::receiveDamage(int damage, int lifeLeft, int isSkill)
{
    const GameOptions& options = *GameOptions::GetInst();
    life = std::max(lifeLeft, 0);
    flagNode->setBlood(life, true);
    // Damage is shown as a negative number, 35 as -35. The least int has no positive counterpart,
    // so it is raised by one before the sign is turned.
    showNumber(-std::max(damage, -INT32_MAX), isSkill, isSkill ? options.bloodTipsYSkill : options.bloodTipsYNormal);
    thinOut(&Soldier::death);
    // With nobody left to fight or walk, the troop drops its order and waits for the server's
    // word. A death order must stay, since its end is what frees the cell.
    if (shownSoldiers == 0 && command.type != kTroopDeath)
        idle();
}

void Troop::receiveRemedy(int amount, int lifeLeft)
{
    life = lifeLeft;
    flagNode->setBlood(life, true);
    showNumber(amount, BloodTips::kHealing, 0);
    // Comes after the new life is stored, as the number who may stand is worked out from it.
    reviveSoldiers();
}

void Troop::reviveSoldiers()
{
    forEachSoldier([this](Soldier& soldier) {
        // They rise in slot order, not by chance. With 84 life each, 250 life is good for 3, so if
        // one still stands, two get up.
        if (shownSoldiers >= soldiersByLife() || !soldier.isFallen())
            return;
        // He may have fallen elsewhere, so he goes back to his place in the troop's present cell.
        placeSoldier(soldier);
        soldier.standUp();
        ++shownSoldiers;
    });
}

void Troop::revive()
{
    lifeState = kActive;
    // Replaces the death order, which would otherwise run out and take the troop off the board.
    idle();
    reviveSoldiers();
    forEachSoldier([this](Soldier& soldier) {
        if (!soldier.isValide()) { // it comes back with more soldiers than it had
            chessboard->getBattlefield()->addSoldier(&soldier);
            startSoldier(soldier);
        }
        soldier.needAction = !soldier.isFallen();
    });
}

void Troop::showNumber(int value, int kind, int lift)
{
    const GameOptions& options = *GameOptions::GetInst();
    const engine::Vec2 offset { scatter(options.BloodTipsRangeX),
        scatter(options.bloodTipsRangeY) + static_cast<float>(lift) };
    // The number rises from the middle of those who still stand, or from the cell when nobody
    // does. That is why receiveDamage() shows it before the soldiers fall.
    addBloodTip(getCenterPosBySoldier() + offset, value, side, kind);
}

void Troop::addBloodTip(engine::Vec2 point, int value, int tipSide, int kind)
{
    if (BloodTips* tips = BloodContainer::sharedBloodContainer()->obtainBloodTips()) {
        tips->build(point, value, tipSide, kind);
        post(kBloodTipsShown, tips);
    }
}

// --- Effects and buffs ---

void Troop::addFollowAnimation(AnimationNode* node, engine::Vec2 offset)
{
    // Nodes are pooled: holding one does not keep it from being played for somebody else. The use
    // count noted here lets updateSoldiers() notice that and let go.
    if (node)
        followList.push_back({ node, node->useCount, offset });
}

void Troop::addPassive(int passiveId)
{
    if (const auto* passive = findConfig<PassiveConfig>(passiveId))
        showTrait(kPassiveAnimation, &Troop::passiveCount, passive->effect, passive->additive > 0, 0);
}

void Troop::addTactic(int tacticId)
{
    // The lift of 32 sets a tactic above a passive skill, which has none, when both show at once.
    if (const auto* tactic = findConfig<HeroTacticConfig>(tacticId))
        showTrait(kTacticAnimation, &Troop::tacticCount, tactic->effect, false, 32);
}

/// The name of a passive skill or a tactic rises over the troop, a second later for each that is `playing` already.
void Troop::showTrait(int animationId, int Troop::* playing, const std::string& picture, bool isAdditive, float lift)
{
    AnimationNode* node = AnimationManager::getInstance()->getFreeNode(animationId, true);
    if (!node)
        return;
    if (isAdditive)
        HelperUtils::setAdditive(node, true);
    node->setPosition(displayPos);
    // The delay is the counter before it is raised: 0 seconds for the first, 1 for the second.
    node->play(false, static_cast<float>((this->*playing)++));
    addFollowAnimation(node, { 0, lift });
    // The animation can outlast the troop, hence the weak pointer, and it can outlast the battle,
    // hence the test for more than 0.
    node->setAnimationCallBackFunc([troop = engine::WeakPtr(this), playing] {
        if (troop && troop.get()->*playing > 0)
            --(troop.get()->*playing);
    });
    // The picture may be a frame already loaded or a file of its own; the frame is looked up
    // first.
    if (auto* body = node->find<engine::ImageView>("body"); body && !picture.empty())
        body->loadTexture(
            picture, engine::frames::get(picture) ? engine::PictureKind::Frame : engine::PictureKind::File);
    post(kTopEffect, node);
}

void Troop::addBuff(int buffId)
{
    const auto* buff = findConfig<TroopBufferConfig>(buffId);
    if (!buff)
        return;
    if (buff->animationUp > 0)
        bufferUp->addBuff(buffId, Buffer::kUp);
    if (buff->animationDown > 0)
        bufferDown->addBuff(buffId, Buffer::kDown);
    // The flag shows a point for each known buff, even one without an animation above or below.
    flagNode->showBuffPoint(buffId);
}

void Troop::removeBuff(int buffId)
{
    bufferUp->removeBuff(buffId);
    bufferDown->removeBuff(buffId);
    flagNode->hideBuffPoint(buffId);
}
