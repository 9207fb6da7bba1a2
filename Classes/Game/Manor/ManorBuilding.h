#pragma once

#include "Game/Manor/ManorPlace.h"

struct BuildingEntry;
struct BuildingLevelConfig;

/// A building that stands once and has levels: its name, its running work and what the player can do about it.
class ManorBuilding : public ManorPlace {
public:
    void onInit() override;
    void onShow() override;
    void refreshUi() override;
    /// Whether a free finish or the guild's help waits for a tap.
    virtual bool operatable() const;

protected:
    int getFeature() const override;
    /// Name and level. Null, and nothing shown, when there is no such building or no row for it.
    const BuildingLevelConfig* showNameAndLevel(const BuildingEntry& building);
    BuildingEntry getEntry() const;

    engine::Text* txtName = nullptr;
    engine::Node* btnFree = nullptr;
    engine::Node* btnHelp = nullptr;

private:
    void showUpgrade();
    void showResearch();
    void onFree();
    void onHelp();
    void onReceive();

    engine::Text* txtTime = nullptr;
    engine::Text* txtLeftFreeTime = nullptr;
    engine::LoadingBar* barLeftTime = nullptr;
    engine::Node* nodeTask = nullptr;
    engine::Node* nodeFreeTime = nullptr;
    engine::Node* btnReceive = nullptr;
    engine::Node* workSigns[3] = {}; // upgrade, training, research; null where the layout has none
};

/// A building that does work of its own beside its upgrade. Still frames show which of the two countdowns there are.
class ManorTwoWorksBuilding : public ManorBuilding {
public:
    void onInit() override;
    void refreshUi() override;

protected:
    struct Countdown {
        engine::Text* time = nullptr;
        engine::LoadingBar* bar = nullptr;
        engine::Node* freeGroup = nullptr;
        engine::Text* freeText = nullptr;
    };

    /// What the layout calls the second work, and its two buttons.
    virtual const char* getWorkName() const = 0;
    virtual const char* getButtonEnding() const { return ""; }
    virtual bool showsLevelPicture() const { return true; }
    /// False when it does not run.
    virtual bool showWork(const Countdown& countdown) = 0;
    virtual void finishWorkForFree() { }
    virtual void askForHelpWithWork() { }

private:
    void bindCountdown(Countdown& countdown, const std::string& ending);
    bool showUpgrade(const BuildingEntry& building);
    void onFree();
    void onHelp();

    Countdown upgrade;
    Countdown work;
};

class ManorBuildingBarrack : public ManorTwoWorksBuilding {
protected:
    const char* getWorkName() const override { return "train"; }
    bool showsLevelPicture() const override { return false; }
    bool showWork(const Countdown& countdown) override;
};

class ManorBuildingHospital : public ManorTwoWorksBuilding {
protected:
    const char* getWorkName() const override { return "train"; }
    bool showWork(const Countdown& countdown) override;
};

class ManorBuildingTech : public ManorTwoWorksBuilding {
protected:
    const char* getWorkName() const override { return "research"; }
    const char* getButtonEnding() const override { return "_"; }
    bool showWork(const Countdown& countdown) override;
    void finishWorkForFree() override;
    void askForHelpWithWork() override;
};
