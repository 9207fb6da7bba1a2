#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A kind of convoy to choose: what it brings and what it costs.
class UiConvoySelectItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/conveySelectItem.csb";

    void onInit() override;
    void setType(int newKind); // from 0
    void setStatus(int status); // 1 and 2 are animated
    void setClickEvent(std::function<void(int kind)> callback) { onClick = std::move(callback); }

private:
    int kind = -1;
    std::function<void(int)> onClick;
    std::array<engine::ImageView*, 2> imgYields {};
};
