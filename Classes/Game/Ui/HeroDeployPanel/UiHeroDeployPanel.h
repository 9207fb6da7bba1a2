#pragma once

#include "Game/Framework/HeroMission.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/HeroDeployPanel/Formation.h"

class UiDeployDetail;
class UiDeployGrid;
class UiDeployGroups;
class UiDeployHeroList;
class UiHeroCarrayComponent;
class UiHeroFilterPopUps;
struct S2CCommonResult;

/// The formation: up to five heroes on a grid of three by three, before every dispatch. Whoever opens it then calls
/// bindData() and setActionButtonMode(), or enableEditHeroGroupMode(). It keeps its layout between the openings.
class UiHeroDeployPanel : public UiTemplate {
public:
    enum actionBtnMode { kSaveMode = 0, kFightMode = 1, kEditGroupMode = 2 };

    /// Which team is edited (MissionType), and what the action button does with it. -1 for no parameter and for no
    /// saved group.
    void bindData(int mission, int battleType, int cityId, int slotId, int param, int param2, int groupId);
    void setActionButtonMode(actionBtnMode newMode);
    /// Places the mercenaries that the player has picked.
    void autoBorrowMission();
    int getDeployHeroesCount() const; // only the player's own
    bool isNeedDrag() const { return formation.isNeedDrag(); }

    /// Edits a saved group, 0 to 15, in place of a team.
    void enableEditHeroGroupMode(int index);
    bool isEnableEditiongHeroGroup() const { return formation.isEditingGroup(); }
    /// Whether the edited group holds the hero, and one of the partner's origin.
    bool checkHeroGroupRelationActived(int heroId, int partnerType) const;

    virtual int getBattleType() const { return formation.battleType; }
    virtual int getCityID() const { return formation.cityId; }
    virtual int getSlotID() const { return formation.slotId; }
    virtual int getParam() const { return formation.param; }
    virtual int getParam2() const { return formation.param2; }
    virtual int getGroupId() const { return formation.boundGroup; }

    void refresh() override { refreshUiData(); }
    void tryQuickDeploy();

private:
    // The panel's pieces tell it what the player does, and it keeps them in step.
    friend class UiDeployGrid;
    friend class UiDeployGroups;
    friend class UiDeployHeroList;

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    template <class Piece> void bindPiece(Piece*& member);
    void afterBindMembers() override { loadDefaultUiState(); }
    void loadDefaultUiState();
    void onShow() override;
    void onHide() override;
    void onClose() override;
    void saveRunningData() override;
    void revertRunningData() override;

    void showTitle();
    void showGroupTitle();
    void showDefenderNeed();
    void showCarry();
    void dropCarry();

    void refreshUiData();
    void refreshTeam(bool animatesRelations);
    void refreshRelations(bool animate);
    void refreshHeroInfo(int id);
    void abandonDrag();

    void handleBtnActionClick();
    void handleBtnCloseClick();
    void saveGroup();
    void askToSave(std::function<void()> save, std::function<void()> discard);
    void leave();
    bool isSavedTeam() const;
    void rememberTeam();
    void onFormationSaved();
    void onDefenseAnswered(const S2CCommonResult& answer);
    void onQuarterAnswered(const S2CCommonResult& answer);
    void onHeroesMoved();

    UiHeroFilterPopUps* popUps = nullptr;
    UiDeployGrid* grid = nullptr;
    UiDeployHeroList* list = nullptr;
    UiDeployGroups* groups = nullptr;
    UiDeployDetail* detail = nullptr;
    UiHeroCarrayComponent* carry = nullptr; // lies in the layout, for the time of a carry

    engine::ImageView* imgTitle = nullptr;
    std::array<engine::BitmapText*, 4> titles {};
    engine::Node* imgBgLeft = nullptr;
    engine::Node* txtNoHero = nullptr;
    engine::Node* nodeHasHeroes = nullptr;
    RichTextEx* txtDefenders = nullptr;
    RichTextEx* txtTeamFighting = nullptr;
    engine::Text* txtSave = nullptr;
    engine::Node* txtFight = nullptr;
    engine::Node* singleBar = nullptr;
    engine::Node* teamBar = nullptr;
    std::string defaultTitle;

    Formation formation;
    actionBtnMode mode = kSaveMode;
    std::optional<DTOHeroMission> savedTeam; // as it was at the opening, or the server has confirmed it since
    struct {
        int mission = -1;
        int battleType = -1;
        actionBtnMode mode = kSaveMode;
    } running; // over a change of stage
};

/// Opens the formation of the team that fights in the campaign and in the arena.
void editMainTeam();
