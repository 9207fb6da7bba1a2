#pragma once

/// Whether the player has something to do or to claim, for every badge of the screens. It keeps no state: each answer
/// is read from the handlers and the tables when it is asked for.
/// An answer of type int is the number of a dot's picture, 0 for none.
class RedDotManager {
public:
    static RedDotManager* getInstance();
    virtual ~RedDotManager() = default;

    bool isRedDotEnable() const { return true; }

    // Shop, recharge and cards
    bool isVipAwardTipsEnable() const;
    bool isDiscountShopEnable() const;
    bool isAmazingShopEnable() const;
    bool isMonthCardTipsActived() const;
    bool isMainPanlShopEnable() const;
    bool isNationStoreTipsEnable() const;
    bool isPropRechargeTipsActived() const;

    // Activities and welfare
    bool isActivityTipsActived(int type) const;
    bool isSignAwardTipsActived() const;
    bool isWishGiftTipsActived() const;
    bool isCelebrityTipsActived() const;
    bool isSeverbuffTipsActived() const;
    bool isWelfareTipsActived() const;
    bool isNewActivityTipsActived() const;

    // Tasks
    bool isDailyTaskEnable() const;
    bool isPeerageTaskEnable() const;
    bool isCountryWarTaskEnable() const;
    bool isCountrywarCheckTipsEnable() const; // props are enough for an exchange
    bool isTaskEnable() const;
    bool isRecommandTaskEnable() const;
    bool isPeerageAllTaskEnable() const;

    // The world map
    bool isCountrywarTipsEnable() const;
    bool isConvoyAwardEnable() const;
    int isMercenaryTipsActived() const { return 0; } // no screen leads to the posts
    int isSupportTipsActived() const;
    bool isContendTipsActived() const { return false; } // the server tells of no awards that wait in the contest
    bool isHegemonyTipsActived() const { return false; }
    int getCityDevelopStatus(int /*cityId*/, int /*slotId*/) const { return 1; }
    int getCitySlotQuarterStatus(int /*cityId*/, int /*slotId*/) const { return 0; }
    bool hasGuardHerosInSlot(int cityId, int slotId) const;
    bool isDevelopTipsActived(int /*cityId*/) const { return false; }

    // The player
    bool isFortuneTipsEnable() const;
    bool isPlayerInfoTipsEnable() const { return isFortuneTipsEnable(); }
    bool isPhoneTipsEnable() const;
    bool isMailTipsActived() const;
    bool isHospitalTipsActived() const;
    bool isDrawcardTipsActived() const;

    // Heroes, equipment and props
    bool isSoulTipsActived() const;
    bool isPieceTipsActived() const;
    bool isMagicItemBoxTipsActived() const;
    bool isMagicItemActived() const;
    bool isHeroEquipTips(int heroId) const;
    bool isHeroTipsActived() const;
    bool isEquipTipsActived() const;
    bool isSchoolTipsActived() const; // a stronger hero waits outside the team
    bool isHeroAdvanceTips(int /*heroId*/) const { return false; }
    bool isHeroLevelUpTips(int /*heroId*/) const { return false; }

    // Guild and friends
    bool isGuildApplyActived() const;
    bool isGuildActived() const;
    bool isGuildDonateActived() const;
    bool isGuildSupplyActived() const;
    bool isGuildTaskActived() const;
    bool isGuildGiftActived() const;
    bool isGuildHelpActived() const;
    bool isFriendStrenthTipsActived() const;
    bool isFriendTipEnabled() const;

    // The nation
    bool isNationLevelActived() const;
    bool isNationCantonActived() const;
    bool isNationAdministatorActived() const { return isNationLevelActived() || isNationCantonActived(); }
    bool isNationPeerageSalaryActived() const;
    bool isNationOffialActived() const;
    int getNationTipsState() const;

    /// Of the chapters before this one: 1 a box is ready, 2 a stage lacks a star. Only flag 0 asks for anything.
    int getDuplicateTips(int flag, int chapter) const;

private:
    RedDotManager() = default;
};
