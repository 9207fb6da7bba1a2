/*
 * Checks how windows behave when the server sends heroes and items that the client's tables do not
 * know. The fixture cuts both tables down before a test begins; the tests then open filled windows
 * and count what is shown, or press buttons and look at the server's side. An unknown entry must
 * neither borrow the name of a known one nor lose its state.
 */
#include "Game/Ui/BattleArrayPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/CountryWarTaskPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroSelectPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "engine/file/Files.h"
#include "sample/openings/Opening.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "tests/support/Journey.h"

namespace {

/// The server was updated before this client, whose tables know one hero and one item.
struct NewerServerJourney : Journey {
    NewerServerJourney()
    {
        for (const std::string name : { "hero.csv", "item.csv" }) {
            const std::string all = engine::files::read("config/" + name);
            // Keeps the heading and the first row, up to and with the second line break:
            // "id,name\n1,A\n2,B\n" becomes "id,name\n1,A\n". Without a second line break npos + 1
            // is 0, and the table would be empty.
            table(name, all.substr(0, all.find('\n', all.find('\n') + 1) + 1));
        }
    }

    void openFilled(int kind, std::string_view name)
    {
        const std::vector<sample::Opening> openings = sample::openingsOf(kind);
        const auto opening = std::ranges::find(openings, name, &sample::Opening::name);
        ASSERT_NE(opening, openings.end());
        if (!isInStage(opening->stage))
            goToStage(opening->stage);
        // Windows left from the case before would be counted with this one. An opening without a
        // function of its own just gets the plain panel.
        closeWindows();
        opening->open ? opening->open() : void(openPanel(kind));
        look(opening->name);
    }
};

TEST_F(NewerServerJourney, NobodyStandsUnderAnothersName)
{
    const struct {
        int kind;
        const char *opening, *shown;
        int count;
    } cases[] = {
        { kUiHeroSelectPanel, "Sale", "heroIcon", 1 },
        { kUiItemSelectPanel, "", "itemIcon", 1 },
        { kUiMagicItemOperatePanel, "", "progress_count", 1 },
        { kUiMagicItemOperatePanel, "pieces", "progress_count", 1 },
        { kUiHeroChangeCardSelectPanel, "dream", "=0/5", 1 },
        { kUiDrawCardMultiResultPanel, "", "card", 1 },
        { kUiBattleArrayPanel, "", "=Alden Marsh", 2 }, // in the campaign's team and in his group
        { kUiHeroDeployPanel, "Campaign", "=Alden Marsh", 1 },
        { kUiHeroDeployPanel, "Group", "=Alden Marsh", 1 }, // he waits below, and no longer stands in the field
        { kUiCountryWarMainTaskPanel, "Encamped", "=Alden Marsh", 1 },
    };
    for (const auto& [kind, opening, shown, count] : cases) {
        openFilled(kind, opening);
        EXPECT_EQ(countShown(shown), count) << kind << " " << opening;
    }
}

TEST_F(NewerServerJourney, AnUnknownItemIsNotDescribedAsTheLastOne)
{
    tap("btn_equip");
    // Shown for the first item, so that the check below proves that the description went away, not
    // that it never came.
    EXPECT_TRUE(isShown("node_introduce"));
    tap(row("list_items", 0, "goodItem_2"));
    EXPECT_FALSE(isShown("node_introduce"));
}

TEST_F(NewerServerJourney, WhomThePlayerCannotSeeStaysLocked)
{
    const auto countLocks = [this] {
        return std::ranges::count(player().find<sample::Heroes>()->all(), 1, &HeroEntry::isLocked)
            + std::ranges::count(player().find<sample::Items>()->all(), 1, &ItemEntry::isLocked);
    };
    const auto before = countLocks();
    // Without locks from before, the test could not tell whether they are kept. With 3 of them,
    // locking one hero and one sword must give 5; fewer means that a lock on something unseen was
    // dropped.
    ASSERT_GT(before, 0);
    for (const auto& names : { std::array { "btn_hero", "btn_lock", "=Alden Marsh", "btn_ok" },
             std::array { "btn_equip", "btn_ilock", "=Militia sword", "btn_ok" } }) {
        for (const char* name : names)
            tap(name);
        closeWindows();
    }
    EXPECT_EQ(countLocks(), before + 2);
}

} // namespace
