/*
 * Runs the window in which the player places heroes for a mission or a saved group, then saves or
 * sends them. bindData takes the order, records the team as it stands and draws; grid, list and
 * groups work on the same formation, and messages lead their changes back to the drawing methods.
 * The record in savedTeam serves twice: closing compares the team with it, and hiding puts it back
 * for the main mission and the contest. The window outlives its closing, so its state must be
 * emptied between openings.
 */
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotAllListPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotPanel.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/HeroDeployPanel/DeployDispatch.h"
#include "Game/Ui/HeroDeployPanel/DeployMessages.h"
#include "Game/Ui/HeroDeployPanel/DeployStrength.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiDeployDetail.h"
#include "Game/Ui/HeroDeployPanel/UiDeployGrid.h"
#include "Game/Ui/HeroDeployPanel/UiDeployGroups.h"
#include "Game/Ui/HeroDeployPanel/UiDeployHeroList.h"
#include "Game/Ui/HeroDeployPanel/UiHeroCarrayComponent.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHeroDeployPanel> kRegistration(kUiHeroDeployPanel);

static constexpr int kSaveChangesText = 115;
static constexpr int kCampaignTitleText = 176;
static constexpr int kDefenseFailedText = 350; // the reasons 2 to 9 follow
static constexpr int kQuarterFailedText = 1452;
static constexpr int kFightingFormat = 430;
static constexpr int kFirstDefendersFormat = 444; // by star
static constexpr int kDefendersTab = 1;
static constexpr const char* kDeployIcon = "common/TY_Icon_Title_Zhen.png";
static constexpr const char* kContestIcon = "common/TY_Icon_Title_Contend.png";

// The order is that of the labels bound to titles in bindMembers.
enum Title { kDeployTitle, kGroupTitle, kCarryTitle, kContestTitle };

// --- Life

void UiHeroDeployPanel::loadUiTypeConfiguration()
{
    setStyle({ .hideWhenCovered = false,
        .adaptIPhoneX = true,
        .delayNewGuide = true,
        .sheets = { "ui/heroDeployPanel/heroDeployPanel.plist" } });
    destroyOnClose = false;
    keepOnDestroy = true;
}

// The piece gets the panel's own formation by reference and shares its root node, so a change to
// the order is seen by all of them without being passed on.
template <class Piece> void UiHeroDeployPanel::bindPiece(Piece*& member)
{
    auto* piece = new Piece(*this, formation);
    piece->init(getRootNode(), {});
    piece->autorelease();
    hold(member, keep(piece));
}

void UiHeroDeployPanel::bindMembers()
{
    bindClick("btn_close", [this] { handleBtnCloseClick(); });
    // This button and the next do the same; the formation and the mode decide what that is.
    bindClick("btn_action", [this] { handleBtnActionClick(); });
    bindClick("btn_teamCon", [this] { handleBtnActionClick(); });
    bindClick("btn_help", [this] {
        if (auto* book = openPanel<UiGameBookPanel>(kUiGameBookPanel))
            book->setUiKind(kUiHeroDeployPanel, formation.isEditingGroup());
    });
    bind(imgTitle, "img_title");
    bindAll(titles, { "fnt_title_deploy", "fnt_title_school", "fnt_title_transfer", "fnt_title_combat" });
    // Taken before showTitle can write the campaign's title over it; loadDefaultUiState puts it
    // back.
    defaultTitle = titles[kDeployTitle]->getString();
    bind(imgBgLeft, "img_bg_left");
    bind(txtNoHero, "txt_no_hero");
    bind(nodeHasHeroes, "node_hasHeros");
    bindRichText(txtDefenders, "txt_defense_quired");
    bindRichText(txtTeamFighting, "txt_team_fighting");
    bind(txtSave, "txt_save_mission");
    bind(txtFight, "txt_start_fight");
    bind(singleBar, "layout_bottom");
    bind(teamBar, "layout_bottom_team");

    // Must come before the list, whose onInit binds its filters to these pop-ups.
    hold(popUps, keep(UiBindComponent::make<UiHeroFilterPopUps>(getRootNode(), {})));
    bindPiece(grid);
    bindPiece(list);
    bindPiece(groups);
    hold(detail, keep(UiBindComponent::make<UiDeployDetail>(getRootNode(), {})));
}

