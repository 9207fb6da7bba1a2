#pragma once

#include "Game/Framework/UiTemplate.h"

class UiShowBookHeroPage;
class UiShowBookItemPage;

/// The catalogue of all heroes and items, also of those that the player lacks. It asks the server nothing.
class UiShowBookPanel : public UiTemplate {
public:
    enum Button { kCloseButton, kHeroButton, kItemButton };

    void showItemPage() { onClickedBtn(kItemButton); }
    void onClickedBtn(int button);
    UiShowBookHeroPage* getHeroPage() const { return heroPage; }
    UiShowBookItemPage* getItemPage() const { return itemPage; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("node_RC"); }

private:
    void onSelTabBtn(int tab);

    UiTabs* tabs = nullptr;
    UiShowBookHeroPage* heroPage = nullptr;
    UiShowBookItemPage* itemPage = nullptr;
};
