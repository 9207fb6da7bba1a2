#pragma once

#include <string>

namespace engine::device {

void setKeepScreenOn(bool on);
/// The host keeps its screen on, or lets it go dark again.
void setScreenObserver(void (*kept)(bool));
/// The advertising id and the device's id, as the shell knows them.
std::string getIDFA();
std::string getDeviceID();
std::string getIPAddress();
int getBattery(); // percent

} // namespace engine::device
