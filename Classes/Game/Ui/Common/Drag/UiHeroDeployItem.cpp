/*
 * Shows one formation slot, whose hero is named in one of three ways: an id from the hero bag, a
 * mercenary key, or a bare type with its level, grade and tactic. The setters for id and key go
 * through refresh(), which looks the hero up and lets drawHero() paint name, background and
 * morale, while a bare type is painted directly. createDragImage() hands the same source to a
 * second slot. refreshRelations() compares the relations completed now with those remembered from
 * its previous run, so it belongs after a change of the team. The nodes bound in onInit() are
 * needed by nearly everything else.
 */
#include "Game/Ui/Common/Drag/UiHeroDeployItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/LayoutFile.h"

#include <algorithm>
#include <cmath>

static constexpr int kAwakenedFromGrade = 10;
static constexpr float kLeastBlood = 5; // per cent: the last soldiers can still be seen
static constexpr int kGainedFormat = 38;
static constexpr int kLostFormat = 39;
static constexpr engine::Color kGainedColor { 0, 255, 37, 255 };

static const MercenaryHero* findMercenary(int key) { return countryWar().getMercenaryHeroByKeyID(key); }

void UiHeroDeployItem::onInit()
{
    bind(nodeVisual, "node_visual");
    bindTouchArea(layoutTouch, "layout_touch", [this] { callCopy(onClick, this); });
    bindAll(sprRelations, "spr_lianxie_%d");
    bindAll(txtRelations, "txt_tip_%d");
    bind(imgBackground, "bg");
    bind(imgContend, "img_contend_type");
    bind(imgEnter, "img_enter");
    bind(imgBloodBg, "img_blood_bg");
    bind(barBlood, "progress_blood");
    bind(imgMorale, "img_morale");
    bind(dropArea, "accepter");
    bind(blackMask, "blackMask");
    bind(forceBlock, "strength_bg");
    bindAll(imgForces, "img_strength_%d");
    bind(txtName, "txt_name");
    bindPart(head, "head");
    // Read before showForce() below, which moves the bar into the place of the hidden force block.
    bloodY = imgBloodBg->getPositionY();

    head->setEnableType(true);
    setAllVisible({ imgMorale, dropArea }, false);
    // Reaches head through refresh(), so it has to come after the bindings.
    clear();
    showForce(false, false);
    // clear() has left -1. Both values mean nobody, since the tests here ask for ids and keys
    // above 0.
    heroId = 0;
}

// --- Who stands here ---

void UiHeroDeployItem::setHeroID(int id)
{
    // The id and the key exclude each other: each setter resets the other one before it redraws.
    mercenaryKey = -1;
    heroId = id;
    refresh();
}

void UiHeroDeployItem::setMercenarykeyID(int key)
{
    heroId = -1;
    mercenaryKey = key;
    refresh();
}

void UiHeroDeployItem::setHeroWithParams(int type, int level, int grade, int tactic)
{
    // Doesn't go through refresh(), which looks only at id and key and would hide a bare hero.
    heroId = mercenaryKey = -1;
    heroType = type;
    // Kept so that createDragImage() can build the same hero again.
    bareHero = { level, grade, tactic };
    showContent(true);
    if (const auto* hero = findConfig<HeroConfig>(type)) {
        head->setCommonHero(type, grade, level, tactic);
        drawHero(*hero, grade);
    }
    // Decided only in the contest and outside its battle stage. Otherwise the mark stays as it
    // was, until clear() or showContendType() changes it.
    if (user().getMissionType() == kContestMission && GameManager::getInstance()->getcurrStage() != kBattleStage)
        showContendType(contest().getSelectableHeroByType(type).source == 0);
}

void UiHeroDeployItem::clear()
{
    setAllVisible({ imgEnter, blackMask, imgContend }, false);
    setAllVisible(sprRelations, false);
    // With nothing remembered, the next refreshRelations() tells every active relation as gained.
    shownRelations = {};
    heroType = heroId = mercenaryKey = -1;
    refresh();
}

const HeroEntry* UiHeroDeployItem::findEntry() const { return heroBag().getHeroEntryById(heroId); }

void UiHeroDeployItem::refresh()
{
    // Visibility follows the id or key alone, even if the lookup below then finds no hero to draw.
    showContent(heroId > 0 || mercenaryKey > 0);
    head->clear(); // a hero without a row of the table shows nobody, not who stood here before
    setText(txtName, "");
    if (heroId > 0) {
        const HeroEntry* entry = findEntry();
        if (const auto* hero = entry ? findConfig<HeroConfig>(entry->heroType) : nullptr) {
            head->setHeroID(heroId);
            drawHero(*hero, entry->grade);
            setBlood(troopPercent(entry->soldiers, entry->armyCapacity));
        }
    } else if (mercenaryKey > 0) {
        // The hired hero may be gone from the list, or his type from the table; then the emptied
        // head remains. The blood bar isn't touched for mercenaries.
        const MercenaryHero* hired = findMercenary(mercenaryKey);
        if (const auto* hero = hired ? findConfig<HeroConfig>(hired->heroType) : nullptr) {
            head->setMercenaryData(*hired);
            drawHero(*hero, hired->grade);
        }
    } else {
        head->gotoFrameAndPause(0);
    }
}

