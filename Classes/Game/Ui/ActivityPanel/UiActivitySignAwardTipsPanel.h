/*
 * Shows what a calendar award is; updateUi does nothing until the window has its root node.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

/// Describes the award of a day of the calendar.
class UiActivitySignAwardTipsPanel : public UiTemplate {
public:
    // The count is not used, and dayIndex counts from 0.
    void updateUi(int awardType, int awardId, int count, int dayIndex);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .stack = false }); }
    void bindMembers() override;

private:
    bool describeMoney(int kind);
    template <class Config> void describe(int id, std::string Config::* description);

    RichTextEx* txtTitle = nullptr;
    RichTextEx* txtDescription = nullptr;
    RichTextEx* txtDay = nullptr;
};
