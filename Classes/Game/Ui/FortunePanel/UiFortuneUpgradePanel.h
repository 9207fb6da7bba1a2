#pragma once

#include "Game/Framework/UiTemplate.h"

struct FortuneTreeConfig;

/// One node of the fortune tree, and the button that raises it by a level.
class UiFortuneUpgradePanel : public UiTemplate {
public:
    void setFortuneId(int id);
    int getFortuneId() const { return fortuneId; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshUi();
    void showNode(const FortuneTreeConfig& node);
    void onRevcPlayerAttr();
    static bool checkFortunePoints(int need);
    void upgrade() const;
    void onRevcFortuneTreeEntryActivicate() { refreshUi(); }

    RichTextEx* txtEffect = nullptr;
    RichTextEx* txtNextEffect = nullptr;
    RichTextEx* txtCondition = nullptr;
    RichTextEx* txtCost = nullptr;
    int fortuneId = -1;
};
