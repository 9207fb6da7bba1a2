#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiHeroDeployPanel;
struct Formation;

/// An entry of the pop-up with the groups that have no button.
class UiHeroDeployGroupSelectItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroDeployPanel/heroDeployGroupSelect.csb";

    void onInit() override;
    /// An id beyond the saved groups makes it the entry for the quick choice.
    void refreshItem(int id);
    int getGroupId() const { return groupId; }
    void setItemSelect(bool selected);

private:
    void onClicked();

    engine::Text* txtName = nullptr;
    engine::Node* imgSelected = nullptr;
    int groupId = 0;
    bool isQuickEntry = false;
};

/// The player's groups in the formation panel: five buttons, a pop-up with the others, and the selected one's name.
class UiDeployGroups : public UiBindComponent {
public:
    UiDeployGroups(UiHeroDeployPanel& owner, Formation& team)
        : panel(owner)
        , formation(team)
    {
    }
    void onInit() override;
    void reset();

    /// For a new order: offers the groups, or places the one that it binds.
    void loadHeroGroupInfo();
    void onRecvHeroGroupRenameResult(); // offers them anew
    void onRecvHeroGroupSelect(int index);
    void setSelPlayerTeam(int index);
    /// Puts a saved group in the place of the mission's team; a negative index empties it.
    void tryQuickDeployHeroGroup(int index);

private:
    static constexpr int kButtons = 5;

    bool offersGroups() const;
    void showButtons();
    void showPlaced(int index);
    void fillPopUp();
    void togglePopUp();
    void deployFirst();
    void rename();

    UiHeroDeployPanel& panel;
    Formation& formation;
    std::array<engine::Widget*, kButtons> buttons {};
    std::array<engine::Text*, kButtons> names {};
    engine::Widget* btnMore = nullptr;
    engine::Widget* btnFirst = nullptr;
    engine::Widget* btnQuick = nullptr;
    engine::Widget* btnRename = nullptr;
    engine::Node* popUp = nullptr;
    engine::ListView* listMore = nullptr;
    engine::Text* txtName = nullptr;
    std::vector<int> groupIds;
};
