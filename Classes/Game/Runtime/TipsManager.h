#pragma once

class PropMainConfig;
struct PropEntry;

/// Whether a magic item was gained since the player last opened their box.
class TipsManager {
public:
    static TipsManager* sharedConfigTipsManager()
    {
        static TipsManager tips;
        return &tips;
    }
    PropMainConfig* addNewMagicItem(const PropEntry*) { return nullptr; }
    void openMagicPropBoxPage() { newMagicItem = false; }

    bool newMagicItem = false;
};
