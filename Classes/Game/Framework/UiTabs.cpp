/*
 * Makes a row of tabs out of named widgets. A click just reports the tab's number to the action;
 * the choice shows once somebody calls select() or selectCaption(), and select() builds on the
 * latter.
 */
#include "Game/Framework/UiTabs.h"

#include "Game/Framework/UiBinding.h"
#include "engine/widget/Widget.h"

void UiBinding::bindTabs(UiTabs*& member, const UiNames& names, const std::function<void(int)>& action)
{
    std::vector<engine::Widget*> buttons;
    // A pattern is followed until a number has no widget, but tab 0 is bound without that test. A
    // list of names ends at its first empty one.
    for (int tab = 0; names.isPattern() ? tab == 0 || findWidget(names[tab]) : !names[tab].empty(); ++tab)
        buttons.push_back(bindClick(names[tab], [action, tab] { action(tab); }));
    hold(member, keep(engine::make<UiTabs>(std::move(buttons))));
}

bool UiTabs::init(std::vector<engine::Widget*> tabs)
{
    buttons = std::move(tabs);
    selectCaption(-1);
    return true;
}

void UiTabs::select(int tab)
{
    selectCaption(tab);
    for (int i = 0; i < getCount(); ++i)
        buttons[i]->setEnabled(i != tab);
}

void UiTabs::selectCaption(int tab)
{
    static constexpr std::pair<const char*, bool> kCaptions[]
        = { { "txt_normal", false }, { "img_normal", false }, { "txt_select", true }, { "img_select", true } };
    selected = tab;
    for (int i = 0; i < getCount(); ++i) {
        for (const auto& [name, whenChosen] : kCaptions) {
            // A button may lack any of the four captions.
            if (engine::Node* caption = buttons[i]->findByName(name))
                caption->setVisible(whenChosen == (i == tab));
        }
    }
}

engine::Widget* UiTabs::getButton(int tab) const { return tab >= 0 && tab < getCount() ? buttons[tab] : nullptr; }
