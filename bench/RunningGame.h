/*
 * Starts the game in its constructor, up to one finished frame, and takes it down in its
 * destructor, so a benchmark only needs to keep one as a local. The game has neither a server nor
 * a player. Files that a benchmark needs besides come in through addFile().
 */
#pragma once

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/SqliteWrapper.h"
#include "bench/Screen.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "host/Sample.h"

#include <filesystem>

/// The whole game on the sample's packages, before any stage. For the game with a player, see EnteredGame.
struct RunningGame {
    // The package is opened and enabled before the options and configs are loaded, and the view is
    // set before the game starts and its root scene runs.
    RunningGame()
    {
        engine::setLogFile(nullFile);
        useSample(folder);
        engine::files::setSearchPaths({ "res_release_ad", "res_release_ad/fonts" });
        DBFileSystem::getInstance()->openDB("predata.pkg");
        DBFileSystem::getInstance()->setEnable(true);
        GameOptions::GetInst()->LoadCfg();
        engine::Director* director = engine::Director::getInstance();
        director->setView(engine::View::create("bench", { 1334, 750 }));
        director->getView()->setDesignResolution({ 1334, 750 }, engine::FixedSide::Height);
        GameManager::getInstance()->start();
        director->runScene(GameManager::getInstance()->getRootScene());
        GameManager::getInstance()->loadConfigs();
        director->step(engine::kFrameInterval);
    }
    ~RunningGame()
    {
        GameManager::purgeInstance();
        engine::Director::purgeInstance();
        DBFileSystem::getInstance()->close();
        DBFileSystem::getInstance()->setEnable(false);
        std::filesystem::remove_all(folder);
        engine::setLogFile(stderr);
        std::fclose(nullFile);
    }
    void addFile(const std::string& name, std::string_view content)
    {
        // Emptied first, so that the package holds this one file only. SQLite takes a file of zero
        // bytes for a new database.
        engine::files::write(folder + "own.pkg", "");
        SqliteWrapper own;
        own.open(folder + "own.pkg");
        own.insert(name, content);
        // Closed before the game opens the same package for reading.
        own.close();
        DBFileSystem::getInstance()->openDB(folder + "own.pkg");
    }

    Screen screen;
    // Ends in a slash because file names are appended to it directly.
    std::string folder = std::filesystem::temp_directory_path().string() + "/game-bench/";
    std::FILE* nullFile = std::fopen("/dev/null", "w");
};
