#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <span>

class UiEquipItem;
class UiHeroOperateEquipmentListItem;
class UiHeroSummary;
struct HeldHero;
struct HeroItems;
struct ItemConfig;

/// A hero's four slots with what they add to him, and the list from which he is dressed.
class UiHeroOperateHeroEquipmentsPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateEquipmentPage.csb";
    static constexpr int kSlots = 4; // one for each genre of item
    static constexpr int kAllSlots = kSlots; // as a tab
    enum Action { kAutoEquip, kUnequipAll };

    void onInit() override;
    void onShow() override;
    /// Weapon, armour, horse, book, all.
    void setTabs(std::span<engine::Widget* const> buttons);
    /// For the hero whom it shows, what has changed since the last time floats up.
    void setHeroID(int id);
    void setSlotID(int slot);
    void onClickedTab(int tab);
    void onClickedBtn(int action);
    bool isStrengthenTipsVisible() const;

    void refresh();
    void refreshList();
    /// Off: the next refreshList() only fills the rows in view again.
    void setForceRefresh(bool on) { forceRefresh = on; }
    void showPropertyChange();
    void refreshMasterEquip();
    const ItemConfig* getMasterItemConfig(int masterId) const;

    /// False when nothing was sent.
    bool equipSlot(int itemId);
    void unEquipSlot(int genre);
    // The same as the player's deed: with its sound, and waiting for the answer.
    void putOn(int itemId);
    void takeOff(int genre);

private:
    using Attributes = std::array<int, 3>; // force, ruse, lead

    void bindSlots();
    Attributes showSlot(int slot);
    void showTotals(const Attributes& fromItems);
    void showHero(const HeldHero& hero);
    void selectSlot(int slot);
    void onClickedSlot(int slot);
    void closeSlotTip();
    void strengthenTipItem();
    void unequipTipItem();
    void autoEquip();
    void unequipAll();
    void request(const HeroItems& items);
    void onEquipItemChange();

    UiHeroSummary* summary = nullptr;
    std::array<engine::Text*, 4> txtAttributes {}; // the total first
    std::array<engine::Text*, 4> txtGains {}; // likewise
    std::array<engine::Text*, 5> txtCombatValues {};
    std::array<engine::Text*, 4> txtMasterItems {};
    engine::Node* masterBlock = nullptr;
    engine::Node* masterTitle = nullptr;
    engine::Widget* btnUnequipAll = nullptr;
    std::array<UiEquipItem*, kSlots> cells {};
    std::array<UiBindComponent*, kSlots> shines {};
    std::array<UiBindComponent*, 4> changeEffects {};
    UiBindComponent* slotTip = nullptr;
    engine::Widget* tipCatcher = nullptr;
    UiTabs* tabs = nullptr; // null until they are handed over
    UiList<UiHeroOperateEquipmentListItem>* rows = nullptr;

    std::vector<int> itemIds;
    Attributes remembered {}; // as they were before the last change
    int heroId = -1;
    int currentTab = -1;
    int tipSlot = -1;
    bool forceRefresh = true;
};

/// That of the hero window; null unless the window is open and has shown it.
UiHeroOperateHeroEquipmentsPage* findOpenEquipmentsPage();
/// Whether this hero may put items on; if not, the player is told.
bool requireHeroCanEquip(int heroId);
