#pragma once

#include "Game/Ui/GuildPanel/LetterBoard.h"

class UiNationMessageListItem : public LetterListItem {
public:
    static constexpr const char* kLayout = "ui/nation/nationMessageItem.csb";

private:
    std::string getSenderText() const override;
    void askToDelete() override;
};

/// The nation's message board. Officials write, and delete what their equals and those below them wrote.
class UiNationMessagePanel : public LetterBoardPanel {
public:
    /// Its row fades first, if that is in view.
    void removeLetter(int letterId);

protected:
    void bindMembers() override;
    void onShow() override;
    bool mayWrite() const override;
    void requestSubmit(const std::string& text) override;
    void onRecvGuildLetterAdd() override;
    void onRecvGuildLetterRemove() override;

private:
    bool jumpsToNewest = true; // with the next list
};
