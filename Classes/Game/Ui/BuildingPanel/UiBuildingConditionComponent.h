#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Resources/DynamicResourceEntry.h"

class Conditions;
class UiDynamicResourceItem;

/// One thing that an upgrade, a new building or a research needs. While it lacks, a button leads to the remedy.
class UiBuildingConditionComponent : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingConditionItem.csb";

    void onInit() override;
    virtual int getBuildingType() const { return buildingType; }
    virtual void setBuildingType(int type) { buildingType = type; }

    /// The fields of a Condition. A line is filled once.
    void updateCondition(int conditionKind, int conditionKey, int parameter, int value);
    /// The whole cost, for the tabs of the prop panel.
    void attachDynamicResGroup(std::vector<DynamicResourceEntry> entries) { group = std::move(entries); }
    void refreshTimer();

private:
    struct Queue {
        engine::Text* txtTime = nullptr;
        engine::Widget* btnFree = nullptr;
        engine::Widget* btnSpeedup = nullptr;
        void show(bool isRunning, int secondsLeft) const;
    };

    void showBuilding(int level);
    void showSubject(int level);
    void showLevel(const std::string& name, int held, int needed);
    void showResource(int parameter, int amount);
    void goToRemedy();
    void openProps();

    Queue builders;
    Queue researchers;
    engine::Text* txtPrevious = nullptr;
    RichTextEx* txtLevel = nullptr;
    UiDynamicResourceItem* amounts = nullptr;

    int buildingType = -1;
    int kind = 0;
    int key = -1;
    std::vector<DynamicResourceEntry> group;
};

/// Fills the list anew, a line for each.
void showConditions(engine::ListView* list, const Conditions& conditions);
