#pragma once

#include "Game/Ui/DuplicatePanel/EnemyHeroCell.h"

struct DeployHeroItem;
struct StageEnemyConfig;

/// An enemy of a campaign stage. Some wear a mask, which hides face and name.
class UiDuplicateEnemyItem : public EnemyHeroCell {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateEnemyItem.csb";
    using ClickCallback = std::function<void(UiDuplicateEnemyItem* cell)>;

    void updateItem(const StageEnemyConfig* enemy);
    void setDeployItem(const DeployHeroItem& troop);
    void setClickedEvent(const ClickCallback& callback);

private:
    void showEnemy(int type, int mask, int grade, int level);
    void explain(const HeroConfig& hero) override;

    int maskId = 0;
};
