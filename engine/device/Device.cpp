/*
 * Passes the wish to keep the screen on to the observer the host has set, if there is one, asks
 * the shell for both ids, and answers fixed values for address and battery.
 */
#include "engine/device/Device.h"

#include "engine/device/Shell.h"

namespace engine::device {

static void (*screenObserver)(bool) = nullptr;

void setKeepScreenOn(bool on)
{
    if (screenObserver)
        screenObserver(on);
}

void setScreenObserver(void (*kept)(bool)) { screenObserver = kept; }

std::string getIDFA() { return shell::callText("AppActivity", "getIDFA"); }
std::string getDeviceID() { return shell::callText("AppActivity", "getDeviceID"); }
std::string getIPAddress() { return "127.0.0.1"; }
int getBattery() { return 100; }

} // namespace engine::device
