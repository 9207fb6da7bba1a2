#pragma once

#include "Game/Framework/UiBindComponent.h"

/// Today's schedule of the war as a strip of colours, with the time until its next change.
class UiCountryWarStateTimeNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarStateTimeNode.csb";
    void onInit() override;

private:
    struct Segment {
        int kind; // the state of the war
        int endTime;
        int duration;
    };

    void buildUi();
    engine::Node* createSegment(const Segment& segment);
    void buildCache();
    void refreshTimer();

    engine::Text* txtTimer = nullptr;
    engine::Node* strip = nullptr; // hidden: its picture shows
    engine::Node* dayArea = nullptr; // its width is a day
    engine::LoadingBar* barDay = nullptr;
    engine::RenderTexture* stripCache = nullptr;
    std::vector<Segment> segments;
    int dayStart = 0;
};

/// The state of the war, and how long the season still lasts.
class UiCountryWarStateNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarStateNode.csb";
    static constexpr const char* kLayoutWithoutPeriod = "ui/countryWar/countryWarStateNodeWithoutPeriod.csb";
    void onInit() override;

private:
    void calculateCup();
    void refreshTimer();
    void refreshTitle();

    engine::Text* txtTimer = nullptr;
    engine::LoadingBar* barCup = nullptr;
    engine::BitmapText* fntTitle = nullptr;
    int cupStart = 0;
    int cupEnd = 0;
};

/// The clock of a versus event.
class UiCountryWarStateHegemony : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarStateHegemony.csb";
    void onInit() override;

private:
    void refreshTimer();

    engine::Text* txtClock = nullptr;
};
