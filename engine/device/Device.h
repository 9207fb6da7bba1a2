#pragma once

#include <string>

namespace engine::device {

void setKeepScreenOn(bool on);
/// The advertising id and the device's id, as the shell knows them.
std::string getIDFA();
std::string getDeviceID();
std::string getIPAddress();
int getBattery(); // percent

} // namespace engine::device
