#pragma once

#include "Game/Framework/UiTemplate.h"

struct NationLogEntry;

/// What has happened in the guild, as one scrolling text.
class UiGuildLogPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    static std::string generateLog(const NationLogEntry& entry);
    void setText(const std::string& markup);

    engine::ScrollView* scroll = nullptr;
    RichTextEx* txtLog = nullptr;
};
