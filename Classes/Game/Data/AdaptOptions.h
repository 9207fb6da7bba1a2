#pragma once

#include "Game/Data/IniOptions.h"
#include "engine/base/Types.h"

#include <vector>

/// Which screens get the layout for a notch, from "config/adaptinfo.ini".
class AdaptOptions : public IniOptions {
public:
    static AdaptOptions* GetInst();
    void Destroy();

    bool LoadCfg();
    bool Reload();

    bool isIphoneXAdapt() const;
    /// The same for a frame of this size.
    bool isAdapted(engine::Size frame) const;
    /// What the layout keeps free at both sides.
    int getIphoneXBoundWidth() const { return 60; }

private:
    AdaptOptions() = default;

    std::vector<engine::Size> frameSizes;
    float whRatio = -1; // -1 switches the layout off
};