/// Nothing of the last opening may show.
void UiHeroDeployPanel::loadDefaultUiState()
{
    // Emptied first, because setActionButtonMode and showTitle read the formation.
    formation = {};
    setActionButtonMode(kSaveMode);
    setText(txtSave, getWidget<engine::Text>("txt_title_save_mission")->getString());
    setText(titles[kDeployTitle], defaultTitle);
    showTitle();
    setAllVisible({ nodeHasHeroes, txtNoHero, txtDefenders }, false);
    txtTeamFighting->setText("");
    popUps->hideAll();
    grid->reset();
    list->reset();
    groups->reset();
    detail->reset();
}

void UiHeroDeployPanel::onShow()
{
    observe(kBattleLoading, &UiHeroDeployPanel::leave);
    observe(kHeroGroupSaved, &UiHeroDeployPanel::leave);
    observe({ kTeamSaved, kContendTeamArrived }, &UiHeroDeployPanel::onFormationSaved);
    observeAnswer(kDefenseDispatchAnswered, &UiHeroDeployPanel::onDefenseAnswered);
    observeAnswer(kQuarterDispatchAnswered, &UiHeroDeployPanel::onQuarterAnswered);
    // The team that has just arrived becomes the one that closing compares with; otherwise the
    // player would be asked to save a change he never made.
    observe(kMissionsArrived, [this] {
        if (formation.mission <= kAttackMission) // only those come
            rememberTeam();
        refreshUiData();
    });
    observe(kHeroStatesChanged, &UiHeroDeployPanel::onHeroesMoved);
    observe(kShowHeroDetail, [this](const int& id) { refreshHeroInfo(id); });
    observe(kHeroGroupChosen, [this](const int& index) { groups->onRecvHeroGroupSelect(index); });
    observe(kHeroGroupChanged, [this] {
        groups->onRecvHeroGroupRenameResult();
        // Read before the reset, which forgets the selection.
        const int shown = detail->getSelected();
        detail->reset(); // the card bears the group's name
        refreshHeroInfo(shown);
    });
    // The list holds still during a drag, so that the finger doesn't scroll it as well.
    observe(kDragStarted, [this] { list->setFrozen(true); });
    observe(kDragEnded, [this] { list->setFrozen(false); });
    observe(kScreenTouched, [this] {
        popUps->onScreenTouched();
        detail->hideForceTip();
    });
    grid->acceptDrops(); // another screen may have emptied the drag manager
}

// The player's mission and battle type stay as they are: a lost battle's screen opens the panel with them again.
void UiHeroDeployPanel::onHide()
{
    if (!getRootNode())
        return;
    // The drag has to end while the row that it came from still exists.
    abandonDrag();
    list->freeRows();
    dropCarry();
    // Whoever closes the panel: what was not saved must not pass for the server's team. Once, since it changes later.
    if (const auto team = std::exchange(savedTeam, std::nullopt); team && isSavedTeam())
        user().flushMission(formation.mission, *team);
}

// Here, unlike in onHide, the player's mission goes back to the main one. The drag manager is
// emptied too, and the next onShow registers the grid again.
void UiHeroDeployPanel::onClose()
{
    formation = {};
    carry = nullptr;
    user().setMissionType(kMainMission);
    UiDragManager::getInstance()->clear();
}

// City, slot, parameters and group are not kept; revertRunningData passes 0 and -1 in their place.
void UiHeroDeployPanel::saveRunningData() { running = { formation.mission, formation.battleType, mode }; }

