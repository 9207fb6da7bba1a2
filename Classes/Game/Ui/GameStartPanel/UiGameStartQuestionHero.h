/*
 * Declares a selectable hero and the message that announces a choice. The panel calls
 * updateItemInfo before showing it, which stores the index that the message later carries.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/Message.h"
#include "engine/Forward.h"

inline constexpr Message<int> kHeroAnswered { 573 }; // the choice

/// One of the four heroes that answer a question.
class UiGameStartQuestionHero : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/gameStartCG/gameStartQuestionHero.csb";
    void onInit() override;
    void updateItemInfo(int problemId, int index);
    void selectItem(bool pressed);
    void setTouchStatus(bool enabled);
    void showRightInfo(bool visible);

private:
    void onClicked();

    engine::Text* txtName = nullptr;
    engine::ImageView* imgHero = nullptr;
    engine::Widget* rightMark = nullptr;
    engine::Widget* touchArea = nullptr;
    // Both numbers are -1 until a question has been filled in.
    int heroType = -1;
    int choice = -1;
};
