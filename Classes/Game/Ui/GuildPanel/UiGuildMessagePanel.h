#pragma once

#include "Game/Ui/GuildPanel/LetterBoard.h"

class UiGuildMessageListItem : public LetterListItem {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildMessageItem.csb";

    void onInit() override;

private:
    void askToDelete() override;
};

/// The guild's message board. Every member writes; master and vice masters delete.
class UiGuildMessagePanel : public LetterBoardPanel {
protected:
    void bindMembers() override;
    void onShow() override;
    void requestSubmit(const std::string& text) override;
};
