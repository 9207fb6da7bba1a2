#pragma once

#include "Game/Framework/UiBindComponent.h"

/// What a list of heroes is narrowed to, by the values of the hero table.
struct HeroFilter {
    static constexpr int kAllCountries = 11;
    static constexpr int kAllGrades = 6;
    static constexpr int kAllSoldiers = 4;

    static HeroFilter ofRoster(); // as User keeps it
    bool admits(int heroType) const; // never one that the table lacks
    bool admits(int camp, int degree, int kind) const;
    friend bool operator==(const HeroFilter&, const HeroFilter&) = default;

    int country = kAllCountries;
    int grade = kAllGrades;
    int soldiers = kAllSoldiers;
};

// The texts of the pop-ups, by value.
inline constexpr const char* kCountryEntries[] = { "txt_country_qi", "txt_country_chu", "txt_country_qin",
    "txt_country_yan", "txt_country_zhao", "txt_country_wei", "txt_country_han", "txt_country_wu", "txt_country_yue",
    "txt_country_zhou", "txt_country_all" };
inline constexpr const char* kGradeEntries[]
    = { "txt_grade_C", "txt_grade_B", "txt_grade_A", "txt_grade_AP", "txt_grade_S", "txt_grade_SP", "txt_grade_all" };

/// The pop-ups in which the filters are chosen, and their buttons. One is open at a time, and a touch elsewhere closes
/// it. Bound to the root of a panel that has a "top_layout" over all but the pop-ups, or that calls
/// hideOutside() itself.
class UiHeroFilterPopUps : public UiBindComponent {
public:
    enum Kind { kCountry, kGrade, kSoldiers };

    void onInit() override;
    /// The pop-up has closed when the action hears the value.
    void bindFilter(Kind kind, const std::function<void(int value)>& onChosen);
    void markEntry(Kind kind, int value);
    std::string getEntryText(Kind kind, int value) const;

    /// One that is no filter, and closes like them.
    void addPopUp(engine::Node* popUp);
    void toggle(engine::Node* popUp);
    void hide(Kind kind);
    void hideAll();
    void hideCatcher();
    /// To be told of every touch that begins, before anything closes by it.
    void onScreenTouched();
    void hideOutside(engine::Vec2 worldPoint);

private:
    struct Filter {
        engine::Node* popUp = nullptr;
        engine::Node* mark = nullptr;
        std::vector<engine::Text*> entries;
    };
    engine::Text* findEntry(Kind kind, int value) const;

    std::array<Filter, 3> filters;
    std::vector<engine::Node*> popUps;
    engine::Widget* catcher = nullptr;
    engine::Node* openAtTouch = nullptr; // its button must not open again what the same finger has closed
};