void UiHeroDeployItem::drawHero(const HeroConfig& hero, int grade)
{
    setText(txtName, hero.name);
    showFrame(imgBackground, g_DeployItemBG[hero.star]);
    // Without a skill row the name and background are already drawn, and the morale picture stays
    // the former one.
    const auto* skill = findConfig<HeroSkillConfig>(hero.id);
    if (!skill)
        return;
    const bool isCheaper = grade >= kAwakenedFromGrade && HelperUtils::isPassiveSkillWaken(&hero);
    // The pictures are indexed from 0, so a morale of 3 takes index 2, or index 1 once the passive
    // skill is awakened. The lower bound covers a morale of 1 with an awakened skill, which would
    // give -1. An empty name keeps the picture already loaded.
    if (const std::string_view picture = g_HeroMoraleNames[std::max(skill->morale - (isCheaper ? 2 : 1), 0)];
        !picture.empty())
        imgMorale->loadTexture(picture, engine::PictureKind::Frame);
}

// --- Marks ---

void UiHeroDeployItem::showForce(bool showBlock, bool showBlood)
{
    // Null for a mercenary or a bare type. The force block then lights all ten marks, and the
    // blood bar keeps its last value.
    const HeroEntry* entry = findEntry();
    forceBlock->setVisible(showBlock);
    if (showBlock)
        showMarks(imgForces, entry ? entry->actionForce : static_cast<int>(imgForces.size()));
    // With the block hidden the bar drops into its place; otherwise it returns to the height read
    // in onInit().
    imgBloodBg->setPositionY(showBlock ? bloodY : forceBlock->getPositionY());
    imgBloodBg->setVisible(showBlood);
    if (showBlood && entry)
        setBlood(troopPercent(entry->soldiers, entry->armyCapacity));
}

void UiHeroDeployItem::setBlood(float percent)
{
    // Zero and below empty the bar, and small remainders are raised: 2 is drawn as 5, while 60
    // stays 60.
    barBlood->setPercent(percent > 0 ? std::max(percent, kLeastBlood) : 0);
}
void UiHeroDeployItem::showMorale(bool shown) { imgMorale->setVisible(shown); }
void UiHeroDeployItem::showBlackMask(bool shown) { blackMask->setVisible(shown); }
void UiHeroDeployItem::showContendType(bool shown) { imgContend->setVisible(shown); }
void UiHeroDeployItem::showHeroGroupInfo(bool shown) { head->setShowGruopInfo(shown); }
void UiHeroDeployItem::setEnableType(bool shown) { head->setEnableType(shown); }
void UiHeroDeployItem::setGray(bool gray) { HelperUtils::setSpriteGray(getBoundNode(), gray); }

void UiHeroDeployItem::playSoldierKindEffect(bool play)
{
    // Mercenaries and bare types are left alone: for them neither playing nor stopping has an
    // effect.
    if (getHeroID() > 0)
        play ? head->playUiAnimation("animation0", true) : head->gotoFrameAndPause(0);
}

bool UiHeroDeployItem::isPlayingSoldierKindEffect() const { return head->isPlayingAnimation(); }

// --- Drag and drop ---

void UiHeroDeployItem::onShowEnter(bool isEntered) { imgEnter->setVisible(isEntered); }
void UiHeroDeployItem::showContent(bool shown) { nodeVisual->setVisible(shown); }

engine::Rect UiHeroDeployItem::getDropArea() const
{
    // Takes the node's position as its centre. At (50, 60) with a size of 80 by 100 the rectangle
    // starts at (10, 10).
    const engine::Size size = dropArea->getContentSize();
    return { dropArea->getPosition() - engine::Vec2 { size.width / 2, size.height / 2 }, size };
}

engine::Node* UiHeroDeployItem::createDragImage() const
{
    // The same order of precedence as below: id, then key, then bare type. Null also when the
    // layout can't be loaded.
    engine::Node* node = heroId > 0 || mercenaryKey > 0 || heroType > 0 ? engine::loadLayout(kLayout) : nullptr;
    if (!node)
        return nullptr;
    auto* image = make<UiHeroDeployItem>(node, kLayout);
    // Ties the new component to its node, as the caller receives only the node.
    node->setUserObject(image);
    if (heroId > 0)
        image->setHeroID(heroId);
    else if (mercenaryKey > 0)
        image->setMercenarykeyID(mercenaryKey);
    else
        image->setHeroWithParams(heroType, bareHero.level, bareHero.grade, bareHero.tactic);
    return node;
}

