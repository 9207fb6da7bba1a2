#pragma once

#include "Game/Framework/UiBindComponent.h"

// The views of the versus panel, one for each phase of the event.

class UiVersusHeroItem;

/// No event runs.
class UiVersusState1 : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusStagte1.csb";
};

/// Those who have joined.
class UiVersusState2 : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusStagte2.csb";

    void onInit() override;
    void setInfo();

private:
    void showJoined();

    std::array<UiVersusHeroItem*, 10> badges {};
    engine::Node* ownMark = nullptr;
};

/// The camps are being made up.
class UiVersusState3 : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusStagte3.csb";
};

/// The two camps with their players, cities and scores.
class UiVersusState4 : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusStagte4.csb";

    void onInit() override;
    void setInfo();
    virtual void setScore();

private:
    class Team;
    class Score;

    std::array<Team*, 2> teams {};
    std::array<Score*, 2> scores {};
};

/// The same at the end, with the winner's mark.
class UiVersusState5 : public UiVersusState4 {
public:
    static constexpr const char* kLayout = "ui/versus/versusStagte5.csb";

    void setScore() override;
};
