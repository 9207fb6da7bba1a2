/*
 * Keeps a window's bound widgets beside the little state that its answers are handled by: the
 * kind, the selected mail, a copy of the opened one and the ticks. bindMembers fills the pointers
 * before they are used; the two public methods may be called earlier and look for the root node
 * first.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/MailRecords.h"

class UiAwardItem;
class UiMailFightingPage;
class UiMailItem;
class UiMailResourcePage;

/// The mailbox: the mails of one kind on the left, the selected one on the right, as a letter or as a report.
class UiMailPanel : public UiTemplate {
public:
    void onClickedTab(int kind);
    void selectMail(int mailId);

private:
    void loadUiTypeConfiguration() override { setStyle({ .delayNewGuide = true }); }
    void bindMembers() override;
    void bindMailList();
    void bindLetter();
    void adaptExtUiForIPhoneX() override { shiftForNotch("node_top"); }
    void onShow() override;
    // With -1 the next onShow asks for the list again; a mail that is still selected would keep it
    // from doing so.
    void onHide() override { selectedMailId = -1; }

    void onRecieveMailList();
    void onRecieveMailRead(const MailItem& mail);
    void onRecieveMailReward(const S2CCommonAwardResult& answer);
    void onReceiveContentTips();

    void updateInfo();
    void updateMailItem(UiMailItem* row, int mailId);
    void showPage(int kind);
    void hideAllPage();
    void showLetter();

    void onClickedMail(int mailId);
    void takeSelected();
    void deleteSelected();
    void deleteChecked();
    void setEditStatus(bool isEditing);
    void checkAll(bool isTicked);
    void selectAllMails();
    void unSelectAllMails();

    UiTabs* tabs = nullptr;
    std::array<engine::Node*, 4> unreadMarks {}; // by kind
    engine::Node* nodeLeft = nullptr;
    UiList<UiMailItem>* rows = nullptr;
    engine::CheckBox* checkSelectAll = nullptr;
    engine::Widget* btnManage = nullptr;
    engine::Widget* btnCancelManage = nullptr;
    engine::Widget* btnReceiveAll = nullptr;
    engine::Widget* btnDelete = nullptr;

    engine::Node* letterPage = nullptr;
    UiMailFightingPage* fightingPage = nullptr;
    UiMailResourcePage* resourcePage = nullptr;

    std::array<engine::Node*, 2> headers {}; // by kind
    engine::Text* txtTitle = nullptr;
    engine::Text* txtSender = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtExpire = nullptr;
    engine::ScrollView* scrollContent = nullptr;
    RichTextEx* txtContent = nullptr;
    engine::Node* nodeAttachments = nullptr;
    std::array<UiAwardItem*, 3> attachments {};
    std::array<engine::Node*, 3> takenCovers {};
    engine::Widget* btnTake = nullptr;
    engine::Widget* btnTaken = nullptr;

    // The mail of the last accepted read answer. Until the next answer arrives it can differ from
    // the selected one, so compare the ids before relying on it.
    MailItem openedMail {};
    int currentKind = -1;
    // -1 while no mail is selected.
    int selectedMailId = -1;
    bool editMode = false;
    // Ids and not row numbers, so a new sort does not move the ticks to other mails.
    std::vector<int> checkedMailIds;
};
