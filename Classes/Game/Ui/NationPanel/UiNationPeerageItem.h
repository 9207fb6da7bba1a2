#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

/// The widgets of a rank's badge, for a host that fills them itself.
class UiNationPeerageItem : public UiBindComponent {
public:
    void onInit() override
    {
        bind(imgIcon, "img_peerage_icon");
        bind(fntName, "fnt_peerage_name");
        bind(txtLevel, "txt_peerage_level");
    }

    engine::ImageView* imgIcon = nullptr;
    engine::BitmapText* fntName = nullptr;
    engine::Text* txtLevel = nullptr;
};
