/*
 * Rows for two lists of guilds, built on a base that owns the record and the shared fields.
 * onInit() binds the widgets of the layout named by kLayout, then setGuildBase() takes a record
 * and ends in the virtual refresh().
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/GuildRecords.h"

class UiGuildFlagWidget;

/// A guild in a list. A tap shows its members.
class GuildListItem : public UiComponent {
public:
    void setGuildBase(const GuildBase& entry);

protected:
    void bindGuild(int tapSound);
    // An override has to call this version too, or the shared texts keep showing the previous
    // guild.
    virtual void refresh();

    // The row's own copy, all zeros until the first setGuildBase().
    GuildBase guild {};
    engine::Text* txtRank = nullptr;

private:
    UiGuildFlagWidget* badge = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtMaster = nullptr;
    engine::Text* txtMembers = nullptr;
    engine::Text* txtFighting = nullptr;
};

/// Among the guilds of all camps.
class UiGuildAllGuildListItem : public GuildListItem {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildAllListItem.csb";

    void onInit() override;

private:
    void refresh() override;

    std::array<engine::Node*, 3> medals {};
    engine::Text* txtStage = nullptr;
    engine::ImageView* imgCamp = nullptr;
};

/// Among those that the player could join.
class UiGuildJoinListItem : public GuildListItem {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildJoinListItem.csb";

    void onInit() override;
    // Swaps the join button for the mark at once; the next refresh() decides again from the
    // processor's list.
    void setApplied(bool hasApplied);

private:
    void refresh() override;
    void join() const;

    engine::ImageView* imgRank = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtCamp = nullptr;
    engine::Text* txtJoinLevel = nullptr;
    std::array<engine::Node*, 2> captions {}; // join, apply
    engine::Node* appliedMark = nullptr;
    engine::Widget* btnJoin = nullptr;
};

inline constexpr int kGuildFullText = 202;
