#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/Message.h"

class UiBuildingTechTreeItem;
struct CollegeTreeConfig;

inline constexpr Message<int> kJumpToTreeRow { 558 }; // a subject's "PosRow"

/// The subjects of a specialty, as a tree that grows to the right. A "row" is one step of it, as the table says.
class UiBuildingTechTreePanel : public UiTemplate {
public:
    using Item = UiBuildingTechTreeItem;
    using Items = std::vector<Item*>;

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override { items.clear(); }
    void onTriggerTaskGuide() override { } // the guide goes on when the tree stands

    void setSpecialtyType(int type);
    void refreshTechTree();
    void refreshTechTreeLines();
    /// Scrolls this place of the tree to the middle of the view.
    void centerPosition(int x);

    Item* getItemBySubjectId(int id) const;
    /// What it needs in the row just before its own.
    Items getParentList(const Item* item) const;
    /// Those of its row that need all that it needs, itself too.
    Items getBrotherList(const Item* item) const;
    /// A point before the items, half way up.
    static engine::Vec2 getBrotherConnectDotPos(const Items& brothers);

private:
    void constructTechTree();
    void addItem(const CollegeTreeConfig& subject, int row, int col);
    void joinRow(const std::vector<const CollegeTreeConfig*>& subjects);
    void join(Item* item, const Items& parents, const Items& brothers);
    engine::Vec2 addDot(const Item* item, const engine::Node* end, float offset, int firstTag);
    void showDotOf(const Item* item, int firstTag, bool isLit);
    void onJumpToTreeRow(const int& posRow);

    engine::ScrollView* scrollView = nullptr;
    Items items; // the view's children, row by row
    int specialtyType = -1;
    int itemWidth = 0;
};
