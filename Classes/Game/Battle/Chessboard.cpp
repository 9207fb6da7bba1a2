/*
 * Records which troop holds which cell, and shows the masks of the skill that is being prepared.
 * Troops come through addTroop, change cells through moveTroop and go through removeTroop; the
 * grids are the record, while a troop's gridPos only names a cell. prepare sets the hero and the
 * mode, and breathe then renews the masks about once a second, because the targets may have moved.
 * The same pass renews the hero's targetValid. Gridcell draws its lines from the same cell
 * geometry.
 */
#include "Game/Battle/Chessboard.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Battle/SkillRange.h"
#include "Game/Battle/TargetStyles.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "engine/draw/DrawNode.h"

static constexpr GridPos kOffBoard { -1, -1 };

// Columns run along x and rows along y. With the anchor at (10, 20) and cells of 100 x 80, row 1
// and column 2 give the corner (210, 100) and the centre (260, 140). The cell may lie just past
// the board, which Gridcell needs for the outer edges.
ChessGrid ChessGrid::at(GridPos cell)
{
    const BattleMapAttribute board = user().getBattleMapAttribute();
    const engine::Vec2 size = toPoint({ board.cellWidth, board.cellHeight });
    const engine::Vec2 corner = toPoint({ board.anchorX, board.anchorY })
        + engine::Vec2 { size.x * static_cast<float>(cell.column), size.y * static_cast<float>(cell.row) };
    const engine::Vec2 center = corner + size * 0.5f;
    return { .cornerPos = corner, .centerPos = center, .viewPos = ChessUtils::worldToView(center), .gridPos = cell };
}

bool Chessboard::init()
{
    supportMode = false;
    preparedHero = nullptr;
    maskTimer = 0;
    for (int i = 0; i < std::ssize(grids); ++i)
        grids[i] = ChessGrid::at({ i / kColumns, i % kColumns });
    return true;
}

void Chessboard::battleEnd()
{
    forEachTroop([](Troop& troop) { troop.battleEnd(); });
}

// --- Who stands where ---

ChessGrid* Chessboard::getChessGridByPos(GridPos cell)
{
    return ChessUtils::isValideGridPos(cell) ? &grids[cell.row * kColumns + cell.column] : nullptr;
}

Troop* Chessboard::getTroopByPos(GridPos cell)
{
    const ChessGrid* grid = getChessGridByPos(cell);
    return grid ? grid->troop.get() : nullptr;
}

// A cell outside the board is not empty either, which makes moveTroop refuse it.
bool Chessboard::isEmptyAtGridPos(GridPos cell) { return getChessGridByPos(cell) && !getTroopByPos(cell); }

// True means that the named cell exists, not that the troop holds it: a newcomer on a living
// troop's cell is shown, but getTroopByPos goes on finding the other.
bool Chessboard::addTroop(Troop* troop)
{
    const ChessGrid* grid = getChessGridByPos(troop->gridPos);
    if (!grid)
        return false;
    // A living one who stands there keeps it: the server is right, and both are seen.
    if (!grid->troop || grid->troop->isDeath())
        insertTroopAtGridPos(troop, troop->gridPos);
    troop->addAllThingsToBattle();
    return true;
}

bool Chessboard::moveTroop(Troop* troop, GridPos cell)
{
    if (!isEmptyAtGridPos(cell))
        return false;
    // Only after the check, so a refused move leaves the troop in its old cell.
    vacate(troop);
    insertTroopAtGridPos(troop, cell);
    return true;
}

void Chessboard::removeTroop(Troop* troop)
{
    troop->removeAllThingsFromBattle();
    vacate(troop);
    troop->gridPos = kOffBoard;
}

/// The cell that holds a troop need not be the one it names: orders change that even when the board refuses them.
void Chessboard::vacate(const Troop* troop)
{
    for (ChessGrid& grid : grids)
        if (grid.troop.get() == troop)
            grid.troop = nullptr;
}

// The cell must be on the board, as the pointer is not checked here. addTroop and moveTroop make
// sure of that first.
void Chessboard::insertTroopAtGridPos(Troop* troop, GridPos cell)
{
    getChessGridByPos(cell)->troop = troop;
    troop->gridPos = cell;
}

void Chessboard::deleteTroopAtGridPos(Troop* troop, GridPos cell)
{
    getChessGridByPos(cell)->troop = nullptr;
    troop->gridPos = kOffBoard;
}

// --- Masks ---

static void showMask(const Troop& troop, int type)
{
    troop.skillRange->setMaskType(type);
    troop.skillRange->setVisible(true);
}

