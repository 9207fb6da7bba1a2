#pragma once

/// Whether the player has something to do or to claim, for every badge of the screens. It keeps no state.
class RedDotManager {
public:
    static RedDotManager* getInstance()
    {
        static RedDotManager instance;
        return &instance;
    }
    virtual ~RedDotManager() = default;

    bool isRedDotEnable() const { return true; }
    bool isContendTipsActived() const { return false; }
    bool isCelebrityTipsActived() const { return false; }
    bool isHospitalTipsActived() const { return false; }
    bool isDrawcardTipsActived() const { return false; }
    bool isFriendTipEnabled() const { return false; }
    bool isTaskEnable() const { return false; }
    bool isDailyTaskEnable() const { return false; }
    bool isMainPanlShopEnable() const { return false; }
    bool isNewActivityTipsActived() const { return false; }
    bool isWelfareTipsActived() const { return false; }
    bool isGuildActived() const { return false; }
    bool isMailTipsActived() const { return false; }
    bool isMagicItemActived() const { return false; }
    bool isCountrywarTipsEnable() const { return false; }
    bool isHeroTipsActived() const { return false; }
    bool isEquipTipsActived() const { return false; }
    bool isSchoolTipsActived() const { return false; }
    bool isPlayerInfoTipsEnable() const { return false; }
    // The number of a dot picture, 0 for none
    int getNationTipsState() const { return 0; }
    int isMercenaryTipsActived() const { return 0; }
    int isSupportTipsActived() const { return 0; }
    int isHegemonyTipsActived() const { return 0; }
};
