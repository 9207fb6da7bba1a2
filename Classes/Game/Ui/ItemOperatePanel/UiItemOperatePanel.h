#pragma once

#include "Game/Framework/UiTemplate.h"

class UiItemOperatePage;

/// The bag of equipment.
class UiItemOperatePanel : public UiTemplate {
public:
    enum Button { kClose, kSell, kLock, kCatalogue };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

    /// The item that is marked and described; -1 for none.
    void setItemID(int id);
    void onClickedBtn(int button);

private:
    UiItemOperatePage* page = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Node* imgCount = nullptr;
    int itemId = -1;
};
