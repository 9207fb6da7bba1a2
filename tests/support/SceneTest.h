#pragma once

#include "engine/action/Action.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <gtest/gtest.h>

/// A running scene of 1334 × 750 without drawing; the test steps its frames.
class SceneTest : public testing::Test {
protected:
    SceneTest()
    {
        engine::Director::purgeInstance();
        director = engine::Director::getInstance();
        director->setView(engine::View::create("test", { 1334, 750 }));
        scene = engine::Scene::create();
        director->runScene(scene);
    }
    ~SceneTest() override { engine::Director::purgeInstance(); }

    /// A node in the scene, or below another one.
    engine::Node* add(int z = 0, engine::Node* parent = nullptr)
    {
        engine::Node* node = engine::Node::create();
        (parent ? parent : scene)->addChild(node, z);
        return node;
    }
    /// One frame. The first after something was started counts no time for it yet.
    void frame(float seconds = engine::kFrameInterval) { director->step(seconds); }
    void frames(int count, float seconds = engine::kFrameInterval)
    {
        while (count-- > 0)
            frame(seconds);
    }

    engine::Director* director;
    engine::Scene* scene; // owned by the director
};
