#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

/// The home city.
class Manor : public engine::Ref {
public:
    static Manor* getInstance();
    static void purgeInstance();

    void load(const char* /*layout*/, const char* /*sheet*/) { }
    void unload() { }
    void breathe(float) { }
    void shake() { }
    void setBlur(bool) { } // adds the city to the blurred scene, or takes it out
    void refreshFunctionState() { }
    void touchMapBegan() { }
    void setSpeed(engine::Vec2) { } // of the camera's slide

private:
    Manor() = default;
    static Manor* m_pInstance;
};
