#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryGuardRecords.h"
#include "Game/Runtime/Message.h"

class Troop;
struct TextValue;
class UiCountryWarPlayerListItem;
class UiCountryWarSlotHeroItem;

/// Bus message: a row has left the whole queue, with or without the server's consent.
inline constexpr Message<> kWholeDefenseOutdated { 406 };

/// What the rows of both tabs show of a troop in a slot's queue, and how they leave it.
class GarrisonRow : public UiComponent {
protected:
    enum Role { kGarrison, kGuard, kStation };
    /// All that a request or a question about the troop needs; it outlasts the row.
    struct Troop {
        int cityId = 0;
        int slotId = 0;
        Role role = kGarrison;
        int guardId = 0;
        int ownerId = 0;
        bool operator==(const Troop&) const = default;
    };

    void bindTroop(const char* owner, const char* number, const char* power, int firstHero);
    void showGarrison(int cityId, int slotId, const CountrySlotGarrison& garrison);
    void showGuard(int cityId, int slotId, const CountryGuardInfo& guard, int place, Role role);
    /// Withdraws the player's own troop, and revokes another's.
    static void requestLeave(const Troop& leaving);
    /// The row goes, if it still shows the troop, and then the request: once, whatever becomes of the row.
    static void leave(GarrisonRow* row, const Troop& leaving, std::function<void()> afterwards = nullptr);

    Troop troop;
    bool isLeaving = false;

private:
    template <class Record> void showTroop(const Record& record);

    UiCountryWarPlayerListItem* ownerCell = nullptr;
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    std::array<engine::Node*, 10> stars {};
    engine::ImageView* imgFlag = nullptr;
    engine::BitmapText* fntNumber = nullptr;
    engine::BitmapText* fntPower = nullptr;
};

/// A row of the whole queue. An official may send away those whose post is not above his.
class UiCountryWarCityGarrasionListItem : public GarrisonRow {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCityGarrasionListItem.csb";

    void onInit() override;
    void updateItemInfo(int row, int cityId, int slotId);
    bool canRevokeOfficial(int, int officialType, int playerId, bool warn) const;
    bool canRevokeGarrasion(const CountrySlotGarrison& garrison, bool warn) const;
    bool canRevokeGuard(const CountryGuardInfo& guard, bool warn) const;

private:
    const CountryGuardInfo* findGuard() const; // null for the garrison
    void showPost(int officialType);
    void refreshTimer();
    void refreshButton();
    void onRevoke();
    void revoke(const TextValue& ownerName);

    engine::BitmapText* fntPost = nullptr;
    std::array<engine::Node*, 3> nodeRoles {};
    engine::Text* txtPlace = nullptr;
    engine::LoadingBar* barStation = nullptr;
    engine::Text* txtStation = nullptr;
    engine::Widget* btnRevoke = nullptr;
    engine::Text* txtRevoke = nullptr;
    int rowIndex = -1;
};

/// A row of the player's own troops.
class UiCountryWarCityGarrasionOperateListItem : public GarrisonRow {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCityGarrasionOperateListItem.csb";

    void onInit() override;
    void bindData(int cityId, int slotId, const CountryGuardInfo& guard, int place);
    void bindData(int cityId, int slotId, const CountrySlotGarrison& garrison);

private:
    void onRecall();

    engine::Widget* btnRecall = nullptr;
    int garrisonKind = 0;
};
