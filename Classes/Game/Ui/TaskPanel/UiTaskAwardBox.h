#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A box on the activity bar: what it needs, and whether it is ready.
class UiTaskAwardBox : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/task/taskAwardBox.csb";

    void onInit() override;
    void setAwardId(int number); // from 1
    /// The box has two looks: its plate, or with `true` its picture.
    void setAwardBoxHide(bool showPicture);

private:
    engine::ImageView* imgBox = nullptr;
    engine::Node* imgPlate = nullptr;
    engine::Node* nodeEffect = nullptr;
    engine::Text* txtValue = nullptr;
};
