#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiEquipItem;
class UiHeroOperateSmallCard;

// The places into which cards are put. What the bag or the table lacks leaves one as it was.

/// While it is empty it shows a plus and beckons.
class UiCardHolder : public UiBindComponent {
protected:
    void bindHolder(std::function<void()> onTap, int sound = kNoSound);
    void showFilled(bool isFilled);

    engine::Widget* touchArea = nullptr;
    engine::Node* imgAdd = nullptr;
    engine::Node* imgRemove = nullptr; // of materials only
};

// --- Heroes

class UiHeroCardHolder : public UiCardHolder {
protected:
    void bindCard(std::string_view name);
    void showCard(int heroType, int fighting, int level, int grade, int tactic);
    void hideCard();

private:
    UiHeroOperateSmallCard* card = nullptr;
};

/// What a hero is to be changed into.
class UiHeroChangeCardHolder : public UiHeroCardHolder {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroChangeCardHeroItem.csb";

    void onInit() override;
    virtual int getHeroType() const { return heroType; }
    virtual int getHeroID() const { return heroId; }
    void setHeroType(int type, int level, int grade);
    void setHeroInfo(int id);
    void clear();

private:
    int heroType = -1;
    int heroId = -1;
};

/// What a hero is to be reborn as, with all that he has reached.
class UiHeroRebonCardHolder : public UiHeroCardHolder {
public:
    static constexpr const char* kLayout = UiHeroChangeCardHolder::kLayout;

    void onInit() override;
    virtual int getHeroType() const { return heroType; }
    virtual int getHeroGrade() const { return heroGrade; }
    virtual int getHeroLevel() const { return heroLevel; }
    virtual int getHeroTactic() const { return heroTactic; }
    void setSourceValues(int grade, int level, int tactic);
    void setHeroType(int type); // one that the table lacks empties the place

private:
    int heroType = -1;
    int heroGrade = 1;
    int heroLevel = 1;
    int heroTactic = 0;
};

/// One of the heroes that are combined.
class UiHeroCompositeCardHolder : public UiHeroCardHolder {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroCompositeCardHeroItem.csb";
    using ClickCallback = std::function<void(UiHeroCompositeCardHolder* holder, int heroId)>;

    void onInit() override;
    void setHeroId(int id);
    void clear();
    void setCardType(const std::string& degreeName);
    void setClickEvent(const ClickCallback& callback) { onClick = callback; }

private:
    engine::Text* txtDegree = nullptr;
    int heroId = -1;
    ClickCallback onClick;
};

// --- Items

/// An item with its name: before or after an exchange, or one that comes back.
class UiItemChangeCardHolder : public UiCardHolder {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemChangeCardItemItem.csb";
    using ClickCallback = std::function<void(UiItemChangeCardHolder* holder)>;

    void onInit() override;
    int getItemType() const { return itemType; }
    void setItemId(int itemId);
    void setItemType(int type, int level, int grade);
    void setItemGenre(int genre);
    void clear();
    /// For a place that only shows.
    void disableAdd();
    void setShowName(std::string_view name);
    void setClickEvent(const ClickCallback& callback) { onClick = callback; }

private:
    UiEquipItem* cell = nullptr;
    engine::Text* txtName = nullptr;
    engine::ImageView* imgVip = nullptr;
    int itemType = -1;
    ClickCallback onClick;
};

/// One of the items that are combined.
class UiItemCompositeHolder : public UiCardHolder {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemCompositeItem.csb";
    using ClickCallback = std::function<void(UiItemCompositeHolder* holder, int itemId)>;

    void onInit() override;
    void setItemId(int id);
    void clear();
    void setClickEvent(const ClickCallback& callback) { onClick = callback; }

private:
    UiEquipItem* cell = nullptr;
    int itemId = -1;
    ClickCallback onClick;
};

/// The mark of a VIP class; nothing for class 0.
void loadVipMark(engine::ImageView* mark, int vip);
