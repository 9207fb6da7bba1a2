#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/RankingPanel/RankingKinds.h"

class UiGuildFlagWidget;
struct GuildRankEntry;
struct TopPlayerEntry;

/// The list that arrived last for a kind; empty for a kind that ranks no players.
std::span<const TopPlayerEntry> rankedPlayers(int kind);

/// The columns of a ranking, for a player or a guild: in each row, and in the player's own line below them.
class UiRankingLine : public UiBindComponent {
public:
    /// The widgets that the two places name differently.
    struct Names {
        const char* playerCamp;
        const char* guildCamp;
        const char* vip;
        const char* flag;
    };
    static UiRankingLine* create(engine::Node* line, const Names& names);

    void showPlayer(const TopPlayerEntry& player, int kind);
    void showGuild(const GuildRankEntry& guild);
    void showNoGuild();
    engine::ImageView* getHead() const { return imgHead; }

private:
    void bindColumns(const Names& names);
    void showSide(bool isGuild);
    void setPlayerDesc(int column, const std::string& text);
    void setGuildDesc(int column, const std::string& text);

    engine::Node* nodePlayer = nullptr;
    engine::Node* nodeGuild = nullptr;
    engine::Node* imgHeadFrame = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgPlayerCamp = nullptr;
    engine::ImageView* imgGuildCamp = nullptr;
    UiGuildFlagWidget* flag = nullptr;
    std::array<engine::Text*, 5> playerColumns {};
    std::array<engine::Text*, 6> guildColumns {};
};
