#pragma once

#include "Game/Framework/ShareManager.h"
#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
struct S2CProblemAnswerResult;

/// One question of a villager's quiz, with four answers to choose from.
class UiQuestionPanel : public UiTemplate, public ShareDelegate {
public:
    void onShareResult(int result) override;

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene }); }
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void onClose() override;

    void choose(int option); // -1 for none
    void submit();
    void seekHelp();
    void saveSharePicture(const std::string& path);
    void onRevQuestionResponse()
    {
        choose(-1);
        refresh();
    }
    void onRevQuestionResult(const S2CProblemAnswerResult& result);

    UiTabs* options = nullptr;
    std::array<engine::Node*, 4> marks {};
    std::array<engine::Text*, 4> optionTexts {};
    std::array<engine::Text*, 4> sharedOptionTexts {};
    std::array<engine::Text*, 2> questionTexts {}; // on the screen, and in the shared picture
    engine::Widget* btnSubmit = nullptr;
};

/// The right answer and what the player has won, and the way to the next question.
class UiQuestionSuccessPanel : public UiTemplate {
public:
    void setAwards(const S2CProblemAnswerResult& result);

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene }); }
    void bindMembers() override;
    void onShow() override;
    void showQuestion();
    void onRevQuestionResult();

    engine::Text* txtTitle = nullptr;
    engine::Text* txtQuestion = nullptr;
    engine::Text* txtAnswer = nullptr;
    engine::Widget* btnContinue = nullptr;
    engine::Widget* btnFinish = nullptr;
    std::array<UiAwardItem*, 3> awards {};
};
