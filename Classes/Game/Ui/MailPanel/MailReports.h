/*
 * Declares the pages that show a mail's report, built on a base that owns the shared texts and the
 * award section. A page binds its own widgets and the base's in onInit, after which updatePage can
 * be called for one mail after another. The base does the common part and leaves the rest to the
 * page's refreshPageInfo.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <span>

class UiAwardItem;
class UiHeroRectangeItem;
class UiPlayerItemCircle;
struct MailDetailCapture;
struct MailItem;

/// What both reports share: a list of sections, of which that of the awards folds away when there are none.
class UiMailReportPage : public UiBindComponent {
public:
    void updatePage(MailItem* mail);

protected:
    using Team = std::array<UiHeroRectangeItem*, 5>;
    using Five = std::span<const int, 5>;

    // Call it from onInit before anything else here: until then the base's widget pointers are
    // null. The names differ because each layout has its own.
    void bindReport(std::string_view sections, std::string_view content, std::string_view time);
    // Called by updatePage after the shared texts are set, and never with null.
    virtual void refreshPageInfo(MailItem* mail) = 0;
    // The count is the number of filled award cells; it matters only while the section is shown.
    void showAwardLayer(bool isShown, int count);
    // Place i in all four spans describes the hero of cell i.
    static void showTeam(const Team& cells, Five types, Five grades, Five levels, Five tactics);

    // The base binds and hides these, while the pages fill them.
    std::array<UiAwardItem*, 5> awards {};

private:
    engine::Text* txtContent = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtExpire = nullptr;
    engine::ListView* listSections = nullptr;
    engine::Widget* layerAward = nullptr;
    engine::ListView* listAwards = nullptr;
};

/// The report of a battle.
class UiMailFightingPage : public UiMailReportPage {
public:
    static constexpr const char* kLayout = "ui/mail/MailFightingPage.csb";
    void onInit() override;

private:
    void refreshPageInfo(MailItem* mail) override;
    void showTitle(std::string_view title);
    void showSides(const MailDetailCapture& report);

    template <class T> using Sides = std::array<T*, 2>; // own, enemy

    engine::Text* txtTitle = nullptr;
    engine::Text* txtResult = nullptr;
    // Used for a result that means neither won nor lost.
    engine::Color plainResultColor;
    engine::Node* imgCapture = nullptr;
    engine::Node* imgGarrison = nullptr;
    engine::BitmapText* fntAwardTitle = nullptr;
    Sides<UiPlayerItemCircle> portraits {};
    Sides<engine::Text> names {}, officials {}, deployed {}, injured {}, support {};
    Sides<engine::BitmapText> strengths {};
    Sides<engine::ImageView> results {};
    Team ownTeam {}, enemyTeam {};
};

/// The report of a gathering.
class UiMailResourcePage : public UiMailReportPage {
public:
    static constexpr const char* kLayout = "ui/mail/MailResourcePage.csb";
    void onInit() override;

private:
    void refreshPageInfo(MailItem* mail) override;

    engine::Text* txtTitle = nullptr;
    engine::BitmapText* fntStrength = nullptr;
    Team team {};
    // Runs parallel to the team: name i belongs to cell i.
    std::array<engine::Text*, 5> heroNames {};
};
