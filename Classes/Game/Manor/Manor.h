#pragma once

/// The home city's scene.
class Manor {
public:
    static Manor* getInstance()
    {
        static Manor manor;
        return &manor;
    }
    void refreshFunctionState() { }
};
