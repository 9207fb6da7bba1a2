#pragma once

#include "Game/Framework/UiComponent.h"

/// One line of what the server tells about a battle of the country war.
class UiBattleReportItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleReportItem.csb";

    void onInit() override;
    void bindData(std::string_view text, int side);

private:
    engine::Text* txtReport = nullptr;
    engine::Node* imgOwn = nullptr;
    engine::Node* imgEnemy = nullptr;
};
