/*
 * Lists what a bag prop holds in up to five award cells with names below them. setProp finds the
 * prop, lets its genre choose the table with the contents, and fills one cell for each used slot.
 * Cells start hidden, so unused slots stay out of sight. The panel closes on the screen's touch
 * event, which it observes from onShow on.
 */
#include "Game/Ui/Common/Tips/UiPropTipsPanel.h"

#include "Game/Data/PropTables.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiPropTipsPanel> kRegistration(kUiPropTipsPanel);

static constexpr int kRandomText = 753;
static constexpr int kSelectText = 752;

// The tables differ, but their rows are all read as PropBagConfig, so a new kind of bag needs a
// row type that derives from it. Null for a prop that is no bag.
static const PropBagConfig* findBag(int propId, int kind)
{
    switch (kind) {
    case kPropGift:
        return findConfig<PropGiftConfig>(propId);
    case kPropRandom:
        return findConfig<PropRandomConfig>(propId);
    case kPropSelect:
        return findConfig<PropSelectConfig>(propId);
    case kPropHero:
        return findConfig<PropHeroConfig>(propId);
    case kPropItem:
        return findConfig<PropItemConfig>(propId);
    default:
        return nullptr;
    }
}

/// Things with a name of their own show it; pieces only where the player chooses or is lucky.
static bool showsName(int awardType, int propKind)
{
    // A soul in a random or a select bag is named, but a piece only in a select bag; in a gift bag
    // neither is.
    return awardType == kAwardHero || awardType == kAwardItem || awardType == kAwardProp
        || (awardType == kAwardSoul && (propKind == kPropRandom || propKind == kPropSelect))
        || (awardType == kAwardPiece && propKind == kPropSelect);
}

void UiPropTipsPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiPropTipsPanel::bindMembers()
{
    bind(txtTitle, "txt_title_0");
    bind(imgBox, "img_bg");
    for (int i = 0; i < std::ssize(awards); ++i) {
        bind(txtNames[i], "txt_name_" + std::to_string(i));
        bindPart(awards[i], "award_" + std::to_string(i));
        awards[i]->getBoundNode()->setVisible(false);
    }
}

// Listens to the whole screen and not to a widget of its own, so a touch beside the box closes it
// too.
void UiPropTipsPanel::onShow() { observe(kScreenTouched, &UiPropTipsPanel::onTopTouchEvent); }
void UiPropTipsPanel::setProp(int propId)
{
    const auto* prop = findConfig<PropMainConfig>(propId);
    const PropBagConfig* bag = prop ? findBag(propId, prop->genre) : nullptr;
    // An unknown prop and one that is no bag both end here, with the cells still hidden.
    if (!bag)
        return;
    // The other kinds of bag keep the title from the layout.
    if (prop->genre == kPropRandom || prop->genre == kPropSelect)
        txtTitle->setString(gameText(prop->genre == kPropRandom ? kRandomText : kSelectText));
    for (int i = 0; i < std::ssize(awards); ++i) {
        // The three arrays belong together by index: slot i has its type, id and count at i. A
        // type below 1 marks an empty slot; it is skipped and does not end the list, so later
        // slots still show.
        const int type = bag->resType[i];
        if (type < 1)
            continue;
        awards[i]->getBoundNode()->setVisible(true);
        awards[i]->setAward(type, bag->resParam[i], bag->resCount[i]);
        txtNames[i]->setString(awards[i]->getAwardName());
        txtNames[i]->setVisible(showsName(type, prop->genre) && !awards[i]->getAwardName().empty());
    }
}

void UiPropTipsPanel::setTipsPosition(const engine::Node* touched) { placeTips(imgBox, touched); }
