/*
 * Two bars that colour a first run, a second run and the rest. UiSegmentProgressBar shows, hides
 * and resizes segments that its layout already has, whereas UiSegmentProgressBarNew throws its
 * cells away and makes new ones at each update. For the latter, buildUi() or buildUi2() only
 * stores pictures and spacing, so it has to come before activeCell() or activeCell2().
 */
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"

#include "Game/Ui/Common/Cells/CellPictures.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ImageView.h"

#include <algorithm>
#include <cmath>

static constexpr float kMargin = 1;
static constexpr float kGap = 2;
static constexpr const char* kGray = "common/TY_Segment_Progress_Bar_Gray.png";
static constexpr const char* kFilled[] = { "common/TY_Segment_Progress_Bar_Blue.png",
    "common/TY_Segment_Progress_Bar_Green.png", "common/TY_Segment_Progress_Bar_Yellow.png" };

void UiSegmentProgressBar::onInit()
{
    bindAll(imgSegments, "img_segment_%d");
    bind(nodeSegments, "node_segment");
    bind(imgBackground, "img_bg_segment_progress_bar");
}

void UiSegmentProgressBar::apply(int filled, int total, SegColorType color)
{
    // The second run is empty, so its colour is never used.
    apply2(filled, color, 0, kSegmentBlue, total);
}

void UiSegmentProgressBar::apply2(int filled1, SegColorType color1, int filled2, SegColorType color2, int total)
{
    const int count = std::clamp(total, 0, static_cast<int>(std::ssize(imgSegments)));
    // A total of 0 hides all segments, and the 1 here keeps the width from being divided by zero.
    const auto number = static_cast<float>(std::max(count, 1));
    // There is a gap before, between and after the segments. A background of 114 with 5 segments
    // leaves 114 - 2 - 12 = 100, so each is 20 wide and they start at 3, 25, 47, 69 and 91.
    const float width = (imgBackground->getContentSize().width - 2 * kMargin - kGap * (number + 1)) / number;
    nodeSegments->setPositionX(0);
    for (int i = 0; i < std::ssize(imgSegments); ++i) {
        engine::ImageView* segment = imgSegments[i];
        segment->setVisible(i < count);
        if (i >= count)
            continue;
        // With 2 and 1 filled of 5, segments 0 and 1 get the first colour, 2 the second, and 3 and
        // 4 are grey.
        const std::string_view color = i < filled1 ? PictureTable(kFilled)[color1]
            : i < filled1 + filled2                ? PictureTable(kFilled)[color2]
                                                   : kGray;
        segment->loadTexture(color.empty() ? kGray : color, engine::PictureKind::Frame);
        segment->setContentSize({ width, segment->getContentSize().height });
        segment->setPositionX(kMargin + kGap + static_cast<float>(i) * (width + kGap));
    }
}

// --- Cells of any number ---

void UiSegmentProgressBarNew::onInit() { bind(imgBackground, "img_bg_segment_progress_bar"); }

void UiSegmentProgressBarNew::buildUi(const std::string& first, const std::string& rest, int gap, int padX, int padY)
{
    // The second picture may stay empty, as activeCell() gives its run no cells.
    buildUi2(first, {}, rest, gap, padX, padY);
}

void UiSegmentProgressBarNew::buildUi2(
    const std::string& first, const std::string& second, const std::string& rest, int gap, int padX, int padY)
{
    pictures[0] = first;
    pictures[1] = second;
    pictures[2] = rest;
    this->gap = gap;
    this->padX = padX;
    this->padY = padY;
}

void UiSegmentProgressBarNew::activeCell2(int count1, int count2, int total)
{
    const int width = static_cast<int>(imgBackground->getContentSize().width) - 2 * padX;
    const int height = static_cast<int>(imgBackground->getContentSize().height) - 2 * padY;
    // Comes before the removal, so a background without room inside its padding keeps its old
    // cells.
    if (width <= 0 || height <= 0)
        return;
    imgBackground->removeAllChildren();
    const float cellWidth = static_cast<float>(width) / static_cast<float>(std::max(total, 1));
    for (int i = 0; i < total; ++i) {
        const std::string& picture = pictures[i < count1 ? 0 : i < count1 + count2 ? 1 : 2];
        auto* cell = engine::NineSlice::createWithFrame(engine::findPicture(picture, engine::PictureKind::Frame));
        // The last cell has no neighbour and needs no gap: 100 for 4 cells with a gap of 2 gives
        // widths of 23, 23, 23 and 25, each starting 25 after the one before.
        const float space = i < total - 1 ? static_cast<float>(gap) : 0;
        cell->setContentSize({ std::floor(cellWidth - space), static_cast<float>(height) });
        cell->setAnchorPoint({ 0, 0 });
        cell->setPosition(static_cast<float>(padX) + cellWidth * static_cast<float>(i), static_cast<float>(padY));
        imgBackground->addChild(cell);
    }
}
