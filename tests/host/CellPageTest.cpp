#include "host/CellPage.h"

#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "host/LookCheck.h"
#include "tests/support/UiTest.h"

using CellPageTest = UiTest;

/// What the check finds in a shared cell, it would find again in every screen that holds one.
TEST_F(CellPageTest, TheSharedCellsPassTheCheckOfTheLook)
{
    engine::Node* scene = engine::Director::getInstance()->getRunningScene();
    for (const int page : { 0, 1 }) {
        showCells(page);
        step();
        engine::Node* root = scene->findByName("page_0")->getParent();
        for (const std::string& finding : look::check(root))
            ADD_FAILURE() << finding;
        root->removeFromParent();
    }
}
