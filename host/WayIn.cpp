/*
 * Drives the game from its first panels to the home city by touching widgets, one move at a time.
 * Each call of step types text that is due, counts down the pause, and takes the first row of
 * kMoves that canDo accepts; act then touches its widget and may leave text for a later step. The
 * panels that are open decide what comes next, so there is no fixed sequence to keep. step doesn't
 * ask hasGivenUp itself: the caller has to, or the touching goes on.
 */
#include "host/WayIn.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/CreatePlayerPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "engine/device/MessageBox.h"
#include "engine/input/TextInput.h"
#include "engine/loop/Director.h"
#include "engine/widget/Controls.h"
#include "engine/widget/TextInputs.h"
#include "host/Screen.h"

#include <algorithm>

static constexpr float kLookSeconds = 0.6f; // at a new screen
static constexpr const char* kCity = "city";
static constexpr float kMoveSeconds = 0.3f;
static constexpr int kMostTries = 5;

/// What to do while a widget shows: touch it, or type into it while it is empty.
struct WayIn::Move {
    const char* screen;
    int panel;
    const char* widget; // null: only look
    bool isTyping = false;
    const char* unless = nullptr; // not while this one shows
};

// The first that can be done is done: what lies in front comes first. Names after a comma lie below the one before it.
const WayIn::Move WayIn::kMoves[] = {
    { "message", kUiMessageBoxPanel, "btn_sure" },
    { "lost", kUiLoseConnectPanel, "btn_sure" },
    { "cup", kUiCountryWarCupLoginPanel, "layout_touch" },
    { "consent", kUiLoginPrivilegePanel, "btn_agree" },
    { "story", kUiGameStartCG, "panel" },
    { "questions", kUiGameStartQuestion, "bg_touch" },
    { "choice", kUiGameStartQuestion, "node_hero_1,layout_touch" },
    { "name", kUiCreatePlayerPanel, "btn_createplayer" },
    { "countries", kUiCreatePlayerPanel, "btn_area_2", false, "node_select_detail" },
    { "country", kUiCreatePlayerPanel, "btn_select" },
    { "notices", kUiLoginNoticePanel, "btn_close" },
    { "login", kUiLoginPanel, "btn_start_game" },
    { "terms", kUiLoginPanel, "CheckBox_1" },
    { "accounts", kUiLoginPanel, "node_account_list,btn_other" },
    { "accounts", kUiLoginPanel, "node_account_list,btn_login" },
    { "kinds", kUiLoginPanel, "node_select,btn_mobile" },
    { "kinds", kUiLoginPanel, "node_select,btn_ordinary" },
    { "phone", kUiLoginPanel, "node_mobile_login,editor_phone", true },
    { "phone", kUiLoginPanel, "node_mobile_login,btn_securityCode" },
    { "phone", kUiLoginPanel, "node_mobile_login,editor_security_code", true },
    { "phone", kUiLoginPanel, "node_mobile_login,btn_login" },
    { "account", kUiLoginPanel, "node_ordinary_login,editor_account", true },
    { "account", kUiLoginPanel, "node_ordinary_login,editor_passport", true },
    { "account", kUiLoginPanel, "node_ordinary_login,btn_login" },
    { "zone", kUiLoginPanel, "node_server,btn_enter" },
    { "loading", kUiStageLoadingPanel, nullptr },
    { "logo", kUiLogoPanel, nullptr },
};

WayIn::WayIn(bool isNew)
    : isNewPlayer(isNew)
{
    // The code for the phone login arrives as the text of a message box, so the box is caught
    // here. The function holds `this`, which is why the destructor must take it back.
    if (isNewPlayer)
        engine::setNativeBox([this](const std::string& text, const std::string&) { code = text; });
}

WayIn::~WayIn()
{
    if (isNewPlayer)
        engine::setNativeBox(nullptr);
}

std::string WayIn::textFor(const char* field) const
{
    // The whole path may be passed, as only its end is compared. The code is empty until a box has
    // brought it, and canDo holds back the typing for that long.
    const std::string_view name = field;
    return name.ends_with("phone")  ? "13800000001"
        : name.ends_with("code")    ? code
        : name.ends_with("account") ? "player"
                                    : "secret";
}

// Walks down the path from the panel's root: "node_server,btn_enter" looks for node_server, then
// for btn_enter below it. Null when the panel is closed, a part is missing, or the last node is
// hidden or fully transparent.
engine::Node* WayIn::find(const Move& move, const char* path) const
{
    const UiTemplate* panel = UiManager::getInstance()->getUi(move.panel);
    engine::Node* node = panel && panel->isOpen() ? panel->getRootNode() : nullptr;
    for (std::string_view rest = path; node && !rest.empty();) {
        const size_t comma = std::min(rest.find(','), rest.size());
        node = node->findByName(rest.substr(0, comma));
        // After the last part there is no comma to skip, so the prefix is capped at what is left
        // and the loop ends.
        rest.remove_prefix(std::min(comma + 1, rest.size()));
    }
    return node && node->isVisibleInTree() && node->getShownOpacity() > 0 ? node : nullptr;
}