void Chessboard::breathe(float dt)
{
    // init sets the timer to 0, so the first call refreshes at once.
    if (maskTimer > dt) {
        maskTimer -= dt;
        return;
    }
    maskTimer = 1;
    updateSkillMask();
    // Has to run second: in support mode it hides what updateSkillMask has just shown and leaves
    // only the caster's mask.
    updateSupportMask();
}

Troop* Chessboard::findCaster() const
{
    return preparedHero ? TroopContainer::sharedTroopContainer()->searchTroopById(preparedHero->troopId) : nullptr;
}

void Chessboard::prepare(Hero* hero, bool isSupport)
{
    supportMode = isSupport;
    if (!hero) {
        hideAllSkillMask();
        preparedHero = nullptr;
        return;
    }
    if (hero == preparedHero)
        return;
    if (const Troop* former = findCaster())
        former->skillRange->setVisible(false);
    preparedHero = hero;
    if (const Troop* caster = findCaster())
        caster->skillRange->setVisible(true);
    isSupport ? updateSupportMask() : updateSkillMask();
}

void Chessboard::hideAllSkillMask()
{
    forEachTroop([](const Troop& troop) { troop.skillRange->setVisible(false); });
}

void Chessboard::updateSkillMask()
{
    if (!preparedHero)
        return;
    // Hidden once for both effects, so the masks of the second add to those of the first.
    hideAllSkillMask();
    const HeroSkillConfig* skill = preparedHero->skillConfig;
    if (!skill)
        return;
    const auto update = [this](int side, int effect) {
        if (side == kOwnSide)
            updateSkillRangeToSelf(effect);
        else if (side == kEnemySide)
            updateSkillRangeToEnemy(effect);
    };
    update(skill->targetSide, 1);
    if (skill->style2 > 0)
        update(skill->targetSide2, 2);
}

void Chessboard::updateSupportMask()
{
    if (!supportMode || !preparedHero)
        return;
    hideAllSkillMask();
    if (preparedHero->skillConfig)
        updateSupportRangeToSelf();
}

void Chessboard::updateSupportRangeToSelf()
{
    if (const Troop* caster = findCaster())
        showMask(*caster, SkillRange::kCaster);
}

void Chessboard::updateSkillRangeToSelf(int effect) { updateSkillRange(kOwnSide, effect); }
void Chessboard::updateSkillRangeToEnemy(int effect) { updateSkillRange(kEnemySide, effect); }

void Chessboard::updateSkillRange(int side, int effect)
{
    Troop* caster = findCaster();
    if (!caster)
        return;
    showMask(*caster, SkillRange::kCaster);
    Hero& hero = *preparedHero;
    hero.targetValid = hero.skillConfig;
    if (!hero.skillConfig || (effect != 1 && effect != 2))
        return;
    const int style = effect == 1 ? hero.skillConfig->targetStyle : hero.skillConfig->targetStyle2;
    const int range = effect == 1 ? hero.skillConfig->targetRange : hero.skillConfig->targetRange2;
    // A skill on the caster needs no target, so targetValid stays true and its own mask is enough.
    if (style == kTargetCaster)
        return;
    if (style == kTargetInRange)
        showMask(*caster, SkillRange::kReach);
    const std::vector<Troop*> targets = findTargets(*caster, { side, style, range, hero.lockTargetId });
    // Scanning and ordering styles count as valid even when nobody is found now; the others need
    // at least one target.
    hero.targetValid = isScanningStyle(style) || isOrderingStyle(style) || !targets.empty();
    for (const Troop* target : targets)
        if (target != caster || !isScanningStyle(style))
            showMask(*target, side == kOwnSide ? SkillRange::kAlly : SkillRange::kEnemy);
}

// --- The lines ---

bool Gridcell::init()
{
    if (!Node::init())
        return false;
    // Still a success, so that refreshGrid gets a node, only one without lines.
    if (GameOptions::GetInst()->openNormalGrid == 0)
        return true;
    const auto addLine = [this](GridPos from, GridPos to) {
        engine::DrawNode* line = engine::DrawNode::create(2);
        line->drawLine(ChessUtils::worldToView(ChessGrid::at(from).cornerPos),
            ChessUtils::worldToView(ChessGrid::at(to).cornerPos), { 0, 255, 0 });
        addChild(line);
    };
    // Goes up to kRows itself, since n rows have n + 1 edges: 3 rows need 4 lines.
    for (int row = 0; row <= Chessboard::kRows; ++row)
        addLine({ row, 0 }, { row, Chessboard::kColumns });
    for (int column = 0; column <= Chessboard::kColumns; ++column)
        addLine({ 0, column }, { Chessboard::kRows, column });
    return true;
}
