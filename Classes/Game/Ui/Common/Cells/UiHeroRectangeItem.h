#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

struct HeroConfig;
struct MercenaryHero;
struct SupportHero;

/// The portrait cell: one of the player's heroes, any hero by type, a hired or lent one, or the place where a required
/// hero is missing.
class UiHeroRectangeItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/heroRectangeItem.csb";
    using ClickCallback = std::function<void(UiHeroRectangeItem* cell)>;

    void onInit() override;
    virtual int getRequiredHeroType() const { return requiredHeroType; }
    virtual void setRequiredHeroType(int heroType);
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    virtual bool getShowGruopInfo() const { return showTeam; }
    virtual void setShowGruopInfo(bool on);
    void clear();

    // Heroes that the player need not have; nobody for one whom the table lacks
    void setCommonHero(int heroType, int grade, int level, int tactic);
    void setHegemonyHero(int heroType, int = 0); // without grade and level
    void setMercenaryData(const MercenaryHero& hero);
    void setSupportData(const SupportHero& hero);
    int getCommonHeroType() const { return commonHeroType; }

    // Only a frame, for what any hero of a quality can fill
    void setStarAndGradeLevel(int star, int grade, int level);
    void setRequiredHeroStarAndGrade(int grade, int star);
    void setRequiredHeroDegreeAndGrade(int grade, int degree);
    int getRequiredHeroStar() const { return requiredStar; }
    int getRequiredHeroDegree() const { return requiredDegree; }
    int getRequiredHeroGrade() const { return requiredGrade; }

    void setEnableType(bool showsRarity);
    void setGray(bool gray);
    void showName(const char* name);
    void hideLevel();
    void reset(); // hides every part
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }
    void enableTouchTips(bool on) { touchTips = on; }
    void playLevelUpEffect();
    /// Draws the cell as one picture from now on, for long lists. After a change it has to be built again.
    void buildCache();

private:
    void redraw();
    void drawHero(const HeroConfig& hero);
    void drawFrame(engine::ImageView* frame, int star, int grade);
    void drawLevel(int level);
    void drawHired(int heroType, int grade, int level);
    void showMarks(int count);
    void refreshTeam();
    void onClicked();

    engine::Node* nodeTeam = nullptr;
    engine::Text* txtTeam = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgBaseFrame = nullptr; // of what is required
    engine::ImageView* imgSoldierBg = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgTactic = nullptr;
    std::array<engine::ImageView*, 4> imgMarks {};
    engine::Widget* layoutTouch = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtName = nullptr;
    CellEffect levelUpEffect;
    engine::RenderTexture* cache = nullptr; // lies in the cell

    int heroId = -1;
    int commonHeroType = -1;
    int requiredHeroType = 0;
    int requiredStar = -1;
    int requiredDegree = -1;
    int requiredGrade = -1;
    bool isGray = false;
    bool showsRarity = true;
    bool showTeam = true;
    bool touchTips = false;
    ClickCallback onClick;
};

/// A hero of another player's team, with the name below.
class UiPlayerHeroDeloyItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/playerHeroDeployItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    void clear() { setHeroID(-1); }
    void setHeroWithParams(int heroType, int level, int grade);
    void setGray(bool gray);
    void setShowHeroGroupInfo(bool on) { hero->setShowGruopInfo(on); }
    void setClickedEvent(const std::function<void(UiPlayerHeroDeloyItem*)>&) { }

private:
    UiHeroRectangeItem* hero = nullptr;
    engine::Text* txtName = nullptr;
    engine::Node* nodeVisual = nullptr;
    int heroId = -1;
};

/// A hero to choose on the card-exchange pages. A tap posts the hero's id: each of the three pages hears one of the
/// messages.
class UiHeroSelectItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/heroSelectItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual bool getSelected() const { return false; }
    virtual int getItemIndex() const { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }
    void setHeroID(int id);
    void setVipLevelVisible(bool visible);
    void setSelected(bool selected);
    void setSelectable(bool on) { isSelectable = on; }
    void reset();

private:
    void onClicked();

    UiHeroRectangeItem* hero = nullptr;
    CellEffect selectEffect;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::Node* imgVipBg = nullptr;
    int heroId = -1;
    int itemIndex = -1;
    int vipLevel = 0;
    bool isSelectable = true;
};
