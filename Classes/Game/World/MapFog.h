#pragma once

#include "Game/World/CountryWarFog.h"
#include "Game/World/RoadFounder.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

/// The fog of war: one sheet that is clear over the player's country, and one that is clear as far as it can attack.
/// The main thread cuts the holes, a worker blurs them, and the main thread shows the result.
class MapFog {
public:
    MapFog(engine::Node* fogLayer, engine::Size world);
    ~MapFog(); // waits for the worker

    /// One that comes during a blur is served after it.
    void request() { isRequested = true; }
    void update(); // every frame
    /// Without the worker, unless it has the pixels just now.
    void refreshNow();
    bool isSettled() const { return !isRequested && turn == Turn::Draw; }

private:
    /// Who has the pixels.
    enum class Turn { Draw, Blur, Upload };

    void drawOutlines();
    void drawFog(const Outline& points, CountryWarFog& fog) const;
    void upload();
    void wakeWorker();
    void calcFogThread();

    engine::Node* layer;
    engine::Size worldSize;
    engine::RefPtr<CountryWarFog> attackFog;
    engine::RefPtr<CountryWarFog> campFog;
    bool isRequested = false;
    std::atomic<Turn> turn = Turn::Draw;
    std::atomic<bool> _isQuitFogThread = false;
    std::mutex sleep; // only for the worker's wait
    std::condition_variable wake;
    std::thread worker;
};