bool WayIn::canDo(const Move& move) const
{
    if (!move.widget)
        return UiManager::getInstance()->isUiOpen(move.panel);
    auto* widget = dynamic_cast<engine::Widget*>(find(move, move.widget));
    if (!widget || !widget->isEnabled() || !widget->isTouchEnabled() || (move.unless && find(move, move.unless)))
        return false;
    // A widget that something else covers is left alone, so a later row gets its turn.
    if (!screen::reach(widget).obstacle.empty())
        return false;
    // A touch on a ticked box would take the tick away again.
    if (const auto* box = dynamic_cast<const engine::CheckBox*>(widget))
        return !box->isSelected();
    if (std::string_view(move.widget).ends_with("btn_other"))
        return !takesLastAccount;
    if (std::string_view(move.widget).ends_with("btn_mobile"))
        return isNewPlayer;
    // Asks for a code once: when it has come, this row fails and the row that types it can follow.
    if (std::string_view(move.widget).ends_with("btn_securityCode"))
        return code.empty();
    // The cast is unchecked, so a row with isTyping must name an EditBox. A filled field fails
    // here, which lets the walk go on to the next row.
    if (move.isTyping)
        return static_cast<const engine::EditBox*>(widget)->getString().empty() && !textFor(move.widget).empty();
    return true;
}

const WayIn::Move* WayIn::findMove() const
{
    // Nothing is touched while the loading circle is open, whatever lies below it.
    if (UiManager::getInstance()->isUiOpen(kUiCircularLoading))
        return nullptr;
    const auto* found = std::ranges::find_if(kMoves, [this](const Move& move) { return canDo(move); });
    return found == std::end(kMoves) ? nullptr : found;
}

static void touch(engine::Node* widget)
{
    engine::View* view = engine::Director::getInstance()->getView();
    // Turns the point, whose y counts from the bottom, into scaled pixels from the top. With a
    // height of 640 and a scale of 1.5, (100, 600) becomes (150, 60).
    const engine::Vec2 point = screen::reach(widget).point;
    const float x = point.x * view->getScale();
    const float y = (view->getWindowSize().height - point.y) * view->getScale();
    view->simulateTouch(engine::TouchPhase::Began, 0, x, y);
    view->simulateTouch(engine::TouchPhase::Ended, 0, x, y);
}

void WayIn::act(const Move& move)
{
    if (!move.widget)
        return;
    // find can't return null here, because canDo has accepted this move in the same step.
    touch(find(move, move.widget));
    if (std::string_view(move.widget).find("btn_") != std::string_view::npos) // a story is tapped on and on
        ++tries[&move];
    if (move.isTyping)
        toType = textFor(move.widget);
}

bool WayIn::hasGivenUp() const
{
    // The sixth touch of one button is the one that gives up. The counts are never reset during
    // the walk.
    return std::ranges::any_of(tries, [](const auto& move) { return move.second > kMostTries; });
}

bool WayIn::lookAtCity()
{
    // The pause starts on the first call in the city, and step counts it down. Another screen in
    // between changes `screen`, so the pause then starts anew.
    if (screen != kCity) {
        screen = kCity;
        untilNext = kLookSeconds;
    }
    if (untilNext > 0)
        return true;
    if (onScreen)
        onScreen(screen);
    return false;
}

bool WayIn::step(float seconds)
{
    // The touch on the field came in an earlier step, and the text waits until the field has taken
    // the keyboard. Emptying toType keeps it from being typed twice, and letting go of the
    // keyboard frees the screen for the next touch.
    if (engine::TextInputTarget* keyboard = engine::getTextInputTarget(); keyboard && !toType.empty()) {
        keyboard->insertText(std::exchange(toType, {}));
        engine::setTextInputTarget(nullptr);
    }
    untilNext -= seconds;
    const UiManager* panels = UiManager::getInstance();
    // A lost connection or the cup's panel can lie over the city and must be dealt with first, so
    // these two go on to the moves.
    if (GameManager::getInstance()->isInStage(kManorStage) && !panels->isUiOpen(kUiLoseConnectPanel)
        && !panels->isUiOpen(kUiCountryWarCupLoginPanel))
        return lookAtCity();
    const Move* move = untilNext > 0 ? nullptr : findMove();
    if (!move)
        return true;
    screen = move->screen;
    if (!seen.contains(screen)) {
        // Let it open first, then look at it.
        if (untilNext > -kLookSeconds && move->widget)
            return true;
        seen.insert(screen);
        if (onScreen)
            onScreen(screen);
    }
    act(*move);
    untilNext = kMoveSeconds;
    return true;
}