// Puts the contest team back as the server last saved it. addMissionHeroIdAtPos takes no mission,
// so the caller must have set the mission type before.
static void restoreContestTeam()
{
    const S2CContendTeam& saved = contest().savedTeam;
    user().clearMission(kContestMission);
    for (int i = 0; i < Formation::kPlaces; ++i)
        user().addMissionHeroIdAtPos(saved.heroTypes[i], saved.rows[i], saved.columns[i]); // skips empty places
}

// The team must be in place before bindData, which records and draws it. The mode follows
// afterwards, because bindData applies the one that the window still has.
void UiHeroDeployPanel::revertRunningData()
{
    user().setMissionType(running.mission);
    if (running.mission == kContestMission)
        restoreContestTeam();
    bindData(running.mission, running.battleType, 0, 0, -1, -1, -1);
    setActionButtonMode(running.mode);
}

// --- The order

void UiHeroDeployPanel::bindData(
    int mission, int battleType, int cityId, int slotId, int param, int param2, int groupId)
{
    if (!getRootNode())
        return;
    // Replaces just the order's part of the formation; an editor and a selected group are left as
    // they are.
    static_cast<DeployOrder&>(formation) = { mission, battleType, cityId, slotId, param, param2, groupId };
    user().setMissionType(mission);
    user().setCurrentBattleType(battleType);
    // These teams start empty. The check for the country war comes after setMissionType, and the
    // clearing before rememberTeam, so that the empty team is the one on record.
    if (mission == kMercenaryMission || user().isInCountryWarMission())
        user().clearMission(mission);
    rememberTeam();

    showTitle();
    showCarry();
    showDefenderNeed();
    if (const int label = rulesOf(formation).labelText)
        setText(txtSave, gameText(label));
    setActionButtonMode(mode); // some openers set it first
    refreshUiData();
    triggerNewGuide();
    groups->loadHeroGroupInfo();
}

void UiHeroDeployPanel::setActionButtonMode(actionBtnMode newMode)
{
    if (!getRootNode())
        return;
    mode = newMode;
    txtSave->setVisible(mode != kFightMode);
    txtFight->setVisible(mode == kFightMode);
    // One of the two bottom bars shows. Since the mission counts here, a new order has to apply
    // even an unchanged mode again, as bindData does.
    const bool isSingle = mode == kEditGroupMode || (formation.mission == kContestMission && formation.isNeedDrag());
    singleBar->setVisible(isSingle);
    teamBar->setVisible(!isSingle);
}

// Switches the window from a mission to a saved group; an index without a group is ignored.
void UiHeroDeployPanel::enableEditHeroGroupMode(int index)
{
    if (!getRootNode() || !findSavedGroup(index))
        return;
    // The first call makes the editor with its copy of the groups. Later calls change the selected
    // group and go on with that copy.
    if (!formation.editor) {
        formation.editor = HeroGroupEditComponent::create();
        formation.editor->copyHeroGroupInfo();
        setText(txtSave, getWidget<engine::Text>("txt_title_save_mission")->getString());
    }
    // Without a mission, showCarry removes the carry and onHide puts no recorded team back.
    formation.mission = kNoMission;
    user().setMissionType(kNoMission);
    showCarry();
    // The group must be selected before refreshUiData draws it.
    groups->setSelPlayerTeam(index);
    triggerNewGuide();
    refreshUiData();
    setActionButtonMode(kEditGroupMode);
}

// Fills the team with mercenaries, for that mission alone; the mission type is set before they are
// placed.
void UiHeroDeployPanel::autoBorrowMission()
{
    if (!getRootNode() || formation.mission != kMercenaryMission)
        return;
    user().setMissionType(kMercenaryMission);
    placeMercenaries(formation);
    refreshUiData();
}

