#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroRectangeItem;
struct HeroConfig;
struct HeroEntry;
struct RelationConfig;

/// A place in the player's formation: one of his heroes, a mercenary, a bare hero type, or nobody. The formation
/// screens derive their drag sources and drop targets from it.
class UiHeroDeployItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/heroDeployItem.csb";
    using ClickCallback = std::function<void(UiHeroDeployItem* slot)>;

    void onInit() override;
    virtual int getHeroType() const { return heroType; } // of a bare type only
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    virtual int getMercenarykeyID() const { return mercenaryKey; }
    virtual void setMercenarykeyID(int key);
    void setHeroWithParams(int type, int level, int grade, int tactic);
    void refresh();
    void clear();

    /// Marks the relations that the team completes, and tells those gained, or else those lost, since the last call.
    void refreshRelations(bool animate);

    void showForce(bool showBlock, bool showBlood); // the action force, and the troops left
    void setBlood(float percent);
    void showMorale(bool shown);
    void showBlackMask(bool shown);
    void showContendType(bool shown);
    void showHeroGroupInfo(bool shown);
    void setEnableType(bool shown);
    void playSoldierKindEffect(bool play);
    bool isPlayingSoldierKindEffect() const;
    void setGray(bool gray);
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }

    // For drag and drop
    void onShowEnter(bool isEntered);
    void showContent(bool shown); // the hero leaves his place while he is dragged
    engine::Widget* getTouchNode() const { return layoutTouch; }
    engine::Rect getDropArea() const; // in the slot's node
    /// A new slot's node that shows the same hero; null for an empty slot.
    engine::Node* createDragImage() const;

private:
    static constexpr int kMostRelations = 6;
    using Relations = std::array<int, kMostRelations>; // their ids, 0 for none

    const HeroEntry* findEntry() const;
    void drawHero(const HeroConfig& hero, int grade);
    int getRelationOwner() const;
    bool isPartnerPresent(int partnerType) const;
    Relations findRelations(int ownerType) const;
    int tellRelations(const Relations& these, const Relations& except, int formatId, engine::Color color);

    engine::Node* nodeVisual = nullptr;
    engine::Widget* layoutTouch = nullptr;
    std::array<engine::Node*, kMostRelations> sprRelations {};
    std::array<engine::Text*, kMostRelations> txtRelations {};
    engine::ImageView* imgBackground = nullptr;
    engine::Node* imgContend = nullptr;
    engine::Node* imgEnter = nullptr;
    engine::Node* imgBloodBg = nullptr;
    engine::LoadingBar* barBlood = nullptr;
    engine::ImageView* imgMorale = nullptr;
    engine::Node* dropArea = nullptr;
    engine::Node* blackMask = nullptr;
    engine::Node* forceBlock = nullptr;
    std::array<engine::Node*, 10> imgForces {};
    engine::Text* txtName = nullptr;
    UiHeroRectangeItem* head = nullptr;
    float bloodY = 0; // above the action force

    int heroType = -1;
    int heroId = -1;
    int mercenaryKey = -1;
    struct {
        int level = 0;
        int grade = 0;
        int tactic = 0;
    } bareHero; // what came with the hero type
    Relations shownRelations {};
    ClickCallback onClick;
};
