#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/GuildRecords.h"

// What the message boards of guild and nation share. The handler holds the letters of whichever list came last.

inline constexpr int kDeleteLetterText = 904;

/// Null beyond the list, and for an empty place in it.
const GuildLetterEntry* findLetter(int index);

class LetterListItem : public UiComponent {
public:
    void onInit() override;
    void refreshUi(int index);

protected:
    virtual std::string getSenderText() const;
    virtual void askToDelete() = 0;

    GuildLetterEntry letter { .letterId = -1 };
    engine::Widget* btnDelete = nullptr;

private:
    engine::Text* txtSender = nullptr;
    engine::Text* txtLetter = nullptr;
    engine::Text* txtTime = nullptr;
    engine::ImageView* imgHead = nullptr;
};

class LetterBoardPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    /// The input and its button, the close button, and a list of such rows.
    template <class Row> void bindBoard()
    {
        UiList<Row>* list = nullptr;
        bindList(list, "list_view", [](Row* row, int index) { row->refreshUi(index); },
            { .gradual = true, .emptyNote = "node_blank_page" });
        bindAround(list);
    }
    /// Else the list stays where it is.
    void showLetters(bool jumpToNewest);
    UiComponent* findLetterRow(int letterId) const; // null while it is out of view
    /// Of a text that the board takes.
    virtual void requestSubmit(const std::string& text) = 0;
    /// Tells the player why not.
    virtual bool mayWrite() const { return true; }

    virtual void onRecvGuildLetterAdd();
    virtual void onRecvGuildLetterRemove();

private:
    void bindAround(UiListViewAutoCache* list);
    void submit();

    UiListViewAutoCache* rows = nullptr;
    engine::EditBox* editLetter = nullptr;
};
