#pragma once

#include "Game/Framework/UiTemplate.h"

#include <array>

class UiGameStartQuestionHero;

/// A narrator asks the new player some questions; each is answered by choosing one of four heroes. Nothing depends on
/// the answers.
class UiGameStartQuestion : public UiTemplate {
public:
    UiGameStartQuestion();
    ~UiGameStartQuestion() override;

    void showBeiginQuestion();
    void enTouchHeroItem(int);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onTouch();
    void refreshPanel();
    void showChoices();
    void say(int problemId);
    void onAnswerResult();

    engine::Text* txtQuestion = nullptr;
    engine::Widget* touchArea = nullptr; // between the questions
    std::array<UiGameStartQuestionHero*, 4> choices {};
    int question = 1;
};
