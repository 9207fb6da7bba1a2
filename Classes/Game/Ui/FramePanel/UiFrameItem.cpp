/*
 * Fills one slot of the hall of fame from the configured honour and the player's celebrity list,
 * and turns touches on it into calls to the panel's tip. The slot index is the key to it all: it
 * counts from 0, while configuration rows and frame pictures are numbered from index + 1. The
 * index must be set before refresh(), which otherwise draws nothing.
 */
#include "Game/Ui/FramePanel/UiFrameItem.h"

#include "Game/Data/AwardTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/FramePanel/UiFramePanel.h"
#include "Game/Ui/Screen.h"

// Indexed by slot: slot 0 has plate 1 to itself, while slots 5 to 9 share plate 4.
static constexpr int kNamePlates[UiFramePanel::kSlots] = { 1, 2, 2, 3, 3, 4, 4, 4, 4, 4 };
static constexpr int kHeldFrame = 0, kVacantFrame = 5;
static constexpr engine::Vec2 kBesideFinger { 10, 10 };

const CelebrityEntry* findCelebrity(int slot)
{
    const auto& all = player().celebrities.celebrities;
    const CelebrityEntry* found = std::ranges::find(all, slot, &CelebrityEntry::slot);
    // An entry whose player id is below 1 counts as vacant, just like a missing entry.
    return found != std::end(all) && found->playerId >= 1 ? found : nullptr;
}

void UiFrameItem::onInit()
{
    auto* area = getWidget<engine::ImageView>("img_bg");
    area->setTouchEnabled(true);
    area->setTouchCallback([this](engine::Widget* touched, engine::TouchPhase phase) { onTouched(touched, phase); });
}

void UiFrameItem::refresh()
{
    // The range test also keeps kNamePlates below within its bounds; an unset index of -1 fails
    // it.
    const auto* honour
        = itemIndex >= 0 && itemIndex < UiFramePanel::kSlots ? findConfig<CelebrityConfig>(itemIndex + 1) : nullptr;
    if (!honour)
        return;
    setText(getWidget<engine::BitmapText>("fnt_title"), honour->name);
    setText(getWidget<engine::Text>("txt_coin"), formatted("%d ~ %d", honour->awardCount1, honour->awardCount2));
    const CelebrityEntry* holder = findCelebrity(itemIndex);
    gotoFrameAndPause(holder ? kHeldFrame : kVacantFrame);
    if (holder) {
        setText(getWidget<engine::Text>("txt_playername"), holder->name);
        showPortrait(getWidget<engine::ImageView>("img_player"), holder->portraitId);
    }
    showPicture("img_frame", formatted("halfOfFrame/MRT_Bg_TouXiang_%d.png", itemIndex + 1));
    showPicture("img_name_bg", formatted("halfOfFrame/MRT_Bg_Name_%d.png", kNamePlates[itemIndex]));
}

void UiFrameItem::showPicture(std::string_view name, const std::string& frame)
{
    auto* image = getWidget<engine::ImageView>(name);
    showFrame(image, frame);
    image->ignoreContentAdaptWithSize(true);
}

void UiFrameItem::onTouched(const engine::Widget* area, engine::TouchPhase phase) const
{
    auto* hall = findOpenPanel<UiFramePanel>();
    // Moving the finger leaves the tip where it first appeared. Each phase other than Began and
    // Moved hides it.
    if (!hall || phase == engine::TouchPhase::Moved)
        return;
    if (phase == engine::TouchPhase::Began)
        hall->showTip(itemIndex, area->getTouchBeganPosition() + kBesideFinger);
    else
        hall->hideTip();
}
