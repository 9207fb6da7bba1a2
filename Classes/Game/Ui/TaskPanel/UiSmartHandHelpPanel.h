#pragma once

#include "Game/Framework/UiTemplate.h"

/// A few lines of help, in groups under their titles.
class UiSmartHandHelpPanel : public UiTemplate {
public:
    void loadData(int set);

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void refreshScrollContent(int set);

    engine::ListView* list = nullptr;
};
