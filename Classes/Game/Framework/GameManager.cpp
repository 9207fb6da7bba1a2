#include "Game/Framework/GameManager.h"

#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

GameManager* GameManager::getInstance()
{
    static GameManager manager;
    return &manager;
}

engine::Node* GameManager::getRootScene() const { return engine::Director::getInstance()->getRunningScene(); }

GameStage* GameManager::startStage(int id, const void*, int, int)
{
    currentStage = id;
    return nullptr;
}
