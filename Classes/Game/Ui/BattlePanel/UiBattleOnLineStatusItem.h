#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The two players whose troops fight, and whether they are online.
class UiBattleOnLineStatusItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleOnlineStatus.csb";

    void onInit() override;
    void onRecvWatchLayout();
    void onRecvMasterProtect();
    void flipArrow(bool isFlipped);
    void hideBg();

private:
    struct Half {
        engine::ImageView* imgPortrait;
        engine::Node* imgOnline;
        engine::ImageView* imgFlag;
        engine::Text* txtName;
        UiBindComponent* onlineEffect;
    };
    static void draw(const Half& half, int side);

    Half own {};
    Half enemy {};
    engine::Node* imgArrow = nullptr;
    engine::Node* imgDuel = nullptr;
};

/// Room for the guard of a convoy. Nothing fills or shows it.
class UiConvoyProtectItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/convoyProtectItem.csb";

    void onInit() override;

    engine::ImageView* imgHead = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
};
