#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<int> kScoreBoxTouched { 591 }; // the box's index

/// A box of the day's score, in one of two kinds.
class UiCountryWarAwardBox : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countrywarawardBox.csb";

    void onInit() override;
    void setAwardBoxIndex(int index) { boxIndex = index; }
    void setBoxState(int kind, int state); // state 1 is open

private:
    std::array<engine::ImageView*, 2> pictures {}; // by kind
    int boxIndex = -1;
};

/// The boxes that the day's score opens, and the time until the last battle.
class UiCountryWarScoreAwardPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarScoreAwardPage.csb";

    void onInit() override;
    void onShow() override;

private:
    void refreshTimer();
    void onBoxTouched(const int& index) const;

    engine::Text* txtTime = nullptr;
    std::array<UiCountryWarAwardBox*, 4> boxes {};
    std::vector<int> boxAwardIds; // no answer of the server names them, so the boxes open nothing
};

/// Leads to the cities that make the score.
class UiCountryWarScoreInfoPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarScoreInfoPage.csb";

    void onInit() override;
};

/// The place for recommended deeds; there never is one.
class UiCountryWarScoreRecommandPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarScoreActivityPage.csb";

    void onShow() override;
};

/// The second tab of the country war's awards.
class UiCountryWarScorePage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarScorePage.csb";

    void onInit() override;
};
