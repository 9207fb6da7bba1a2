/*
 * Draws one category of the activity window as two stacked looks, normal and selected. setType
 * fills title and icon of both looks at once, so setSelected only has to switch which is visible.
 * Index 0 is the normal look and 1 the selected one in the icon table and all three arrays, which
 * lets the bool serve as the index. The row must have its type before it is selected, because the
 * icon depends on it.
 */
#include "Game/Ui/ActivityPanel/UiActivityCategoryItem.h"

#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kSignInText = 140; // the window's further categories follow

/// Normal and selected. From 17 on the names tell of the next category; the art has what its own means.
static constexpr const char* kIcons[kActivityCategories][2] = {
    { "activity/FL_Icon_Xinqufuli_Normal.png", "activity/FL_Icon_Xinqufuli_Click.png" },
    { "activity/FL_Icon_Jieridenglu_Normal.png", "activity/FL_Icon_Jieridenglu_Click.png" },
    { "activity/FL_Icon_Zaixianhaoli_Normal.png", "activity/FL_Icon_Zaixianhaoli_Click.png" },
    { "activity/FL_Icon_Chengzhanglibao_Normal.png", "activity/FL_Icon_Chengzhanglibao_Click.png" },
    { "activity/FL_Icon_Chengzhangjijin_Normal.png", "activity/FL_Icon_Chengzhangjijin_Click.png" },
    { "firstChargeGift", "firstChargeGift" },
    { "activity/FL_Icon_Meiribigou_Normal.png", "activity/FL_Icon_Meiribigou_Click.png" },
    { "richongqitian", "richongqitian" },
    { "activity/FL_Icon_Leijizhouchong_Normal.png", "activity/FL_Icon_Leijizhouchong_Click.png" },
    { "activity/FL_Icon_Zhigoulibao_Normal.png", "activity/FL_Icon_Zhigoulibao_Click.png" },
    { "activity/FL_Icon_Zhekoufanshou_Normal.png", "activity/FL_Icon_Zhekoufanshou_Click.png" },
    { "activity/FL_Icon_Youxizhiyou_Normal.png", "activity/FL_Icon_Youxizhiyou_Click.png" },
    { "activity/FL_Icon_Meirichongzhi_Normal.png", "activity/FL_Icon_Meirichongzhi_Click.png" },
    { "activity/FL_Icon_Xiaofeiyouli_Normal.png", "activity/FL_Icon_Xiaofeiyouli_Click.png" },
    { "activity/FL_Icon_Huodongduihuan_Normal.png", "activity/FL_Icon_Huodongduihuan_Click.png" },
    { "activity/FL_Icon_Meiriqiandao_Normal.png", "activity/FL_Icon_Meiriqiandao_Click.png" },
    { "mainPanel/FD_Btn_Interal_Normal.png", "mainPanel/FD_Btn_Interal_Click.png" },
    { "activity/FL_Icon_Qufubutie_Normal.png", "activity/FL_Icon_Qufubutie_Click.png" },
    { "activity/FL_Icon_Huodonggonggao_Normal.png", "activity/FL_Icon_Huodonggonggao_Click.png" },
    { "activity/FL_Icon_Xuyuanyouli_Normal.png", "activity/FL_Icon_Xuyuanyouli_Click.png" },
    { "activity/FL_Icon_Zhouyuetehui_Normal.png", "activity/FL_Icon_Zhouyuetehui_Click.png" },
    { "activity/FL_Icon_Putongshangcheng_Normal.png", "activity/FL_Icon_Putongshangcheng_Click.png" },
};

// Two sources of titles: below kCategorySignIn the config row with id type + 1, so category 0
// reads row 1, and an absent row gives an empty title. From kCategorySignIn on the texts run in
// sequence, 140 for it, 141 for the next; a type past the last category falls back to text 0.
static std::string titleOf(int type)
{
    if (type >= kCategorySignIn)
        return gameText(type < kActivityCategories ? kSignInText + type - kCategorySignIn : 0);
    const auto* row = findConfig<NewActivityTypeConfig>(type + 1);
    return row ? row->title : std::string();
}

void UiActivityCategoryItem::onInit()
{
    bindAll(backgrounds, { "img_normal", "img_selected" });
    bindAll(icons, { "img_icon_normal", "img_icon_selected" });
    bindAll(labels, { "txt_normal", "txt_select" });
    bind(imgTip, "img_tip");
    // Lets each icon take the size of its own picture instead of being stretched to the size in
    // the layout.
    for (engine::ImageView* icon : icons)
        icon->ignoreContentAdaptWithSize(true);
    autoToRootSize();
    setSwallowTouches(false); // the list selects by the slot below
}

void UiActivityCategoryItem::setType(int category)
{
    type = category;
    const std::string title = titleOf(type);
    for (size_t look = 0; look < labels.size(); ++look) {
        setText(labels[look], title);
        // The range check guards the table: a type without a row in it gets an empty frame name.
        showFrame(icons[look], type >= 0 && type < kActivityCategories ? kIcons[type][look] : "");
    }
    // A reused row may still be selected from its former category. This comes after type is set,
    // since setSelected reads it.
    setSelected(false);
}

void UiActivityCategoryItem::setSelected(bool selected)
{
    showOneOf(backgrounds, selected);
    showOneOf(labels, selected);
    // An unknown category passes -1, which matches neither icon, while background and label still
    // switch.
    showOneOf(icons, type >= 0 && type < kActivityCategories ? selected : -1);
}

void UiActivityCategoryItem::setTipsVisible(bool visible) { imgTip->setVisible(visible); }
