/*
 * Three independent displays of the war's time, each driven by its own second tick. The first cuts
 * the day into coloured segments, bakes them into one picture and rebuilds this when the day
 * changes. The second counts down the season and names the present state, the name following a
 * notification rather than the tick. The third shows the time a versus event has run beside its
 * whole length.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarStateNode.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Common/Cells/CellCache.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "engine/draw/RenderTexture.h"
#include "engine/widget/Layout.h"

/// How much of a time has passed.
static float percentPassed(int secondsLeft, int whole)
{
    // With 25 seconds left of 100 this is 75. A whole of 0 counts as fully passed instead of
    // dividing by it.
    return 100 - (whole == 0 ? 0 : static_cast<float>(secondsLeft) * 100 / static_cast<float>(whole));
}

// --- The day

void UiCountryWarStateTimeNode::onInit()
{
    bind(txtTimer, "txt_countrywar_stage_timer");
    bind(strip, "img_country_cup_bg");
    bind(dayArea, "layout_day_clip");
    bind(barDay, "bar_countrywar_state_timer");
    buildUi();
    everySecond(&UiCountryWarStateTimeNode::refreshTimer);
}

// Starts from nothing, as it runs again on each new day. The segments must be complete before
// buildCache, which draws the strip as it then stands.
void UiCountryWarStateTimeNode::buildUi()
{
    strip->removeAllChildren();
    segments.clear();
    std::vector<CountryTimeConfig*> rows;
    AttributeUtils::calculateCountryStateTime(rows);
    dayStart = TimeUtils::calcDayStartTime();
    float x = 0;
    // Each row lasts until the next one triggers, so the last row only ends the one before it and
    // gets no segment.
    for (size_t i = 0; i + 1 < rows.size(); ++i) {
        // The first segment begins with the day, whatever its own row's trigger time says. The
        // others join the end of the one before, which leaves no holes.
        const int start = segments.empty() ? dayStart : segments.back().endTime;
        const int end = rows[i + 1]->trigerSeconds;
        engine::Node* piece = createSegment(segments.emplace_back(Segment { rows[i]->actionType, end, end - start }));
        piece->setPosition(x, 0);
        strip->addChild(piece);
        x += piece->getContentSize().width;
    }
    buildCache();
}

engine::Node* UiCountryWarStateTimeNode::createSegment(const Segment& segment)
{
    static constexpr const char* kModels[]
        = { "img_bg_countrywar_state_close", "img_bg_countrywar_state_trunce", "img_bg_countrywar_state_ready",
              "img_bg_countrywar_state_rest", "img_bg_countrywar_state_contend", "img_bg_countrywar_state_balance" };
    // The share of the day as a share of the width: a twelfth of a day on an area 480 wide takes
    // 40. At least 1 keeps a very short segment on the strip.
    const float width
        = std::max(std::trunc(dayArea->getContentSize().width * static_cast<float>(segment.duration) / kDay), 1.f);
    engine::Layout* piece = engine::Layout::create();
    piece->setContentSize({ width, 0 });
    // The piece keeps its width but has no height, so the segments after it still stand at their
    // right time.
    if (segment.kind < 0 || segment.kind >= std::ssize(kModels))
        return piece; // a gap
    // The layout holds a sample widget for each state. Its look is copied, and only the width is
    // the segment's own.
    const auto* model = getWidget<engine::Layout>(kModels[segment.kind]);
    piece->setContentSize({ width, model->getContentSize().height });
    piece->setBackgroundKind(model->getBackgroundKind());
    piece->setBackgroundColor(model->getBackgroundColor());
    piece->setColor(model->getColor());
    piece->setAnchorPoint(model->getAnchorPoint());
    return piece;
}

void UiCountryWarStateTimeNode::buildCache()
{
    bakeCell(stripCache, dayArea, strip->getContentSize(), strip);
    stripCache->setPosition(dayArea->getContentSize().width / 2, dayArea->getContentSize().height / 2);
}

void UiCountryWarStateTimeNode::refreshTimer()
{
    // dayStart is set anew by buildUi, so this holds for one tick only. The text and the bar
    // follow on the next.
    if (TimeUtils::calcDayStartTime() != dayStart)
        return buildUi();
    const int now = serverNow();
    // Relies on the segments being in order of time: the first that ends after now is the running
    // one. At the very second of an end the next one counts, and after the last the timer shows 0.
    const auto running
        = std::ranges::find_if(segments, [now](const Segment& segment) { return segment.endTime > now; });
    setText(txtTimer, TimeUtils::formatTime(running == segments.end() ? 0 : running->endTime - now));
    // The bar measures the whole day, not the running segment.
    barDay->setPercent(percentPassed(TimeUtils::calcNextDayStartTime() - now, kDay));
}

// --- The season

void UiCountryWarStateNode::onInit()
{
    bind(txtTimer, "txt_countrywar_timer");
    bind(barCup, "bar_countrywar_state");
    bind(fntTitle, "fnt_countrywar_title");
    bindPart<UiCountryWarStateTimeNode>("country_state_time_node");
    // The timer needs the start and end of the season, so they are fetched before the tick is set
    // up.
    calculateCup();
    everySecond(&UiCountryWarStateNode::refreshTimer);
    observe(kCountryWarStateChanged, &UiCountryWarStateNode::refreshTitle);
    refreshTitle();
}

void UiCountryWarStateNode::calculateCup()
{
    std::string startName, endName;
    AttributeUtils::calculateCountryCupTime(startName, endName, cupStart, cupEnd);
}

void UiCountryWarStateNode::refreshTimer()
{
    static constexpr int kMinutesFormat = 426, kHoursFormat = 425;
    const int left = cupEnd - serverNow();
    // The season is over: its dates are looked up again, and the display waits for the next tick.
    if (left < 0)
        return calculateCup();
    // Only the largest unit shows, rounded down: 90 minutes left read as 1 hour.
    if (left < kHour)
        setText(txtTimer, formatText(kMinutesFormat, left / kMinute));
    else if (left < kDay)
        setText(txtTimer, formatText(kHoursFormat, left / kHour));
    else
        setText(txtTimer, formatText(kDaysFormat, left / kDay));
    barCup->setPercent(percentPassed(left, cupEnd - cupStart));
}

void UiCountryWarStateNode::refreshTitle()
{
    // Indexed by the state. The numbers don't simply ascend: state 3 takes 283 and state 4 takes
    // 282.
    static constexpr int kTitleTexts[] = { 279, 280, 281, 283, 282, 284 };
    const int state = player().getCountryWarState();
    setText(fntTitle, state >= 0 && state < std::ssize(kTitleTexts) ? gameText(kTitleTexts[state]) : "");
}

// --- The versus event

void UiCountryWarStateHegemony::onInit()
{
    static constexpr int kVersusSection = 100;
    bind(txtClock, "Text_1");
    bindClick("btn_help_hegemony", [] {
        if (auto* book = openPanel<UiGameBookPanel>(kUiGameBookPanel))
            book->setUiKind(kUiCountryWarMainPanel, kVersusSection);
    })->setVisible(false);
    everySecond(&UiCountryWarStateHegemony::refreshTimer);
}

void UiCountryWarStateHegemony::refreshTimer()
{
    static constexpr int kVersusMinutes = 116;
    const int passed = serverNow() - versus().ownSituation.startTime;
    // The configured length is in minutes, while the clock works in seconds.
    const int length = Figure::getInstance()->getInitValue(kVersusMinutes) * kMinute;
    setText(txtClock, TimeUtils::formatTime(passed) + "/" + TimeUtils::formatTime(length));
}