void UiHeroDeployPanel::showTitle()
{
    const int mission = formation.mission;
    showOneOf(titles,
        mission == kCarryMission         ? kCarryTitle
            : mission == kContestMission ? kContestTitle
                                         : kDeployTitle);
    // The campaign shares the label of the ordinary title, so its text goes over it; defaultTitle
    // keeps the other one.
    if (mission == kMainMission && formation.battleType == kStageBattle)
        setText(titles[kDeployTitle], gameText(kCampaignTitleText));
    showFrame(imgTitle, mission == kContestMission ? kContestIcon : kDeployIcon);
}

void UiHeroDeployPanel::showGroupTitle()
{
    static constexpr int kFirstText = 166, kEleventhText = 1547;
    const int index = formation.selectedGroup;
    // The texts lie in two ranges: index 0 gives 166 and 9 gives 175, while 10 gives 1547 and 12
    // gives 1549. The id 176 is already the campaign's title.
    setText(titles[kGroupTitle], gameText(index < 10 ? kFirstText + index : kEleventhText + index - 10));
    showOneOf(titles, kGroupTitle);
}

void UiHeroDeployPanel::showDefenderNeed()
{
    const S2CCountryCityInfo* city
        = formation.mission == kDefenseMission ? countryWar().getCountryCityInfoByCityId(formation.cityId) : nullptr;
    // An empty name stands for no demand: another mission, an unknown city or a need below 1 hides
    // the line.
    const std::string star = city && city->neededDefenders >= 1 ? defenderStarName(city->neededStar) : "";
    txtDefenders->setVisible(!star.empty());
    // There is a format for each star: a needed star of 3 takes text 447.
    if (!star.empty())
        txtDefenders->setText(formatText(kFirstDefendersFormat + city->neededStar, city->neededDefenders, star));
}

/// A carry's amounts take the place of the hero's details.
void UiHeroDeployPanel::showCarry()
{
    imgBgLeft->setVisible(formation.mission != kCarryMission);
    if (formation.mission != kCarryMission)
        return dropCarry();
    // A second order for a carry uses the component again and just binds the new cities.
    if (!carry) {
        carry = makeComponent<UiHeroCarrayComponent>();
        getWidget("node_transfer_component")->addChild(carry);
    }
    carry->bindData(formation.param, formation.param2);
}

void UiHeroDeployPanel::dropCarry()
{
    // The member is null before the component leaves its parent, so nothing can reach it through
    // the panel afterwards.
    if (carry)
        std::exchange(carry, nullptr)->removeFromParent();
}

int UiHeroDeployPanel::getDeployHeroesCount() const { return getRootNode() ? grid->countHeroes() : 0; }

// Holds for a group being edited, when both the hero and a partner of that type stand in it.
bool UiHeroDeployPanel::checkHeroGroupRelationActived(int heroId, int partnerType) const
{
    return formation.isEditingGroup() && formation.holds(heroId) && formation.hasPartner(partnerType);
}

// --- Drawing

void UiHeroDeployPanel::refreshUiData()
{
    if (!isOpen() || !formation.isInUse())
        return;
    abandonDrag(); // the row under the finger is about to show another hero
    const bool hasHeroes = heroBag().getHeroCount() > 0;
    txtNoHero->setVisible(!hasHeroes);
    nodeHasHeroes->setVisible(hasHeroes);
    refreshTeam(false);
    grid->resetGuideCount();
}

// Redraws grid, list and relations after a change of the team; the order decides who gets the
// details.
void UiHeroDeployPanel::refreshTeam(bool animatesRelations)
{
    grid->refreshDeployHeroes();
    // With no ids in the list, as after a reset, the details go to the selected hero or the first
    // one placed. This must come before refreshHeroList, which would give them to the first
    // candidate.
    if (const std::vector<int> placed = getDeployedHeroIds(formation); list->getIds().empty()) {
        if (detail->getSelected() > 0)
            refreshHeroInfo(detail->getSelected());
        else if (!placed.empty())
            refreshHeroInfo(placed.front());
    }
    list->refreshHeroList();
    refreshRelations(animatesRelations);
    detail->checkSelectHero(formation);
}

