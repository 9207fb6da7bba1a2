#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"

/// The awards of a score box, packed at the front; type 0 ends them.
struct BoxAwardInfo {
    AwardTriple awards[6];
};

/// Shows what a score box holds, and whether it is earned.
class UiBoxAwardTipsPanel : public UiTemplate {
public:
    void setAwardInfo(const BoxAwardInfo& info);
    void setTitle(const std::string& text);
    void setStatus(bool finished);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

private:
    engine::Node* imgFinished = nullptr;
    engine::Node* imgUnfinished = nullptr;
    engine::Text* txtTitle = nullptr;
    std::array<UiAwardItem*, 6> awards {};
};
