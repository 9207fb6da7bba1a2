#pragma once

#include "Game/Framework/UiComponent.h"

/// The name of a currency beside a place on the screen.
class UiResSourceTipsPanel : public UiComponent {
public:
    void onInit() override;
    void setMoney(int moneyId);
    void setTipsPosition(engine::Vec2 upperRight);

private:
    engine::Text* txtName = nullptr;
};
