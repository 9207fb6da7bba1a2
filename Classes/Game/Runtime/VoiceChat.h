#pragma once

/// Records and plays voice clips.
class VoiceChat {
public:
    static VoiceChat* getInstance()
    {
        static VoiceChat chat;
        return &chat;
    }
    void saveVoice(int, const unsigned char*, int) { }
    void playRecord(int) { }
};
