#pragma once

#include "Game/Battle/Troop.h"
#include "engine/scene/Node.h"

#include <array>

class Battlefield;

/// One cell. World positions are those of the flat board, on which distances are measured; nodes stand at view ones.
struct ChessGrid {
    static ChessGrid at(GridPos cell); // its geometry, also for a cell off the board

    engine::Vec2 cornerPos;
    engine::Vec2 centerPos;
    engine::Vec2 viewPos; // of the centre
    GridPos gridPos;
    engine::WeakPtr<Troop> troop;
};

/// Who stands where, one troop at most on a cell, and whom the skill would hit that the player is about to cast.
class Chessboard : public engine::Ref {
public:
    static constexpr int kRows = 3, kColumns = 11;

    Battlefield* getBattlefield() const { return battlefield; }
    void setBattlefield(Battlefield* owner) { battlefield = owner; }
    bool init();
    void breathe(float dt);
    void battleEnd();

    ChessGrid* getChessGridByPos(GridPos cell); // null off the board
    Troop* getTroopByPos(GridPos cell);
    bool isEmptyAtGridPos(GridPos cell); // false off the board
    /// Row by row.
    template <class Visit> void forEachTroop(Visit visit) const
    {
        for (const ChessGrid& grid : grids)
            if (Troop* troop = grid.troop)
                visit(*troop);
    }

    bool addTroop(Troop* troop); // with its nodes, onto its own cell if that is free; false off the board
    bool moveTroop(Troop* troop, GridPos cell); // its nodes walk there by themselves
    void removeTroop(Troop* troop);
    void insertTroopAtGridPos(Troop* troop, GridPos cell); // whoever stands there
    void deleteTroopAtGridPos(Troop* troop, GridPos cell);

    // The masks under the prepared hero and his targets. Null takes them away.
    void setPrepareSkillHero(Hero* hero) { prepare(hero, false); }
    void setPrepareSuportHero(Hero* hero) { prepare(hero, true); }
    void updateSkillMask();
    void updateSupportMask();
    void updateSkillRangeToSelf(int effect);
    void updateSkillRangeToEnemy(int effect);
    void updateSupportRangeToSelf();
    void hideAllSkillMask();

private:
    void vacate(const Troop* troop);
    void prepare(Hero* hero, bool isSupport);
    Troop* findCaster() const;
    void updateSkillRange(int side, int effect);

    Battlefield* battlefield = nullptr; // owns the board
    bool supportMode = false;
    std::array<ChessGrid, kRows * kColumns> grids;
    engine::WeakPtr<Hero> preparedHero;
    float maskTimer = 0; // seconds until the masks follow the troops again
};

/// The lines between the cells, for fitting the board to a map's picture; empty unless the options ask for them.
class Gridcell : public engine::Node {
public:
    static Gridcell* create() { return engine::make<Gridcell>(); }
    bool init() override;
};
