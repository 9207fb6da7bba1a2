#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/Forward.h"

/// A camp's leader who speaks for his country.
class UiTalkAnimation : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/createRolePanel/campTalkComponent.csb";
    virtual int getForceType() const { return forceType; }
    /// The row of force.csv; its speech is shown and spoken.
    virtual void setForceType(int type);
    void onInit() override;
    void refresh();

private:
    engine::Text* txtTalk = nullptr;
    engine::Text* txtName = nullptr;
    engine::ImageView* imgHead = nullptr;
    int forceType = -1;
};
