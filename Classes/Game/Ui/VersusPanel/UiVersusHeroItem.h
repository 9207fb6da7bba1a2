#pragma once

#include "Game/Framework/UiBindComponent.h"

struct DungeonChallengeDTO;
struct DungeonMemberBase;
struct DungeonPlayerInfo;

/// The badge of a player in the versus event.
class UiVersusHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusheroItem.csb";

    void onInit() override;
    void setInfo(const DungeonPlayerInfo& player);
    /// With the mark, for the most valuable player of the running event.
    void setMemberInfo(const DungeonMemberBase& member);
    void setChallengeInfo(const DungeonChallengeDTO& challenge, int slot);
    void hideLevel();
    /// Kinds 1 and 2 have a mark each; any other has none.
    void setMVP(int kind);

private:
    void showPlayer(std::string_view name, int level, int portrait);

    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgMark = nullptr;
    engine::Text* txtName = nullptr;
    engine::BitmapText* fntLevel = nullptr;
    std::string plainMark; // the layout's
};
