/*
 * Runs the common message box as a stack of questions with the last one on view. The
 * showMessageBox functions build a Question and give it to ask(), which puts it on top and has
 * openFor() open the panel anew. A button leads to answer(), which removes the question, calls
 * back, and then brings up the one beneath or leaves the box closed. Closing clears `questions`,
 * so the list is moved out of the member before each close and put back afterwards.
 */
#include "Game/Ui/Common/Boxes/UiMessageBoxPanel.h"

#include "Game/Data/Columns.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiMessageBoxPanel> kRegistration(kUiMessageBoxPanel);

static constexpr int kTakeUpDutyText = 705;

// Frames of the layout, which places the buttons.
static constexpr int kTwoButtonsFrame = 0;
static constexpr int kOneButtonFrame = 5;

void UiMessageBoxPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiMessageBoxPanel::bindMembers()
{
    bindClick(btnSure, "btn_sure", [this] { onClickSure(); });
    bindClick(btnCancel, "btn_cancel", [this] { onClickCancel(); });
    bind(txtMessage, "txt_msgBox");
    bind(txtSure, "txt_btn_right");
    bind(txtCancel, "txt_btn_left");
}

/// The second tap on what lay here before is no answer.
void UiMessageBoxPanel::onShow()
{
    static constexpr float kFirstLook = 0.25f;
    const auto hear = [this](bool on) {
        for (engine::Widget* button : { btnSure, btnCancel })
            button->setTouchEnabled(on);
    };
    hear(false);
    performDelay(kFirstLook, [hear] { hear(true); });
}

/// Whoever opens the box by its number alone fills it afterwards.
UiMessageBoxPanel::Question& UiMessageBoxPanel::shown()
{
    return questions.empty() ? questions.emplace_back() : questions.back();
}

void UiMessageBoxPanel::updateMessageBoxUi()
{
    const Question& question = shown();
    // Type 0 shows the sure button alone at frame 5, type 1 both buttons at frame 0. Other types
    // show no button and keep the frame.
    const bool hasChoice = question.request.type == 1;
    btnSure->setVisible(question.request.type == 0 || hasChoice);
    btnCancel->setVisible(hasChoice);
    if (btnSure->isVisible())
        gotoFrameAndPause(hasChoice ? kTwoButtonsFrame : kOneButtonFrame);
    if (!question.text.empty())
        setBoxText(txtMessage, question.text);
    txtSure->setString(question.sureText);
    txtCancel->setString(question.cancelText);
}

void UiMessageBoxPanel::refreshContent(const MessageBoxType* request)
{
    shown().request = *request;
    if (request->textId > 0)
        setContentTextById(request->textId);
    // Last, because it draws from the question that was changed above.
    updateMessageBoxUi();
}

// Only texts looked up by number pass through here; those given as strings are shown as they come.
static std::string textById(int textId) { return replaceEscapes(gameText(textId), "\n"); }

void UiMessageBoxPanel::setContentTextById(int textId) { setContentText(textById(textId).c_str()); }
// These setters write to the question as well as to the label, so the words are still there when
// it is drawn again.
void UiMessageBoxPanel::setContentText(const char* text) { setBoxText(txtMessage, shown().text = text); }
void UiMessageBoxPanel::setOKBtnText(const char* text) { txtSure->setString(shown().sureText = text); }
void UiMessageBoxPanel::setCancelBtnText(const char* text) { txtCancel->setString(shown().cancelText = text); }

bool UiMessageBoxPanel::ask(Question question)
{
    std::vector<Question> asked = std::exchange(questions, {});
    // What comes again is read once, and what was to follow its answer still does.
    if (const auto same = std::ranges::find(asked, question.text, &Question::text); same != asked.end()) {
        // Asking A again while A and B wait gives B, A. If the new A has no callback it takes over
        // the old one; otherwise the old one is dropped unheard.
        if (!question.onAnswer)
            question.onAnswer = std::move(same->onAnswer);
        asked.erase(same);
    }
    asked.push_back(std::move(question));
    return openFor(std::move(asked));
}

/// Anew for each question: a finger that is down on a button of the last one must not answer the next.
bool UiMessageBoxPanel::openFor(std::vector<Question> asked)
{
    if (getRootNode())
        close();
    // Filled before the panel opens, because showing it draws the last question.
    questions = std::move(asked);
    if (!questions.empty() && openPanel(kUiMessageBoxPanel))
        return true;
    // When the box can't open, the waiting questions go too, without an answer. An empty list also
    // ends here, with the box closed.
    questions.clear();
    return false;
}

void UiMessageBoxPanel::answer(message_box_event event)
{
    const engine::Node* layout = getRootNode();
    // Moved out before pop_back() destroys the question. The callback runs with the question
    // already gone, so it may ask a new one.
    const MessageBoxCallback callback = std::move(shown().onAnswer);
    questions.pop_back();
    if (callback)
        callback(this, event);
    // With A and B waiting, an answer to B opens the box again for A. The old root is only
    // compared, not used, as the callback may have destroyed it.
    if (getRootNode() == layout) // else the answer has led to the next question, or has closed the box
        openFor(std::exchange(questions, {}));
}

void UiMessageBoxPanel::autoCloseSelf()
{
    // Closing this way answers nothing: onHide() and onClose() drop the questions with their
    // callbacks.
    if (UiTemplate* box = UiManager::getInstance()->getUi(kUiMessageBoxPanel))
        box->closeWithAniamtionIfPosssible();
}

static UiMessageBoxPanel* ask(UiMessageBoxPanel::Question question)
{
    auto* box = UiManager::getInstance()->getUi<UiMessageBoxPanel>(kUiMessageBoxPanel);
    return box && box->ask(std::move(question)) ? box : nullptr;
}

UiMessageBoxPanel* showMessageBox(int type, int textId, void* data, const MessageBoxCallback& callback)
{
    // Without a text id the text is empty, and the label keeps what it says.
    return ask({ .request = { type, textId, data }, .text = textId > 0 ? textById(textId) : "", .onAnswer = callback });
}

UiMessageBoxPanel* showMessageBoxWithText(int type, const std::string& text, const MessageBoxCallback& callback)
{
    // The members left out are zero: no text id and no data.
    return ask({ .request = { type }, .text = text, .onAnswer = callback });
}

UiMessageBoxPanel* showMessageBoxWithTextDQ(int type, const std::string& text, const MessageBoxCallback& callback)
{
    return ask({ .request = { type }, .text = text, .sureText = gameText(kTakeUpDutyText), .onAnswer = callback });
}
