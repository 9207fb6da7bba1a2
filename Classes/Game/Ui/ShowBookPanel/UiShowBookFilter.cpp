/*
 * Works a filter's button and pop-up. Choosing an entry closes the pop-up, moves the mark and
 * tells the page only when the value differs. A touch on the screen has to be reported before the
 * button's click, since toggle relies on what onScreenTouched noted.
 */
#include "Game/Ui/ShowBookPanel/UiShowBookFilter.h"

#include "Game/Ui/Screen.h"

static constexpr engine::Size kEntrySize { 145, 35 };

UiShowBookFilter* UiShowBookFilter::create(engine::Node* page, const Look& look, std::function<void()> onChanged)
{
    auto* filter = make<UiShowBookFilter>(page, "");
    filter->bindFilter(look);
    // Set after bindFilter, whose first setValue therefore calls nobody while the filter is still
    // being made.
    filter->onChanged = std::move(onChanged);
    return filter;
}

void UiShowBookFilter::bindFilter(const Look& look)
{
    bind(popUp, look.popUp);
    bind(mark, look.mark);
    bind(caption, look.caption);
    bindClick(look.button, [this] { toggle(); }, look.buttonSound);
    firstValue = look.firstValue;
    const int count = static_cast<int>(look.entries.size());
    for (int place = 0; place < count; ++place)
        bindClick(entries.emplace_back(), look.entries[place], [this, place] {
            entries[place]->setContentSize(kEntrySize);
            setValue(firstValue + place, true);
        });
    // Starts on the last entry: firstValue 1 with five entries gives 1 + 5 - 1 = 5.
    setValue(firstValue + count - 1, true);
}

void UiShowBookFilter::setValue(int chosen, bool updateCaption)
{
    if (chosen < firstValue || chosen >= firstValue + std::ssize(entries))
        return;
    const engine::Text* entry = entries[chosen - firstValue];
    if (updateCaption)
        setText(caption, entry->getString());
    popUp->setVisible(false);
    mark->setPosition(entry->getPosition());
    if (std::exchange(value, chosen) != chosen && onChanged)
        onChanged();
}

void UiShowBookFilter::takeTurnsWith(UiShowBookFilter* other)
{
    rival = other;
    other->rival = this;
}

void UiShowBookFilter::toggle()
{
    if (rival)
        rival->popUp->setVisible(false);
    // A touch on the button while the pop-up is open sets wasOpenAtTouch; the click then finds
    // true, clears it and leaves the pop-up closed. When it finds false, a closed pop-up opens.
    popUp->setVisible(!std::exchange(wasOpenAtTouch, false) && !popUp->isVisible());
}

void UiShowBookFilter::onScreenTouched(engine::Vec2 worldPoint)
{
    wasOpenAtTouch = popUp->isVisible();
    if (!HelperUtils::getNodeWorldRect(popUp).containsPoint(worldPoint))
        popUp->setVisible(false);
}
