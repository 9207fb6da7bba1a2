#pragma once

#include "Game/Framework/UiTemplate.h"

class UiFortuneItem;

/// The fortune tree: a grid of talents, each raised with points once the one before it is high enough.
class UiFortunePanel : public UiTemplate {
public:
    /// The effect at a level, by its column from 1; 0 where the table has none.
    static int getFortuneValue(int level, int valueIndex);
    static int getFortunePoints();

    UiFortuneItem* getFortuneItem(int fortuneId) const; // null for one that isn't on the tree
    /// The first other node that follows the same one.
    UiFortuneItem* getBrotherItem(int fortuneId) const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override { nodes.clear(); }

private:
    void constructFortuneTree();
    void linkToPrevious(UiFortuneItem* node) const;
    void refreshFortuneTree();
    void syncPlayerAttribute();
    void onRevcFortuneTreeList() { refreshFortuneTree(); }

    engine::ScrollView* scroll = nullptr;
    engine::Text* txtPoints = nullptr;
    std::vector<UiFortuneItem*> nodes;
};
