#include "engine/device/Device.h"

#include "engine/device/Shell.h"

#include <SDL.h>

namespace engine::device {

void setKeepScreenOn(bool on)
{
    if (!SDL_WasInit(SDL_INIT_VIDEO))
        return; // off-screen
    if (on)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

std::string getIDFA() { return shell::callText("AppActivity", "getIDFA"); }
std::string getDeviceID() { return shell::callText("AppActivity", "getDeviceID"); }
std::string getIPAddress() { return "127.0.0.1"; }
int getBattery() { return 100; }

} // namespace engine::device
