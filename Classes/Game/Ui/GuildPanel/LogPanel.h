#pragma once

#include "Game/Framework/UiTemplate.h"

struct NationLogEntry;

/// What the logs of guild and nation share: one scrolling text, a line for each entry.
class LogPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void showLog(std::span<const NationLogEntry> entries);

    engine::ScrollView* scroll = nullptr;

private:
    void setContent(const std::string& markup);

    RichTextEx* txtLog = nullptr;
};
