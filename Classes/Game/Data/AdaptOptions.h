#pragma once

#include "engine/base/Types.h"

#include <memory>
#include <string>
#include <vector>

class INIReader;

/// Which screens get the layout for a notch, from "config/adaptinfo.ini".
class AdaptOptions {
public:
    static AdaptOptions* GetInst();
    void Destroy();

    bool LoadCfg();
    bool Reload();
    std::string GetString(const std::string& section, const std::string& name, const std::string& defaultValue) const;
    int GetInteger(const std::string& section, const std::string& name, int defaultValue) const;
    float GetReal(const std::string& section, const std::string& name, float defaultValue) const;
    bool GetBoolean(const std::string& section, const std::string& name, bool defaultValue) const;

    bool isIphoneXAdapt() const;
    /// The same for a frame of this size.
    bool isAdapted(engine::Size frame) const;
    /// What the layout keeps free at both sides.
    int getIphoneXBoundWidth() const { return 60; }

private:
    AdaptOptions();
    ~AdaptOptions();

    std::unique_ptr<INIReader> reader;
    std::vector<engine::Size> frameSizes;
    float whRatio = -1; // -1 switches the layout off
};
