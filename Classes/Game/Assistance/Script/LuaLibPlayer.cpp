/*
 * Tells a script about the player, which heroes could be improved, and what the open panels show.
 * The hero searches share one short list: listCandidates sorts the bag and keeps its head, and
 * findSlot walks that list with a test supplied by the caller, so the first match in sorted order
 * wins. The panel functions look for their window at each call and answer false or an empty text
 * when it is not open.
 */
#include "Game/Assistance/Script/LuaLibPlayer.h"

#include "Game/Assistance/Hosting/CommonHosting.h"
#include "Game/Assistance/Script/LuaValues.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/UiHeroListPanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"

#include <numeric>

void LuaLibPlayer::registerLib(KLuaScript* script)
{
    using lua::native;
    static constexpr TLua_Funcs kFunctions[] = {
        { "getPlayerLevel", native<getPlayerLevel> },
        { "getPlayerPeerage", native<getPlayerPeerage> },
        { "isDeployPanelDeployed", native<CommonHosting::isDeployPanelDeployed> },
        { "getAdvancableHeroId", native<getAdvancableHeroId> },
        { "getHeroItemAdancableInfo", native<getHeroItemAdancableInfo> },
        { "getHeroItemEquipableInfo", native<getHeroItemEquipableInfo> },
        { "findHeroInHeroListPanelById", native<findHeroInHeroListPanelById> },
        { "isHeroOperatePanelTabSelected", native<isHeroOperatePanelTabSelected> },
        { "isHeroOperatePanelEquipStrengthenTipsVisible", native<isHeroOperatePanelEquipStrengthenTipsVisible> },
        { "getPeerageTaskProgress", native<getPeerageTaskProgress> },
        { "getMissionHeroCount", native<getMissionHeroCount> },
        { "getSelectedActivityTypeName", native<getSelectedActivityTypeName> },
        { "getSelectedTaskTypeName", native<getSelectedTaskTypeName> },
        { "getNationTaskRecieveAbleListItemName", native<getNationTaskRecieveAbleListItemName> },
        { "getSignAwardRecieveAbleItemName", native<getSignAwardRecieveAbleItemName> },
    };
    registerAll(script, kFunctions);
}

int LuaLibPlayer::getPlayerLevel() { return player().attributes.level; }
int LuaLibPlayer::getPlayerPeerage() { return player().attributes.peerage; }
int LuaLibPlayer::getPeerageTaskProgress() { return nations().getPeerageTaskProgress(); }
int LuaLibPlayer::getMissionHeroCount() { return user().getDeployCount(); }

// --- Who could grow

/// The ids of the heroes that the general pickers show first.
static std::vector<int> listCandidates()
{
    static constexpr size_t kCandidates = 12;
    static constexpr int kPickersOrder = 0;
    // What gets sorted is positions in the bag, not heroes: with three heroes the list starts as
    // 0, 1, 2.
    std::vector<int> indexes(heroBag().getHeroCount());
    std::iota(indexes.begin(), indexes.end(), 0);
    heroBag().sortHero(indexes, kPickersOrder);
    // Cut after sorting, so that the heroes in front are the ones kept. The min matters for a
    // small bag: with 5 heroes, a plain resize to 12 would append seven zeros, and the hero at
    // index 0 would be listed again and again.
    indexes.resize(std::min(indexes.size(), kCandidates));
    std::vector<int> heroIds;
    for (const int index : indexes) {
        // A position without an entry is left out, so the list can be shorter than the cut.
        if (const HeroEntry* hero = heroBag().getHeroEntryByIndex(index))
            heroIds.push_back(hero->heroId);
    }
    return heroIds;
}

/// The first hero and genre for which the test holds; it is also given what he wears there, or null.
static std::pair<int, int> findSlot(bool (*test)(int genre, const ItemEntry* worn))
{
    static constexpr int kGenres = 4;
    // All genres of one hero are tried before the next hero: a match in genre 3 of the first beats
    // one in genre 0 of the second. Without a match the pair is { -1, -1 }, which cannot be
    // mistaken for genre 0.
    for (const int heroId : listCandidates()) {
        for (int genre = 0; genre < kGenres; ++genre) {
            if (test(genre, itemBag().getItemByHeroIDAndItemGenre(heroId, genre)))
                return { heroId, genre };
        }
    }
    return { -1, -1 };
}

int LuaLibPlayer::getAdvancableHeroId()
{
    // A hero behind the cut of listCandidates is not considered, so -1 does not mean that nobody
    // in the bag can advance.
    for (const int heroId : listCandidates()) {
        if (heroBag().isHeroAdvancable(heroId))
            return heroId;
    }
    return -1;
}

std::pair<int, int> LuaLibPlayer::getHeroItemAdancableInfo()
{
    // An empty place is passed over, since worn is tested before its itemId is read. The lambda
    // must stay without captures to convert to the plain function pointer that findSlot takes.
    return findSlot([](int, const ItemEntry* worn) { return worn && itemBag().isItemAdvancable(worn->itemId); });
}

std::pair<int, int> LuaLibPlayer::getHeroItemEquipableInfo()
{
    // The reverse of the search above: only empty places count, and a count other than 0 for the
    // genre serves as true.
    return findSlot([](int genre, const ItemEntry* worn) { return !worn && itemBag().getNoEquipItemCount(genre); });
}

// --- Panels

std::pair<bool, std::string> LuaLibPlayer::findHeroInHeroListPanelById(int heroId)
{
    // An empty path doubles as "not found", so a closed panel and a hero without an item in the
    // list both give false and an empty text.
    const auto* roster = findOpenPanel<UiHeroListPanel>(kUiHeroListPanel);
    const std::string path = roster ? roster->getHeroListSingleItemNameByHeroId(heroId) : std::string();
    return { !path.empty(), path };
}

bool LuaLibPlayer::isHeroOperatePanelTabSelected(int tab)
{
    const auto* window = findOpenPanel<UiHeroOperatePanel>();
    return window && window->isTabSelected(tab);
}

bool LuaLibPlayer::isHeroOperatePanelEquipStrengthenTipsVisible()
{
    const auto* window = findOpenPanel<UiHeroOperatePanel>();
    return window && window->isEquipStrengthenTipsVisible();
}

std::string LuaLibPlayer::getSelectedActivityTypeName()
{
    const auto* window = findOpenPanel<UiActivityPanel>();
    return window ? window->getSelectedActivityTypeName() : std::string();
}

std::string LuaLibPlayer::getSelectedTaskTypeName()
{
    const auto* window = findOpenPanel<UiTaskPanel>();
    return window ? window->getSelectedTaskTypeName() : std::string();
}

std::string LuaLibPlayer::getSignAwardRecieveAbleItemName()
{
    // The sign-in award is looked up within the activity panel, so a script has to open that panel
    // first.
    const auto* window = findOpenPanel<UiActivityPanel>();
    return window ? window->getSignAwardRecieveAbleItemName() : std::string();
}
