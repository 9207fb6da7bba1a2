/*
 * Fills the widgets of the versus panel's views from the player list and results that versus()
 * holds. Views with parts bind them in onInit, and the later set calls write through those
 * pointers, so onInit has to come first. The joining view shows everyone in one set of badges,
 * while the camp view has two Team parts pick their own members from the same list. The closing
 * view reuses the camp view's scores and adds the winner's mark.
 */
#include "Game/Ui/VersusPanel/VersusStates.h"

#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/UiVersusHeroItem.h"
#include "Game/Ui/VersusPanel/VersusRules.h"

// A window on the processor's own storage, cut to the first `count` entries. Nothing is copied,
// and `count` must lie within the storage.
static std::span<const DungeonPlayerInfo> listedPlayers()
{
    return std::span(versus().players.players).first(static_cast<size_t>(versus().players.count));
}

// --- Joining

void UiVersusState2::onInit()
{
    bindParts(badges, "hero_item_%d");
    bind(ownMark, "nod_ji");
    setAllVisible(badges, false);
    ownMark->setVisible(false);
    showJoined();
}

void UiVersusState2::showJoined()
{
    setText(getWidget<engine::Text>("numLab"),
        formatted("%d/%d", player().getCounter(kCounterVersusJoined), versusJoinLimit()));
}

void UiVersusState2::setInfo()
{
    showJoined();
    setAllVisible(badges, false);
    // Stays hidden unless the loop meets the player's own id, so someone who has not joined sees
    // no mark.
    ownMark->setVisible(false);
    for (size_t place = 0; const DungeonPlayerInfo& joined : listedPlayers()) {
        UiVersusHeroItem* badge = badges[place++];
        badge->setInfo(joined);
        badge->hideLevel();
        badge->show();
        if (joined.playerId == player().role.playerId) {
            ownMark->setVisible(true);
            ownMark->setPosition(badge->getBoundNode()->getPosition());
        }
    }
}

// --- The camps. Their widgets have the same names, so each is a part of its own.

class UiVersusState4::Team : public UiBindComponent {
public:
    static constexpr const char* kLayout = "";

    void onInit() override
    {
        bindParts(badges, "hero_item_%d");
        setAllVisible(badges, false);
    }
    void showCamp(int camp)
    {
        setAllVisible(badges, false);
        for (size_t filled = 0; const DungeonPlayerInfo& member : listedPlayers()) {
            // `filled` counts only this camp's members, so the badges fill without gaps: for camps
            // A, B, A, the first and third player get badges 0 and 1 of A. Members beyond the
            // fifth are left out.
            if (member.camp != camp || filled == badges.size())
                continue;
            badges[filled]->setInfo(member);
            badges[filled++]->show();
        }
    }

private:
    std::array<UiVersusHeroItem*, 5> badges {};
};

class UiVersusState4::Score : public UiBindComponent {
public:
    static constexpr const char* kLayout = "";

    void showSide(int side)
    {
        setText(getWidget<engine::BitmapText>("fnt_city_nomber"), versus().info.cityCounts[side]);
        setText(getWidget<engine::BitmapText>("fnt_jifen_nomber"), versus().info.scores[side]);
    }
};

void UiVersusState4::onInit()
{
    bindParts(teams, { "nod_left_blue", "nod_left_red" });
    bindParts(scores, { "img_bg_title_blue", "img_bg_title_red" });
}

void UiVersusState4::setInfo()
{
    teams[0]->showCamp(kVersusFirstCamp);
    teams[1]->showCamp(kVersusSecondCamp);
}

void UiVersusState4::setScore()
{
    // Relies on the order bound in onInit: the blue part is side 0 and the red one side 1.
    for (int side = 0; Score * score : scores)
        score->showSide(side++);
}

void UiVersusState5::setScore()
{
    UiVersusState4::setScore();
    // A result of 0 marks the left side, any other value the right.
    const bool hasFirstWon = versus().info.result == 0;
    showFrame(getWidget<engine::ImageView>("img_result_left"), hasFirstWon ? kVersusWinnerMark : "");
    showFrame(getWidget<engine::ImageView>("img_result_right"), hasFirstWon ? "" : kVersusWinnerMark);
}
