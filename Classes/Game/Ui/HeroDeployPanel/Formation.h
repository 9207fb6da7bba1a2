#pragma once

#include "Game/Ui/HeroDeployPanel/HeroGroupEditComponent.h"

#include <span>

/// What the opener of the formation panel asks for.
struct DeployOrder {
    int mission = -1; // a MissionType
    int battleType = -1;
    int cityId = -1;
    int slotId = -1;
    int param = -1; // a convoy, a troop, an encampment, a bandit point, or the city from which a carry starts
    int param2 = -1; // where a carry goes
    int boundGroup = -1; // the id of the saved group that must go
};

struct Placement {
    int id;
    int cell;
    friend bool operator==(const Placement&, const Placement&) = default;
};

/// The team on the grid: one of the player's missions, or the copy of a saved group that is being edited. Cells count
/// from 0, row by row. An `id` is a hero's, a mercenary's key or a hero type, by the mission.
struct Formation : DeployOrder {
    static constexpr int kColumns = 3;
    static constexpr int kCells = 9;
    static constexpr int kPlaces = 5;

    bool isEditingGroup() const { return editor.get() != nullptr; }
    bool isInUse() const { return mission >= 0 || isEditingGroup(); } // not between the opening and the order
    /// Whether heroes are placed one by one; otherwise they travel in their groups.
    bool isNeedDrag() const;

    int getIdAt(int cell) const; // 0 when nobody stands there
    bool holds(int id) const;
    /// Whether a hero of this type stands here, for the relations of the others.
    bool hasPartner(int heroType) const;

    /// In the place of whoever stood there. False, with a tip, when five stand elsewhere.
    bool place(int id, int cell);
    void remove(int id);
    void swapCells(int from, int to);
    void replaceAll(std::span<const Placement> team);

    int requestGroup = -1; // sent with the requests: the id of the group that was placed last, 0 for none
    int selectedGroup = -1; // an index
    engine::RefPtr<HeroGroupEditComponent> editor; // only while a group is edited

private:
    bool add(int id, int cell);
};
