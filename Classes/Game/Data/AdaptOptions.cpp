/*
 * Decides from an ini file whether a screen gets the notch layout. GetInst creates the one
 * instance and loads it on first use; after that the questions are answered from the ratio and the
 * list of frame sizes held in memory. A wide enough ratio or a listed size is sufficient.
 */
#include "Game/Data/AdaptOptions.h"

#include "engine/loop/Director.h"
#include "engine/loop/View.h"

#include <algorithm>
#include <cfloat>
#include <cmath>
#include <cstdio>

static AdaptOptions* instance = nullptr;

AdaptOptions* AdaptOptions::GetInst()
{
    if (!instance) {
        instance = new AdaptOptions;
        instance->LoadCfg();
    }
    return instance;
}

void AdaptOptions::Destroy()
{
    // Deletes the object it is called on, so the caller's pointer is dead afterwards. Clearing
    // `instance` makes the next GetInst create and load a new one.
    delete instance;
    instance = nullptr;
}

bool AdaptOptions::LoadCfg()
{
    // Failing here leaves the former values in place: the defaults on the first load, the last
    // good settings on a reload.
    if (!readFile("config/adaptinfo.ini"))
        return false;
    whRatio = GetReal("Android", "whRatio", -1);
    const int count = static_cast<int>(GetReal("Android", "frameCount", -1));
    frameSizes.clear();
    // The keys count from 1: a frameCount of 2 reads frame1 and frame2. Without a frameCount the
    // -1 skips the loop and the list stays empty.
    for (int i = 1; i <= count; ++i) {
        engine::Size& size = frameSizes.emplace_back();
        std::sscanf(GetString("Android", "frame" + std::to_string(i), "").c_str(), "%f,%f", &size.width, &size.height);
    }
    return true;
}

bool AdaptOptions::Reload() { return LoadCfg(); }

bool AdaptOptions::isIphoneXAdapt() const
{
    const engine::View* view = engine::Director::getInstance()->getView();
    return view && isAdapted(view->getFrameSize());
}

bool AdaptOptions::isAdapted(engine::Size frame) const
{
    // Comes before both tests, so without a ratio even a listed size is refused.
    if (whRatio == -1)
        return false;
    // With a whRatio of 2, a frame of 2436 x 1125 (about 2.17) passes here, while 1920 x 1080
    // (about 1.78) has to be in the list. Sizes there match only in the same orientation.
    if (frame.width / frame.height > whRatio)
        return true;
    return std::any_of(frameSizes.begin(), frameSizes.end(), [frame](engine::Size size) {
        return std::abs(size.width - frame.width) < FLT_EPSILON && std::abs(size.height - frame.height) < FLT_EPSILON;
    });
}