void UiHeroDeployPanel::refreshHeroInfo(int id)
{
    // The relations are worked out again when showHero reports true; the selection marks are
    // checked in either case.
    if (detail->showHero(formation, id))
        refreshRelations(false);
    detail->checkSelectHero(formation);
}

void UiHeroDeployPanel::refreshRelations(bool animate)
{
    detail->showRelations(formation);
    grid->refreshRelations(animate);
    // Without a value for the team's strength the window closes.
    if (const std::optional<int> fighting = calculateDeployFighting(formation))
        txtTeamFighting->setText(formatText(kFightingFormat, *fighting, ""));
    else
        leave();
}

void UiHeroDeployPanel::abandonDrag()
{
    UiDragManager::getInstance()->reset();
    // Frees the list directly instead of waiting for kDragEnded.
    list->setFrozen(false);
}

// --- Buttons

void UiHeroDeployPanel::tryQuickDeploy()
{
    if (!isOpen() || !formation.isInUse())
        return;
    // The quick team belongs to no saved group, so the chosen one is given up first.
    post(kHeroGroupChosen, &kNoGroupChosen);
    popUps->hideAll();
    // Chooses from the ids in the list, so the country and grade filters narrow the quick team as
    // well.
    const std::vector<Placement> team = chooseQuickTeam(formation, list->getIds());
    // Also done with an empty choice, which clears the grid; outside group editing a warning then
    // explains it.
    formation.replaceAll(team);
    if (team.empty() && !formation.isEditingGroup())
        showMessageWarn(kPlaceHeroesText);
    refreshUiData();
}

// The answer, kHeroGroupSaved, closes the window.
void UiHeroDeployPanel::saveGroup()
{
    beginWait();
    formation.editor->requestHeroGroupSave(formation.selectedGroup);
}

// A group is saved without a check for heroes; a mission's team needs at least one. A carry sends
// its own request, and other missions are dispatched, with the flag set unless the mode is
// kSaveMode.
void UiHeroDeployPanel::handleBtnActionClick()
{
    if (formation.isEditingGroup())
        saveGroup();
    else if (user().getDeployCountByMission(formation.mission) < 1)
        showMessageWarn(kEmptyFormationText);
    else if (carry)
        carry->requestTransfer();
    else
        dispatchFormation(formation, mode != kSaveMode);
}

// Leaves at once when nothing would be lost, and otherwise asks. An edited group is compared with
// the editor's copy, a mission's team with savedTeam.
void UiHeroDeployPanel::handleBtnCloseClick()
{
    if (formation.isEditingGroup()) {
        if (formation.editor->isHeroGroupFomationEqual(formation.selectedGroup))
            return leave();
        // Discarding needs no work, because the edits live in the editor, which goes away with the
        // formation.
        return askToSave([this] { saveGroup(); }, [] {});
    }
    const int mission = formation.mission;
    const Closing closing = rulesOf(formation).closing;
    // Such a team is thrown away without a question, as the test below lets kAsk alone go on to
    // the box.
    if (closing == Closing::kEmpty)
        user().clearMission(mission);
    const DTOHeroMission before = savedTeam.value_or(DTOHeroMission {});
    if (closing != Closing::kAsk || user().isMissionEqual(mission, before))
        return leave();
    const auto save = [this, mission] {
        if (mission == kContestMission && user().getDeployCountByMission(mission) < 1)
            return showMessageWarn(kKeepOneText);
        mode = kSaveMode; // its answer closes the window
        beginWait(); // a hero who is moved until then would pass for saved
        saveFormation(formation);
    };
    // Mission and team are captured by value: the window may have closed and cleared both before
    // the box is answered.
    askToSave(save, [mission, before] { user().flushMission(mission, before); });
}

