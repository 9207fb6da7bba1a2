#pragma once

#include "Game/Framework/UiTemplate.h"

class UiFollowerHeroItem;
struct FollowerColumn;

/// All heroes who can join a tag, in a column for each genre: the player's best of each type, then in grey those whom
/// he lacks. It has no kind, and no screen opens it.
class UiFollowerPanel : public UiTemplate {
public:
    static constexpr UiConfigPramas kConfig { "ui/followerPanel/followerPanel.csb", "", 1 };

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void afterBindMembers() override;
    void onClose() override { giveBackCells(); }

    void buildAllGenreHeros();
    void buildUi(int rows, std::span<const FollowerColumn> genres);
    void fillColumn(engine::Node* column, const FollowerColumn& genre) const;
    void giveBackCells();

    engine::ScrollView* scroll = nullptr;
    std::array<engine::Node*, 4> columns {};
};
