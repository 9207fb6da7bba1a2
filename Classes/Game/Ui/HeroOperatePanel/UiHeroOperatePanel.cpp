/*
 * Shows one hero on several pages, each made when it is first needed and found again afterwards. A
 * tab goes through onClickedBtn and showPageOfType, which records uiType and lets showPage bring
 * up the page before the page is given heroId. When the hero changes, by setHeroID, the arrows or
 * a hero update, redrawPage chooses the page to redraw by uiType alone, so uiType has to agree
 * with the page on view. Most entry points do nothing while there is no root node, because the
 * bound members are used only with one.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroAdvancePage.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroEquipmentsPage.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroLevelUpPage.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroPage.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateTacticPage.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static const RegisterUi<UiHeroOperatePanel> kRegistration(kUiHeroOperatePanel);

static constexpr int kHeroTitleText = 672;
static constexpr int kLevelUpTitleText = 673;
static constexpr int kAdvanceTitleText = 674;
static constexpr int kEquipmentTitleText = 675;
static constexpr int kTacticTitleText = 1543;
static constexpr float kFadeSeconds = 0.4f;

// Tab indices equal the first six Button values, and kTypeOfTab must keep the same order as these
// names. UiType is ordered differently: tab 1 is the relations tab, but kRelations is 3 and the
// UiType with value 1 is kLevelUp, so an index can't be used as a type directly.
static constexpr const char* kTabNames[]
    = { "btn_hheroinfo", "btn_hrelation", "btn_hequip", "btn_tactic", "btn_hadvance", "btn_hlvup" };
static constexpr UiHeroOperatePanel::UiType kTypeOfTab[]
    = { UiHeroOperatePanel::kAttributes, UiHeroOperatePanel::kRelations, UiHeroOperatePanel::kEquipment,
          UiHeroOperatePanel::kTactic, UiHeroOperatePanel::kAdvance, UiHeroOperatePanel::kLevelUp };

void UiHeroOperatePanel::loadUiTypeConfiguration() { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }

void UiHeroOperatePanel::bindMembers()
{
    bind(fntTitle, "fnt_title");
    bind(dotAdvance, "img_tip_advance");
    bind(dotEquipment, "img_tip_equip");
    bind(dotLevelUp, "img_tip_lvlup");
    setAllVisible({ getWidget("img_advance_lock"), getWidget("img_lvlup_lock") }, false);
    bindPart(resources, "res_bar");
    showCopperAndGold(resources);
    bindTabs(tabs, kTabNames, [this](int tab) { onClickedBtn(tab); });
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    bindClick(btnPrevious, "btn_left", [this] { onClickedBtn(kPrevious); });
    bindClick(btnNext, "btn_right", [this] { onClickedBtn(kNext); });
    bindPages(pages, "layout_pages");
    bind(pageHost, "layout_pages");
    // makePage fades this host and not the page itself; the pages inside follow its opacity only
    // with cascading on.
    pageHost->setCascadeOpacityEnabled(true);

    // The book is turned to a certain kind only from the equipment page; otherwise it opens as it
    // is. openPanel's result is checked before use.
    const auto openHelp = [this] {
        auto* book = openPanel<UiGameBookPanel>(kUiGameBookPanel);
        if (book && uiType == kEquipment)
            book->setUiKind(kUiItemOperatePanel, 0);
    };
    bindClick(btnHelp, "btn_help", openHelp, kNoSound);
    btnHelp->setVisible(false);
    // Binding forgets the hero and the direction of the arrows, so an opener has to set both after
    // the panel has been bound.
    heroId = -1;
    sortedFromLow = false;
}

void UiHeroOperatePanel::onShow()
{
    observe(kHeroChanged, &UiHeroOperatePanel::onHeroRefresh);
    observe(kHeroDotsChanged, &UiHeroOperatePanel::refreshTips);
}

void UiHeroOperatePanel::onClose()
{
    // Ends the panel's own actions and the tactic page's timer, then goes back to the attributes,
    // so that a later opening doesn't start from the last page's type.
    stopAllActions();
    stopWheel();
    uiType = kAttributes;
}

void UiHeroOperatePanel::saveRunningData()
{
    savedHeroId = heroId;
    savedUiType = uiType;
}

void UiHeroOperatePanel::revertRunningData()
{
    // The hero comes first, since showPageOfType hands heroId to the page at once.
    heroId = savedHeroId;
    showPageOfType(savedUiType);
}

// --- Pages ---

UiHeroOperateHeroPage* UiHeroOperatePanel::getHeroPage() const
{
    // The root node is tested before `pages` is touched, so callers may ask at any time and get
    // null.
    return getRootNode() ? pages->find<UiHeroOperateHeroPage>() : nullptr;
}

UiHeroOperateHeroEquipmentsPage* UiHeroOperatePanel::getEquipmentsPage() const
{
    return getRootNode() ? pages->find<UiHeroOperateHeroEquipmentsPage>() : nullptr;
}

template <class Page> Page* UiHeroOperatePanel::makePage(const char* name)
{
    Page* page = pages->get<Page>();
    page->getBoundNode()->setName(name);
    // Centres the content in the host, whatever size the host has.
    if (engine::Node* content = page->getBoundNode()->findByName("layout_content"))
        content->setPosition(pageHost->getContentSize().width / 2, pageHost->getContentSize().height / 2);
    // An earlier fade is stopped before the new one starts, so two never drive the opacity
    // together. The fade belongs to making a page; showing it again later is immediate.
    pageHost->setOpacity(0);
    pageHost->stopAllActions();
    pageHost->runAction(engine::fadeIn(kFadeSeconds));
    return page;
}

template <class Page> Page* UiHeroOperatePanel::showPage(const char* name, int titleText, int tab)
{
    // Must come before pages->show, so that a new page has its name, place and fade when it
    // appears.
    if (!pages->find<Page>())
        makePage<Page>(name);
    setText(fntTitle, gameText(titleText));
    tabs->select(tab);
    refreshTips();
    return pages->show<Page>();
}

void UiHeroOperatePanel::showHeroIntroduce(int view)
{
    if (!getRootNode())
        return;
    using Page = UiHeroOperateHeroPage;
    // Both views live on one page but have a tab each. Another view yields -1, which is no tab's
    // index.
    const int tab = view == Page::kAttributeView ? kAttributesTab : view == Page::kRelationView ? kRelationsTab : -1;
    Page* page = showPage<Page>("page_hero", kHeroTitleText, tab);
    page->changeToIndex(view);
    page->setHeroID(heroId);
}

void UiHeroOperatePanel::showHeroLvlup()
{
    if (getRootNode())
        showPage<UiHeroOperateHeroLevelUpPage>("page_lvlup", kLevelUpTitleText, kLevelUpTab)->setHeroID(heroId);
}

void UiHeroOperatePanel::showHeroAdvance()
{
    if (getRootNode())
        showPage<UiHeroOperateHeroAdvancePage>("page_advance", kAdvanceTitleText, kAdvanceTab)->setHeroID(heroId);
}

void UiHeroOperatePanel::showHeroTactic()
{
    if (getRootNode())
        showPage<UiHeroOperateTacticPage>("page_tactic", kTacticTitleText, kTacticTab)->setHeroID(heroId, false);
}

void UiHeroOperatePanel::showEquipments(int slot)
{
    if (!getRootNode())
        return;
    // Has to be read before showPage, which makes the page and would turn the answer into false.
    const bool isNew = !getEquipmentsPage();
    auto* page = showPage<UiHeroOperateHeroEquipmentsPage>("page_equipments", kEquipmentTitleText, kEquipmentTab);
    if (isNew) {
        uiType = kEquipment;
        // The filter buttons are handed over once, when the page is new; a page that is found
        // again still has them.
        std::array<engine::Widget*, 5> filters {};
        bindAll(filters, { "btn_equip_wu", "btn_equip_kai", "btn_equip_ma", "btn_equip_shu", "btn_all_equip" });
        page->setTabs(filters);
    }
    btnHelp->setVisible(true);
    // showPageOfType shows the bar again for the other types.
    resources->hide();
    page->setHeroID(heroId);
    page->setSlotID(slot);
}

void UiHeroOperatePanel::showPageOfType(int type)
{
    // Set before the page is shown, so that a later redraw finds the right page. Help is hidden
    // first because showEquipments is the one that turns it on.
    uiType = type;
    btnHelp->setVisible(false);
    if (type == kEquipment)
        return showEquipments(UiHeroOperateHeroEquipmentsPage::kAllSlots);
    resources->show();
    if (type == kAttributes)
        showHeroIntroduce(UiHeroOperateHeroPage::kAttributeView);
    else if (type == kRelations)
        showHeroIntroduce(UiHeroOperateHeroPage::kRelationView);
    else if (type == kLevelUp)
        showHeroLvlup();
    else if (type == kAdvance)
        showHeroAdvance();
    else if (type == kTactic)
        showHeroTactic();
}

void UiHeroOperatePanel::redrawPage(bool spinsWheel)
{
    // Skips a page that hasn't been made yet. The extra arguments let the tactic page receive
    // `spinsWheel` while the other pages take the id alone.
    const auto redraw = [this](auto* page, auto... how) {
        if (page)
            page->setHeroID(heroId, how...);
    };
    if (uiType == kAttributes || uiType == kRelations)
        redraw(getHeroPage());
    else if (uiType == kLevelUp)
        redraw(pages->find<UiHeroOperateHeroLevelUpPage>());
    else if (uiType == kAdvance)
        redraw(pages->find<UiHeroOperateHeroAdvancePage>());
    else if (uiType == kEquipment)
        redraw(getEquipmentsPage());
    else if (uiType == kTactic)
        redraw(pages->find<UiHeroOperateTacticPage>(), spinsWheel);
}

void UiHeroOperatePanel::stopWheel()
{
    // Only the timer is cancelled here, and only if the tactic page was ever made.
    if (auto* page = getRootNode() ? pages->find<UiHeroOperateTacticPage>() : nullptr)
        page->closeSche();
}

// --- The hero ---

void UiHeroOperatePanel::setHeroID(int id, int offset)
{
    heroId = id;
    // Without an offset the redraw goes through refresh(), which lets the tactic wheel spin; with
    // one the wheel stands still and the hero page plays its entrance. heroId is already set, as
    // both ways read it.
    offset != 0 ? refreshPageWithOffset(offset) : refresh();
    nextHero(0);
    refreshTips();
}

void UiHeroOperatePanel::refresh()
{
    if (!getRootNode() || heroId < 1)
        return;
    // On the tactic page this makes the wheel turn to the hero's present tactic, which is how the
    // result of a draw is revealed after a hero update.
    redrawPage(true);
    refreshTips();
}

void UiHeroOperatePanel::refreshPageWithOffset(int step)
{
    if (!getRootNode() || heroId < 1)
        return;
    redrawPage(false);
    // The other pages have no entrance; they are just redrawn.
    if (UiHeroOperateHeroPage* page = getHeroPage(); page && (uiType == kAttributes || uiType == kRelations))
        page->playComeInAnimation(step);
}

void UiHeroOperatePanel::onHeroRefresh(const HeroEntry& hero)
{
    // Updates of other heroes are ignored. For this one the arrows are set anew as well, against
    // the roster as it stands after the update.
    if (hero.heroId != heroId)
        return;
    refresh();
    nextHero(0);
}

void UiHeroOperatePanel::refreshTips()
{
    if (!getRootNode())
        return;
    const RedDotManager* dots = RedDotManager::getInstance();
    showDot(dotAdvance, dots->isHeroAdvanceTips(heroId));
    showDot(dotLevelUp, dots->isHeroLevelUpTips(heroId));
    showDot(dotEquipment, dots->isHeroEquipTips(heroId));
}

void UiHeroOperatePanel::resetHeroListTabs()
{
    user().setHeroListSoldierTab(HeroFilter::kAllSoldiers);
    user().setHeroListCountryTab(HeroFilter::kAllCountries);
    user().setHeroListQualityTab(HeroFilter::kAllGrades);
}

void UiHeroOperatePanel::nextHero(int step)
{
    if (!getRootNode())
        return;
    // The roster is listed afresh on each call, so changes of the filters or the heroes count at
    // once and no stale list is kept.
    const HeroFilter filter = HeroFilter::ofRoster();
    std::vector<int> roster
        = listHeroes(kRosterOrder, [&filter](const HeroEntry& hero) { return filter.admits(hero.heroType); });
    // Reversing the list turns both arrows round without touching the steps: the next hero is then
    // the one that came before in roster order.
    if (sortedFromLow)
        std::ranges::reverse(roster);
    const std::optional<int> reached = walkWithArrows(roster, heroId, step, btnPrevious, btnNext);
    // With a step of 0 the call above has done all that is wanted. With no hero reached, heroId
    // stays as it is and nothing is redrawn.
    if (reached && step != 0) {
        heroId = *reached;
        refreshPageWithOffset(step);
        refreshTips();
    }
}

// --- Buttons ---

void UiHeroOperatePanel::onClickedBtn(int button)
{
    if (!getRootNode())
        return;
    btnHelp->setVisible(false);
    // Relies on the tabs being the first values of Button, from 0 to 5; a button put between them
    // would need its entry in kTypeOfTab.
    if (button >= kAttributesTab && button <= kLevelUpTab)
        showPageOfType(kTypeOfTab[button]);
    else if (button == kPrevious || button == kNext)
        nextHero(button == kNext ? 1 : -1);
    else if (button == kClose)
        popPanel();
}

void UiHeroOperatePanel::setBtnSelected(int button)
{
    if (getRootNode())
        tabs->selectCaption(button);
}

bool UiHeroOperatePanel::isTabSelected(int button) const
{
    return getRootNode() && tabs->getButton(button) && tabs->getSelected() == button;
}

bool UiHeroOperatePanel::isEquipStrengthenTipsVisible() const
{
    // A page that hasn't been made counts as showing no tips.
    const UiHeroOperateHeroEquipmentsPage* page = getEquipmentsPage();
    return page && page->isStrengthenTipsVisible();
}
