/*
 * Shows a single layout in the running scene and answers what is wrong with it. showLayout
 * registers the picture sheets, loads the layout while listening to the log, fits it into the
 * window, checks its look at the wanted frame and only then plays the animation.
 */
#include "host/LayoutViewer.h"

#include "engine/base/Log.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/widget/Widget.h"
#include "host/LookCheck.h"
#include "host/Sample.h"
#include "host/Screen.h"

#include <algorithm>
#include <filesystem>

using namespace engine;

static constexpr Size kScreen { 1334, 750 }; // a layout of another size is a cell, a part or a map

/// All of them, since a part does not say who shows it. Without a renderer none is decoded before it is drawn.
static void loadSheets()
{
    Director* director = Director::getInstance();
    const bool draws = director->getRenderer();
    director->stopDrawing();
    const std::filesystem::path pictures = sampleFolder() + "pictures/";
    std::error_code error;
    // Sheets are named relative to the pictures folder, so "pictures/a/b.plist" is added as
    // "a/b.plist".
    for (const auto& entry : std::filesystem::recursive_directory_iterator(pictures, error))
        if (entry.path().extension() == ".plist")
            frames::addSheet(entry.path().lexically_relative(pictures).string());
    if (draws)
        director->startDrawing();
}

std::vector<std::string> showLayout(const LayoutView& view)
{
    std::vector<std::string> problems;
    loadSheets();
    // The observer writes into a local list, so it must be removed before this function returns,
    // also when loading fails.
    setLogObserver([&problems](std::string_view line) { problems.emplace_back(line); });
    Node* root = loadLayout(view.path);
    setLogObserver(nullptr);
    if (!root)
        return problems;
    Timeline* timeline = loadTimeline(view.path);
    root->runAction(timeline);
    timeline->gotoFrameAndPause(view.frame);
    const Rect window = screen::windowArea();
    // A whole screen is resized to the window; anything else is moved so that the middles meet.
    // With the middles at (667, 375) and (100, 50) it moves by (567, 325).
    const bool isScreen = root->getContentSize() == kScreen;
    if (isScreen)
        root->setContentSize(window.size);
    else
        root->setPosition(root->getPosition() + screen::middleOf(window) - screen::middleOf(screen::areaOf(root)));
    Director::getInstance()->getRunningScene()->addChild(root);
    // Laid out only after its size and parent are settled, and before the check that looks at the
    // places.
    layOut(root);
    std::ranges::move(look::check(root, look::kPlaces | look::kWithoutCode | (isScreen ? look::kEdges : 0)),
        std::back_inserter(problems));
    if (!view.animation.empty() && !timeline->hasAnimation(view.animation))
        problems.push_back("no animation " + view.animation);
    timeline->play(view.animation, true);
    return problems;
}
