/*
 * Shows gained awards as short animated lines, drawn from a ring of five reusable Line parts.
 * addMessage fills the next line at once and shows it now or after a delay, depending on
 * pendingLines, the count that spaces the lines. A timer looks once a second whether a line is
 * still visible or pending and closes the panel when neither is so. The panel outlives its
 * closing, so onShow starts the counters afresh.
 */
#include "Game/Ui/Common/Tips/UiMessageAwardTipPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Common/Tips/UiMessageTipPanel.h"
#include "Game/Ui/Screen.h"

#include <algorithm>

static const RegisterUi<UiMessageAwardTipPanel> kRegistration(kUiMessageAwardTipPanel);

// The timer's key: onHide and onClose must pass the same one to stop what onShow scheduled.
static constexpr const char* kTimer = "UiMessageAwardTipPanel";

// One line of the panel: an icon and a text. It is hidden from the start, and showLine makes it
// visible.
class UiMessageAwardTipPanel::Line : public UiBindComponent {
public:
    void onInit() override
    {
        bind(imgIcon, "img_icon");
        bind(txtCount, "txt_msg");
        // Kept from the layout before any picture is set, because showAward gives this size back
        // to larger pictures.
        iconSize = imgIcon->getContentSize();
        getBoundNode()->setVisible(false);
    }
    void showAward(const AwardTriple& award);

    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Size iconSize;
};

/// The file of an award that is no currency; empty when its table does not know it.
static std::string pictureOf(const AwardTriple& award)
{
    // The member pointer decides both the table and the column: &ItemConfig::icon makes Config
    // ItemConfig, so the id is looked up among the items.
    const auto read = [&award]<class Config>(std::string Config::* picture) {
        const auto* row = findConfig<Config>(award.awardId);
        return row ? row->*picture : std::string();
    };
    switch (award.type) {
    case kAwardHero:
    case kAwardSoul:
        return read(&HeroConfig::rectangleHead);
    case kAwardItem:
    case kAwardPiece:
        return read(&ItemConfig::icon);
    case kAwardProp:
        return read(&PropMainConfig::icon);
    default:
        return read(&BoxConfig::icon);
    }
}

static bool hasSmallIcon(const AwardTriple& award)
{
    // These currencies take the other way in showAward: a frame from getResIconByType, fitted to
    // the icon's size.
    static constexpr int kWithoutOne[] = { kContestPoints, kWounded, kWarCoins, kVersusPoints };
    return award.type == kAwardTroops
        || (award.type == kAwardMoney && std::ranges::count(kWithoutOne, award.awardId) == 0);
}

void UiMessageAwardTipPanel::Line::showAward(const AwardTriple& award)
{
    if (hasSmallIcon(award)) {
        imgIcon->setVisible(true);
        return HelperUtils::setImageIconByRes(award.type, award.awardId, imgIcon, 0);
    }
    imgIcon->ignoreContentAdaptWithSize(false); // as large as a small icon
    imgIcon->setContentSize(iconSize);
    if (award.type == kAwardMoney)
        showFrame(imgIcon, UiResourceItem::getResIconByType(award.type, award.awardId));
    else
        showFile(imgIcon, pictureOf(award));
}

void UiMessageAwardTipPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false });
    // The panel is kept for the next messages, and touches pass through it to what lies below.
    destroyOnClose = false;
    swallowTouches = false;
}

void UiMessageAwardTipPanel::bindMembers() { bindParts(lines, "item_%d", 0, "ui/messageTip/messageAwardTipItem.csb"); }

void UiMessageAwardTipPanel::onShow()
{
    nextLine = pendingLines = 0;
    schedule([this](float) { closeWhenDone(); }, 1, kTimer);
}

void UiMessageAwardTipPanel::onHide() { unschedule(kTimer); }

void UiMessageAwardTipPanel::onClose() { unschedule(kTimer); }

void UiMessageAwardTipPanel::addMessage(const MesssageInfo& message)
{
    Line& line = *lines[nextLine];
    line.txtCount->setString(message.text);
    line.showAward(message.award);
    // With nothing pending the line shows at once but counts as pending for one second, which
    // holds back the next. Three messages at the same moment show after 0, 1 and 2 seconds; the
    // count goes to 3 and is back at 0 after two seconds.
    if (pendingLines < 1) {
        showLine(nextLine);
        performDelay(1, [this] { --pendingLines; });
    } else {
        // The index is copied, since nextLine will have moved on when the delay ends.
        performDelay(static_cast<float>(pendingLines), [this, index = nextLine] {
            showLine(index);
            --pendingLines;
        });
    }
    // Raised only after the branches, so that a message waits for those before it and not for
    // itself.
    ++pendingLines;
    nextLine = (nextLine + 1) % static_cast<int>(std::ssize(lines));
}

void UiMessageAwardTipPanel::showLine(int index)
{
    lines[index]->show();
    lines[index]->playUiAnimationOnceThenHide("animation0");
}

void UiMessageAwardTipPanel::clearAllMsg()
{
    stopAllActions();
    // Reset together with the stopped actions: the delays are what lower the count, and without
    // them it would stay up and keep the panel open.
    nextLine = pendingLines = 0;
}

void UiMessageAwardTipPanel::closeWhenDone()
{
    // Both checks are needed: a line that waits for its delay may still be hidden, and a line that
    // has begun is no longer pending while its animation runs.
    const bool isShowing
        = std::ranges::any_of(lines, [](const auto& line) { return line->getBoundNode()->isVisible(); });
    if (!isShowing && pendingLines < 1)
        close();
}
