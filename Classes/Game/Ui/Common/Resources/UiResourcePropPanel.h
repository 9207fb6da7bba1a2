#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/Message.h"
#include "Game/Ui/Common/Resources/DynamicResourceEntry.h"

class UiDynamicResourceItem;

inline constexpr Message<> kResourcePropsClosed { 523 }; // what lacked may be there now

/// The props that give what is missing, one tab for each needed resource. The opener attaches the group, then chooses
/// the tab to begin with.
class UiResourcePropPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override { refreshItems(); }
    void onClose() override { groups.clear(); }

    /// Forage is always offered, after the others.
    void attachDynamicResGroup(std::vector<DynamicResourceEntry> group);
    void refreshSelectTab(int type, int param, int need);
    void onClickedTab(int tab);
    void refreshItems();

private:
    static constexpr int kTabs = 5;

    int tabOf(int type, int param, int need) const;

    UiTabs* tabs = nullptr;
    std::array<engine::ImageView*, kTabs> icons {};
    std::array<UiDynamicResourceItem*, kTabs> needLines {};
    engine::ListView* list = nullptr;
    std::vector<DynamicResourceEntry> groups; // by tab
};
