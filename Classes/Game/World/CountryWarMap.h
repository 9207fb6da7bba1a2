#pragma once

#include "engine/base/Ref.h"

/// The scene of the world map.
class CountryWarMap : public engine::Ref {
public:
    static CountryWarMap* getInstance();
    static void purgeInstance();

    void load(const char* /*layout*/) { }
    void unload() { }
    void breathe(float) { }
    void setStageType(int) { }
    void setBlur(bool) { } // adds the map to the blurred scene, or takes it out
    void cachePositionInfo() { }
    void revertPositionInfo() { }
    void clearPositionInfo() { }

private:
    CountryWarMap() = default;
    static CountryWarMap* m_pInstance;
};
