#pragma once

class SoundManager {
public:
    static SoundManager* getInstance()
    {
        static SoundManager manager;
        return &manager;
    }
    int playSoundInGame(int, bool, float) { return -1; }
    void pauseBGM() { }
    void resumeBGM() { }
    void pauseAll() { }
    void resumeAll() { }
};
