#pragma once

#include "engine/loop/Director.h"
#include "engine/picture/Image.h"
#include "engine/scene/Node.h"
#include "host/OffscreenSurface.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <string>
#include <vector>

/// The 2D layer off-screen: a running scene, a clock stepped by hand, fingers, and pictures on demand. Design units are
/// pixels here. Files are read from and written to a folder of the test's own.
class EngineTest : public testing::Test {
protected:
    explicit EngineTest(engine::Size frame = { 1334, 750 });
    ~EngineTest() override;

    /// One frame of this length.
    void step(float seconds = engine::kFrameInterval);
    /// As many frames as fill this time at 60 a second.
    void run(float seconds);

    // Each is followed by a frame without length. Design units, y up.
    void touchDown(float x, float y, int id = 0);
    void moveTo(float x, float y, int id = 0);
    void up(float x, float y, int id = 0);
    void cancel(float x, float y, int id = 0);
    void tap(float x, float y);
    void tap(const engine::Node* node); // in its middle

    /// Draws a frame without length, and answers it.
    engine::Image picture();
    /// Its colour at a place in design units, y up.
    engine::Color pixel(float x, float y);
    void savePicture(const std::string& path);
    static engine::Color pixelOf(const engine::Image& image, int x, int yFromTop);

    /// Resources for the test: relative names find them.
    void writeFile(const std::string& name, std::string_view content);
    void writePicture(const std::string& name, int width, int height, engine::Color color);

    bool logged(std::string_view part) const;

    struct Box {
        std::string text, title;
    };
    TemporaryFolder folder;
    std::vector<std::string> logLines;
    std::vector<Box> boxes;
    engine::Scene* scene = nullptr;

private:
    void touch(engine::TouchPhase phase, float x, float y, int id);

    OffscreenSurface surface;
    engine::Size frame;
};
