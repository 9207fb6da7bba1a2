#pragma once

#include "Game/Framework/UiBindComponent.h"

// The pages of the situation. Each draws it once, when it is bound.

class UiVersusHeroItem;
struct DungeonMemberBase;

/// The two camps' totals side by side.
class UiVersusCombatOverviewPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusCombatOverviewPage.csb";

    void onInit() override;

private:
    /// The side with the greater value is marked.
    void showPair(const char* name, const int32_t (&values)[2], const std::array<std::string, 2>& texts);
};

/// A member's row: who he is, and on which side.
class VersusMemberRow : public UiBindComponent {
public:
    void onInit() override;
    virtual void setInfo(const DungeonMemberBase& member);

private:
    UiVersusHeroItem* badge = nullptr;
};

/// With what he has done.
class UiVersusCombatListItem : public VersusMemberRow {
public:
    static constexpr const char* kLayout = "ui/versus/versusCombatListItem.csb";

    void setInfo(const DungeonMemberBase& member) override;
};

/// With the grades of his best heroes.
class UiVersusCombatPromoteListItem : public VersusMemberRow {
public:
    static constexpr const char* kLayout = "ui/versus/versusCombatPromoteListItem.csb";

    void setInfo(const DungeonMemberBase& member) override;
};

/// Five rows for each side.
class VersusMembersPage : public UiBindComponent {
protected:
    template <class Row> void showMembers();
};

class UiVersusCombatPage : public VersusMembersPage {
public:
    static constexpr const char* kLayout = "ui/versus/versusCombatPage.csb";

    void onInit() override;
};

class UiVersusCombatPromotePage : public VersusMembersPage {
public:
    static constexpr const char* kLayout = "ui/versus/versusCombatPromotePage.csb";

    void onInit() override;
};
