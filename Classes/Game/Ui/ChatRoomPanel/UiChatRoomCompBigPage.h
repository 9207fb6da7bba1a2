#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/ChatRoomPanel/ChatTargets.h"
#include "Game/Ui/ChatRoomPanel/UiChatPrivateTargetListItem.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomMessageListItem.h"
#include "engine/widget/TextInputs.h"

class UiChatRoomCompOperatePanel;

/// The whole chat: four channels, their messages, the input with its faces, and the partner of a private talk.
class UiChatRoomCompBigPage : public UiBindComponent, public engine::EditBox::Delegate {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomBigPage.csb";

    ~UiChatRoomCompBigPage() override;
    void onInit() override;
    void onShow() override;
    void onHide() override;
    bool isInView() const { return boundNode && boundNode->isVisible(); }

    // The messages
    void setChannel(int chosen); // a number that is none counts as the world
    void refresh();
    void onAddRefreshList();
    void showOperatePanel(int row, bool show);
    void onHideOperatePanel() { showOperatePanel(-1, false); }
    void onTopTouchEvent(const engine::Vec2& place);

    // The input. It takes texts only; the recorder's part is there for a layout that offers more.
    void buildEmojiList();
    void addInputTestAt(const std::string& name);
    void onTimerSec();
    void setVoiceMode(bool) { onlyMessageMode(); }
    void onlyMessageMode();
    void hideVoicePictures();
    void sendRecordVoice();
    void onVoiceTooShort();
    void editBoxEditingDidBegin(engine::EditBox*) override;
    void editBoxTextChanged(engine::EditBox*, const std::string& text) override;
    void editBoxEditingDidEnd(engine::EditBox*) override;
    void editBoxReturn(engine::EditBox* box) override { editBoxEditingDidEnd(box); }

    // The partner
    void setPrivateChat(int playerId, int camp, const std::string& name, bool store);
    void clickPrivateChatItemEvent(int playerId, const std::string& name, bool store);
    void buildChatList();
    void setPrivateChatTargetsShow(bool fold);
    void focusPrivateChatTarget();

private:
    struct Tab {
        engine::Widget* area = nullptr;
        engine::Node* normal = nullptr;
        engine::Node* selected = nullptr;
    };

    void bindMessages();
    void bindInput();
    void bindPartner();
    float removeForgottenRows();
    void showMessages();
    void scrollToNewest();
    void onRowClicked(const UiChatRoomMessageListItem* row);
    void onOutsideClicked() const;
    void showPartner();
    void foldTargetsSoon();
    int sendChannel() const;
    int refusalOfInput() const;
    void sendInput();
    void addFace(const std::string& code);
    void onRecorded(bool isLimit, float seconds);

    std::array<Tab, 4> tabs {};
    engine::Widget* background = nullptr;
    engine::ListView* messageList = nullptr;
    engine::Widget* menuShade = nullptr;
    UiChatRoomCompOperatePanel* menu = nullptr;
    engine::RefPtr<UiChatRoomMessageListItemCache> rowPool;
    std::vector<UiChatRoomMessageListItem*> rows; // the oldest first
    int channel = -1; // until the page first opens
    int menuRow = -1;
    bool isFollowing = false; // if the list moves by itself, it is on its way to the newest, and was not thrown

    engine::WeakPtr<engine::EditBox> input;
    engine::Node* imgPreview = nullptr;
    engine::Text* txtPreview = nullptr;
    engine::Widget* btnFaces = nullptr;
    engine::Node* facePicker = nullptr;
    engine::ScrollView* faces = nullptr;
    float coolDown = 0; // seconds
    int lastEditTime = 0; // of the server
    int recordedSeconds = 0;
    bool isRecorded = false;

    engine::Node* partnerBar = nullptr;
    engine::Text* txtPartner = nullptr;
    engine::Text* txtInputPartner = nullptr;
    engine::Node* txtChoosePartner = nullptr;
    engine::ImageView* imgFoldArrow = nullptr;
    engine::Widget* targetBox = nullptr;
    engine::ListView* targetList = nullptr;
    engine::RefPtr<UiChatPrivateTargetListItemCache> targetPool;
    std::vector<UiChatPrivateTargetListItem*> targetRows;
    ChatPrivateTarget partner;
};
