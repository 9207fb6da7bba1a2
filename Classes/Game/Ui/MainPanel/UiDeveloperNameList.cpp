/*
 * Shows a window with its own music, which starts when the window is shown and gives way to the
 * music of the place when it closes.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/Screen.h"

/// Who made the game. The layout tells it all.
class UiDeveloperNameList : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { bgType = kBgBlur; }
    void bindMembers() override
    {
        bindClick("btn_close", [] { popPanel(); });
    }
    void onShow() override { SoundManager::getInstance()->playBGM(kMusic, true); }
    void refresh() override { playUiAnimation("animation0", false); }
    // Without this the window's track would play on after it has gone.
    void onClose() override { GameManager::getInstance()->playPlaceBGM(); }

private:
    static constexpr int kMusic = 1042;
};

static const RegisterUi<UiDeveloperNameList> kRegistration(kUiDeveloperNameList);
