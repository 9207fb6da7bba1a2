#pragma once

struct PropMainConfig;
struct PropEntry;

/// Whether the player gained a magic item since the page of their box was last opened.
class TipsManager {
public:
    static TipsManager* sharedConfigTipsManager();
    static void purgeTipsManager();

    /// The prop's definition; null when it has none.
    const PropMainConfig* addNewMagicItem(const PropEntry* prop);
    void openMagicPropBoxPage() { newMagicItem = false; }

    bool newMagicItem = false;
};
