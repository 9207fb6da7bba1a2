/*
 * Presents one kind of convoy to choose, filled from its config row. setType() writes the
 * pictures, the reward ranges and the cost, and keeps the kind, which a touch hands to the
 * callback. setStatus() changes only the animation and can be called apart from it.
 */
#include "Game/Ui/ConvoyPanel/UiConvoySelectItem.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"

static constexpr int kAssureFormat = 499, kDefenseFormat = 498;
static constexpr const char* kBackgrounds[] = { "convoy/YL_Bg_Normal.png", "convoy/YL_Bg_Gold.png" }; // by style

static std::string rangeText(int least, int most) { return formatted("%s-%s", shortAmount(least), shortAmount(most)); }

void UiConvoySelectItem::onInit()
{
    bindAll(imgYields, "img_award_icon_%d");
    bindTouchArea("layout_touch", [this] { callCopy(onClick, kind); });
}

void UiConvoySelectItem::setType(int newKind)
{
    const auto* task = findConfig<ConvoyTaskConfig>(newKind);
    // An unknown kind changes nothing, so a touch goes on reporting the former one, or -1 if none
    // was ever set.
    if (!task)
        return;
    kind = newKind;
    const auto write = [this](const char* name, const TextValue& value, bool isShown = true) {
        auto* label = getWidget<engine::Text>(name);
        setText(label, value);
        // Set both ways, so a label hidden for a kind without defence or cost returns when the
        // next kind has one.
        label->setVisible(isShown);
    };
    setText(getWidget<engine::BitmapText>("fnt_title"), task->name);
    // A style for which the table yields no picture keeps the present background.
    if (const std::string_view background = PictureTable(kBackgrounds)[task->style]; !background.empty())
        showFrame(getWidget<engine::ImageView>("img_convoy_car_bg"), background);
    showFrame(getWidget<engine::ImageView>("img_icon"), task->carIcon);
    showYieldIcons(imgYields, *task);
    write("txt_award_value_0", rangeText(task->awardCount1, task->awardCount2));
    write("txt_award_value_1", rangeText(task->exploit1, task->exploit2));
    write("txt_assure", formatText(kAssureFormat, task->assure));
    write("txt_defense", formatText(kDefenseFormat, task->defense), task->defense > 0);
    write("txt_gold_consume", task->consume, task->consume > 0);
}

void UiConvoySelectItem::setStatus(int status)
{
    // The animations count from 0: status 1 plays animation0 and status 2 animation1. Any other
    // status rests at frame 0.
    if (status == 1 || status == 2)
        playUiAnimation(status == 1 ? "animation0" : "animation1", true);
    else
        gotoFrameAndPause(0);
}
