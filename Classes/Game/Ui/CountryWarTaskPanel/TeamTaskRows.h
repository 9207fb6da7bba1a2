/*
 * Declares the rows of the main task list that stand for the player's groups, and two rows without
 * data. A shared base draws number, name, power and heroes; each derived row adds its own texts
 * and states and remembers what its button needs. onInit has to run before refreshUi, since it
 * binds the widgets that refreshUi fills.
 */
#pragma once

#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskListItem.h"

// The header only handles pointers to these types, so their declarations are enough here.
class UiCountryWarSetHeroItem;
struct CountryEncampInfo;
struct CountryGuardHero;

/// One of the player's groups at work: its number, name, power and heroes, and a button.
class UiCountryWarMainTaskTeamListItem : public UiCountryWarMainTaskListItem {
protected:
    // To be called once from onInit; forward runs on each click of the button.
    void bindTeam(std::string_view groupName, std::function<void()> forward);
    /// Of a GatherInfo, a DefendInfo or a CountryEncampInfo; without one, of nobody.
    template <class Task> void showTeam(const Task* task)
    {
        // Picks the overload with four arguments. Without a task the null heroes blank the row,
        // and the zeroes merely fill the other places.
        showTeam(task ? task->groupId : 0, task ? task->fighting : 0, task ? task->heroCount : 0,
            task ? task->heroes : nullptr);
    }
    void showTeam(int groupId, int power, int heroCount, const CountryGuardHero* heroes);

private:
    engine::BitmapText* fntNumber = nullptr;
    engine::BitmapText* fntPower = nullptr;
    engine::Text* txtGroup = nullptr;
    // Also the limit of what is drawn: a group's sixth hero would get no cell.
    std::array<UiCountryWarSetHeroItem*, 5> cells {};
};

// A group that defends a slot of a city; its button leads to that slot.
class UiCountryWarMainTaskDefendListItem : public UiCountryWarMainTaskTeamListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskDefendListItem.csb";
    void onInit() override;
    void refreshUi(int index) override;

private:
    void goThere() const;

    engine::Text* txtPlace = nullptr;
    // Indexed by the task's state, so the order of binding matters.
    std::array<engine::Node*, 2> states {};
    // 0 while the row has no task.
    int cityId = 0;
    int slotId = 0;
};

// A group sent out to gather. Its state is read anew each second, while the texts change only with
// refreshUi.
class UiCountryWarMainTaskGatherListItem : public UiCountryWarMainTaskTeamListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskGatherListItem.csb";
    void onInit() override;
    void refreshUi(int index) override;

private:
    void refreshTimer();
    void goThere() const;

    engine::Text* txtCity = nullptr;
    engine::Text* txtResource = nullptr;
    // In the order of the states: going, gathering, fighting while gathering, and coming back.
    std::array<engine::Node*, 4> states {};
    int taskId = 0;
};

// A group encamped at a city, with a text that tells its state.
class UiCountryWarMainTaskTocampListItem : public UiCountryWarMainTaskTeamListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskTocampListItem.csb";
    void onInit() override;
    void refreshUi(int index) override;

private:
    engine::Text* txtState = nullptr;
    engine::Text* txtPlace = nullptr;
    int cityId = 0;
};

// A fallen group, with the time left in its state; its button revives it.
class UiCountryWarMainTaskReviveListItem : public UiCountryWarMainTaskTeamListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskReviveListItem.csb";
    void onInit() override;
    void refreshUi(int index) override;

private:
    const CountryEncampInfo* getGroup() const;
    void refreshTimer();

    engine::Text* txtTime = nullptr;
    engine::Text* txtPlace = nullptr;
    // A position in ownTroopGroups and not an id: the row shows whichever group stands there now.
    int groupIndex = -1;
};

// The server knows neither of these two tasks: their rows have nothing to show.

class UiCountryWarMainTaskDevelopListItem : public UiCountryWarMainTaskListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskDevelopListItem.csb";
    void onInit() override;
};

class UiCountryWarMainTaskQuarterListItem : public UiCountryWarMainTaskListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskQuarterListItem.csb";
    void onInit() override;
    void updateItemInfo(int) { }
};
