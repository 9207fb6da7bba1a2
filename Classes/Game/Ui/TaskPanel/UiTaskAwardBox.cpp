/*
 * Draws one box of the activity bar as shut, ready to open or received, from the record found for
 * its number. A number without a record leaves picture, effect and value as they were.
 */
#include "Game/Ui/TaskPanel/UiTaskAwardBox.h"

#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/TaskRules.h"

void UiTaskAwardBox::onInit()
{
    bind(imgBox, "img_bg");
    bind(imgPlate, "Image_bg_text");
    bind(nodeEffect, "node_BoxEffect");
    bind(txtValue, "txt_value");
    nodeEffect->setVisible(false);
}

void UiTaskAwardBox::setAwardId(int number)
{
    // Stops a loop left from an earlier ready state; only the ready branch below starts it again.
    gotoFrameAndPause(0);
    if (const DailyAwardBox* box = findDailyBox(number)) {
        const bool isReady = isReached(*box) && !isReceived(*box);
        const char* shut = isReceived(*box) ? "taskBox/MR_Pic_Box_1_Recieved.png" : "taskBox/MR_Pic_Box_1.png";
        showFrame(imgBox, isReady ? "taskBox/MR_Pic_Box_1_Open.png" : shut);
        nodeEffect->setVisible(isReady);
        if (isReady)
            playUiAnimation("animation0", true);
        setText(txtValue, box->activity);
        txtValue->setVisible(true);
    }
    setAwardBoxHide(false);
}

void UiTaskAwardBox::setAwardBoxHide(bool showPicture)
{
    imgBox->setVisible(showPicture);
    imgPlate->setVisible(!showPicture);
}
