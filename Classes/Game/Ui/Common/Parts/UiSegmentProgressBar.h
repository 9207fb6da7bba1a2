#pragma once

#include "Game/Framework/UiBindComponent.h"

enum SegColorType { kSegmentBlue = 0, kSegmentGreen = 1, kSegmentYellow = 2 };

/// A bar of up to 20 segments: the first ones filled, in one or two colours, the rest grey.
class UiSegmentProgressBar : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/segmentProgressBar.csb";

    void onInit() override;
    void apply(int filled, int total, SegColorType color);
    void apply2(int filled1, SegColorType color1, int filled2, SegColorType color2, int total);

private:
    std::array<engine::ImageView*, 20> imgSegments {};
    engine::Node* nodeSegments = nullptr;
    engine::Node* imgBackground = nullptr;
};

/// A bar of any number of cells, made inside its background, each showing one of three pictures.
class UiSegmentProgressBarNew : public UiBindComponent {
public:
    void onInit() override;
    void buildUi(const std::string& first, const std::string& rest, int gap, int padX, int padY);
    void buildUi2(
        const std::string& first, const std::string& second, const std::string& rest, int gap, int padX, int padY);
    void activeCell(int count, int total) { activeCell2(count, 0, total); }
    void activeCell2(int count1, int count2, int total);

private:
    engine::Node* imgBackground = nullptr;
    std::string pictures[3]; // first run, second run, rest
    int gap = 0;
    int padX = 0;
    int padY = 0;
};