// --- Relations ---

int UiHeroDeployItem::getRelationOwner() const
{
    // An own hero counts by his origin type, not by the type in his entry, so the relation table
    // is searched with the former.
    if (const HeroEntry* entry = findEntry())
        return heroBag().getOriginType(entry->heroType);
    if (mercenaryKey <= 0)
        return head->getCommonHeroType();
    const MercenaryHero* hired = findMercenary(mercenaryKey);
    // A mercenary no longer listed gives -1, at which refreshRelations() stops.
    return hired ? hired->heroType : -1;
}

/// Whether this slot's hero and one of the partner's type stand in the team that is being edited.
bool UiHeroDeployItem::isPartnerPresent(int partnerType) const
{
    // A relation may leave one of its two partner types unset.
    if (partnerType <= 0)
        return false;
    auto* formation = findOpenPanel<UiHeroDeployPanel>(kUiHeroDeployPanel);
    // While a hero group is edited, the panel's team counts instead of the mission's, and only own
    // heroes can complete a relation.
    if (formation && formation->isEnableEditiongHeroGroup())
        return heroId > 0 && formation->checkHeroGroupRelationActived(heroId, partnerType);
    const int mission = user().getMissionType();
    // Both sides are looked up by type here; in other missions this slot is looked up by its id or
    // key.
    if (mission == kContestMission) // its team holds hero types
        return heroBag().checkHeroIsDeployed(mission, heroType) && heroBag().checkHeroIsDeployed(mission, partnerType);
    return heroBag().checkHeroIsDeployed(mission, heroId > 0 ? heroId : mercenaryKey)
        && user().hasHeroTypeInMission(partnerType);
}

UiHeroDeployItem::Relations UiHeroDeployItem::findRelations(int ownerType) const
{
    Relations active {};
    const int rows = allConfigs<RelationConfig>().size();
    // Walks the ids from 1 to the number of rows, so the table's ids must run without gaps for all
    // to be reached. Stops at six, the number of marks and texts, which favours the lower ids.
    for (int id = 1, count = 0; id <= rows && count < kMostRelations; ++id) {
        const auto* relation = findConfig<RelationConfig>(id);
        // One of the two partners is enough.
        if (relation && relation->heroType == ownerType
            && (isPartnerPresent(relation->memberType1) || isPartnerPresent(relation->memberType2)))
            active[count++] = id;
    }
    return active;
}

/// Returns how many texts it has filled.
int UiHeroDeployItem::tellRelations(const Relations& these, const Relations& except, int formatId, engine::Color color)
{
    int told = 0;
    for (const int id : these) {
        // Passes over unused places, which hold 0, and ids that are also in the other set.
        const auto* relation = id > 0 && std::ranges::count(except, id) == 0 ? findConfig<RelationConfig>(id) : nullptr;
        if (!relation)
            continue;
        engine::Text* text = txtRelations[told++];
        // The addition is a fraction shown as a rounded percentage: 0.125 becomes 12.5 and is told
        // as 13.
        setText(text,
            formatText(formatId, gameText(kForceText + relation->attribute), std::lround(relation->addition * 100)));
        text->setTextColor(color);
        text->setVisible(true);
    }
    return told;
}

void UiHeroDeployItem::refreshRelations(bool animate)
{
    setAllVisible(sprRelations, false);
    const int ownerType = getRelationOwner();
    // An unknown owner leaves the remembered relations and the texts untouched.
    if (!findConfig<HeroConfig>(ownerType))
        return;
    const Relations active = findRelations(ownerType);
    // Remembered even when nothing is animated, so a silent call sets the base for the next
    // comparison.
    const Relations before = std::exchange(shownRelations, active);
    // Unused places are 0: with four of them, two marks are lit.
    showMarks(sprRelations, kMostRelations - static_cast<int>(std::ranges::count(active, 0)));

    setAllVisible(txtRelations, false);
    const bool hasGained = tellRelations(active, before, kGainedFormat, kGainedColor) > 0;
    // Gains and losses share the same texts, so losses are told only when there is no gain. From
    // {3, 7} to {3, 9} the slot tells 9 as gained and is silent about 7; from {3, 7} to {3} it
    // tells 7 as lost.
    if (!hasGained)
        tellRelations(before, active, kLostFormat, kPureRed);
    if (animate)
        playUiAnimation(hasGained ? "animation_tip" : "animation_down", false);
}
