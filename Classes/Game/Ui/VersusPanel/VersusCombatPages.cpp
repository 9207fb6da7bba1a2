/*
 * Draws the pages of the combat panel from the situation held by the versus handler. The overview
 * sets the two sides' figures against each other through showPair(). The two member pages share
 * showMembers(), which deals the members out to the rows of their side; a row type adds its own
 * columns in setInfo() after the base has drawn the badge and the side. The work is done in
 * onInit(), so the situation must have arrived before the pages are bound.
 */
#include "Game/Ui/VersusPanel/VersusCombatPages.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/UiVersusHeroItem.h"

static constexpr const char* kSides[] = { "left", "right" }; // in the widgets' names

// --- The overview

static std::string bestHeroText(int side)
{
    const S2CDungeonSituationMemberList& situation = versus().situation;
    const std::string name(engine::fieldText(situation.heroNames[side]));
    const auto* grade = findConfig<HeroGradeConfig>(situation.heroGrades[side]);
    // A grade without a row in the table leaves the name alone, with no slash.
    return grade ? grade->name + "/" + name : name;
}

void UiVersusCombatOverviewPage::onInit()
{
    // Parts of the widgets' names, in the order of situation.figures: the second one here labels
    // figures[1].
    static constexpr const char* kFigures[] = { "zhancheng", "wukui", "xunbo", "qushou" };
    const S2CDungeonSituationMemberList& situation = versus().situation;
    const auto showNumbers = [this](const char* name, const int32_t(&values)[2]) {
        showPair(name, values, { std::to_string(values[0]), std::to_string(values[1]) });
    };
    for (size_t i = 0; i < std::size(kFigures); ++i)
        showNumbers(kFigures[i], situation.figures[i]);
    // The texts show hero and grade, but the grades' numbers decide which side is ahead.
    showPair("shengji", situation.heroGrades, { bestHeroText(0), bestHeroText(1) });
    showNumbers("sheng", situation.lastFigures);
    getWidget("img_left_force")->setVisible(versus().getSelfCamp() == kVersusFirstCamp);
    // Whatever is not the first camp counts as the right side.
    getWidget("img_right_force")->setVisible(versus().getSelfCamp() != kVersusFirstCamp);
}

void UiVersusCombatOverviewPage::showPair(
    const char* name, const int32_t (&values)[2], const std::array<std::string, 2>& texts)
{
    static constexpr engine::Color kAhead { 255, 75, 30, 255 };
    for (int side = 0; side < 2; ++side) {
        // Side 0 with "sheng" gives txt_left_sheng.
        auto* label = getWidget<engine::Text>(formatted("txt_%s_%s", kSides[side], name));
        setText(label, texts[side]);
        // On a tie neither label is coloured. The colour is never set back, which is enough
        // because a page is drawn once.
        if (values[side] > values[1 - side])
            label->setTextColor(kAhead);
    }
}

// --- The members

void VersusMemberRow::onInit() { bindPart(badge, "player"); }

void VersusMemberRow::setInfo(const DungeonMemberBase& member)
{
    // This also shows the mark if the member is the event's most valuable player.
    badge->setMemberInfo(member);
    getWidget("img_self_left")->setVisible(member.playerId == player().role.playerId);
    getWidget("img_blue")->setVisible(member.side == 0);
    getWidget("img_red")->setVisible(member.side == 1);
}

void UiVersusCombatListItem::setInfo(const DungeonMemberBase& member)
{
    VersusMemberRow::setInfo(member);
    for (int i = 0; i < std::ssize(member.figures); ++i)
        setText(getWidget<engine::Text>(formatted("txt_%d", i)), member.figures[i]);
}

void UiVersusCombatPromoteListItem::setInfo(const DungeonMemberBase& member)
{
    VersusMemberRow::setInfo(member);
    for (int i = 0; i < std::ssize(member.heroGrades); ++i) {
        const int grade = member.heroGrades[i];
        // Checked before rankOfGrade(), so that a grade of 0 or one without a row shows an empty
        // frame and a default place.
        const bool isKnown = grade > 0 && findConfig<HeroGradeConfig>(grade);
        const HeroRank place = isKnown ? rankOfGrade(grade) : HeroRank();
        auto* txtMarks = getWidget<engine::Text>(formatted("txt_%d", i));
        showFrame(getWidget<engine::ImageView>(formatted("img_jie_%d", i)), isKnown ? g_HeroGradeRes[place.rank] : "");
        setText(txtMarks, place.marks);
        // A place without marks hides the number and doesn't show a 0.
        txtMarks->setVisible(place.marks != 0);
    }
}

// Goes through the whole list once for each side, so members may come in any order and keep it
// within their side. Sides 0, 1, 0 fill the left rows 0 and 1 and the right row 0.
template <class Row> void VersusMembersPage::showMembers()
{
    const S2CDungeonSituationMemberList& situation = versus().situation;
    for (int side = 0; side < 2; ++side) {
        std::array<Row*, 5> rows {};
        bindParts(rows, side == 0 ? "node_left_item_%d" : "node_right_item_%d");
        // Rows that find no member stay hidden.
        setAllVisible(rows, false);
        size_t filled = 0;
        for (const DungeonMemberBase& member : std::span(situation.members, situation.count)) {
            // filled is the next free row. Once it reaches 5, further members of that side are
            // passed over, which keeps the index below in range.
            if (member.side != side || filled == rows.size())
                continue;
            rows[filled]->setInfo(member);
            rows[filled++]->show();
        }
    }
}

void UiVersusCombatPage::onInit() { showMembers<UiVersusCombatListItem>(); }

void UiVersusCombatPromotePage::onInit() { showMembers<UiVersusCombatPromoteListItem>(); }
