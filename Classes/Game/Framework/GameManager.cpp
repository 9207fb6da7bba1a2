#include "Game/Framework/GameManager.h"

GameManager* GameManager::getInstance()
{
    static GameManager manager;
    return &manager;
}

GameStage* GameManager::startStage(int id, const void*, int, int)
{
    currentStage = id;
    return nullptr;
}