// save runs if the window still shows the same mission at the time of the answer. discard runs in
// any case, so it must not rely on the window's state.
void UiHeroDeployPanel::askToSave(std::function<void()> save, std::function<void()> discard)
{
    const auto answer = [this, mission = formation.mission, save = std::move(save), discard = std::move(discard)](
                            UiMessageBoxPanel*, int event) {
        // The server may have closed the panel under the box.
        const bool isSame = isOpen() && formation.isInUse() && formation.mission == mission;
        // The old team goes back before the window leaves.
        if (event != kMessageBoxSure)
            discard();
        if (isSame)
            event == kMessageBoxSure ? save() : leave();
    };
    showMessageBox(1, kSaveChangesText, nullptr, answer);
}

// popPanel names no window, so a late message must not take away another one that is on top.
void UiHeroDeployPanel::leave()
{
    if (isOpen())
        popPanel();
}

// --- Answers

/// Whether the server keeps this team between the battles.
bool UiHeroDeployPanel::isSavedTeam() const
{
    return formation.mission == kMainMission || formation.mission == kContestMission;
}

// Records the player's present team as the one the server knows. It must be called whenever a team
// arrives or is saved, since closing and hiding both rely on it.
void UiHeroDeployPanel::rememberTeam() { user().copyMission(formation.mission, savedTeam.emplace()); }

// The record is renewed before leave, so that onHide puts back the team just saved and not the one
// before it. In the other modes the window stays open, and kBattleLoading closes it.
void UiHeroDeployPanel::onFormationSaved()
{
    rememberTeam();
    if (isSavedTeam() && mode == kSaveMode) {
        endWait();
        leave();
    }
}

// Closes the window after a failure too, then shows the defenders if the slot's panel has come to
// the top.
void UiHeroDeployPanel::onDefenseAnswered(const S2CCommonResult& answer)
{
    // Code 2 gives text 351 and code 9 gives 358; other failures get the general text 350.
    if (const int code = answer.result; code != 0)
        showMessageWarn(kDefenseFailedText + (code >= 2 && code <= 9 ? code - 1 : 0));
    // Has to come before leave, because closing empties the formation and its city and slot with
    // it.
    countryWar().requestSlotInfo(formation.cityId, formation.slotId);
    leave();
    if (UiManager::getInstance()->getTopUiKindInStack() != kUiCountryWarCitySlotPanel)
        return;
    S2CCountrySlotInfo slot {};
    if (auto* slotPanel = findOpenPanel<UiCountryWarCitySlotPanel>(kUiCountryWarCitySlotPanel))
        slotPanel->getBindSlotInfo(slot);
    if (auto* defenders = openPanel<UiCountryWarCitySlotAllListPanel>(kUiCountryWarCitySlotAllListPanel))
        defenders->bindData(slot, kDefendersTab);
}

// A refusal keeps the window open and redraws it, so the player can try again. After a success the
// slot is requested first, while the formation still names it.
void UiHeroDeployPanel::onQuarterAnswered(const S2CCommonResult& answer)
{
    if (answer.result != 0) {
        showMessageWarn(kQuarterFailedText);
        return refreshUiData();
    }
    countryWar().requestSlotInfo(formation.cityId, formation.slotId);
    leave();
}

// The drag ends before the list is refreshed, as the row it came from may get another hero.
void UiHeroDeployPanel::onHeroesMoved()
{
    UiDragManager::getInstance()->endDrag(kDragForced);
    list->refreshHeroList();
    groups->onRecvHeroGroupRenameResult();
}

// Opens the main team for saving. The mode is set after the binding, since bindData would keep the
// one the window had; openPanel may return null.
void editMainTeam()
{
    if (auto* formation = openPanel(&UiHeroDeployPanel::bindData, kMainMission, kStageBattle, 0, 0, -1, -1, -1))
        formation->setActionButtonMode(UiHeroDeployPanel::kSaveMode);
}
