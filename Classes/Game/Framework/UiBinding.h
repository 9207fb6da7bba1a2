#pragma once

#include "Game/Runtime/MessageCenter.h"
#include "engine/Forward.h"
#include "engine/scene/Node.h"

#include <array>
#include <functional>
#include <string_view>
#include <vector>

class RichTextEx;
class UiComponent;
template <class Row> class UiList;
class UiListViewAutoCache;
class UiPages;
class UiStepper;
class UiTabs;

inline constexpr int kClickSound = 1100;
inline constexpr int kNoSound = 0;

/// The names of alike widgets: a pattern with their number, "item_%d", or each by itself, in braces or in a table.
class UiNames {
public:
    explicit(false) UiNames(const char* numbered)
        : pattern(numbered)
    {
    }
    UiNames(std::initializer_list<const char*> each)
        : names(each)
    {
    }
    template <size_t N>
    explicit(false) UiNames(const char* const (&table)[N])
        : names(table, table + N)
    {
    }
    std::string operator[](int number) const; // empty beyond a list's end
    bool isPattern() const { return pattern; }

private:
    const char* pattern = nullptr;
    std::vector<const char*> names;
};

struct UiListOptions {
    bool gradual = false; // the rows are made one by one, every 0.1 s, and fade in
    float touchScale = 1; // of a pressed row
    const char* emptyNote = nullptr; // the widget that shows while there is no entry
};

/// What panels, rows and bound parts share: finding the widgets of their layout by name, and hearing the bus.
/// STYLE.md has an example of every word.
///
/// A name that the layout lacks, or that stands for another kind of widget, is reported once. The code gets a widget
/// all the same, one that nobody sees, so that it never has to ask. Whatever is bound lives as long as the layout.
/// A word that takes a member first sets it, and a panel's members become null when its layout has gone; what a word
/// returns is for use on the spot.
class UiBinding {
protected:
    ~UiBinding() = default;

    // --- Widgets

    template <class T> void bind(T*& member, std::string_view name) { hold(member, getWidget<T>(name)); }
    /// For widgets that some layouts don't have: null then.
    template <class T> void bindOptional(T*& member, std::string_view name) { hold(member, findWidget<T>(name)); }
    template <class T, size_t N> void bindAll(std::array<T*, N>& members, const UiNames& names, int first = 0)
    {
        for (T*& member : members)
            bind(member, names[first++]);
    }
    template <class T = engine::Node> T* getWidget(std::string_view name)
    {
        if (T* widget = findWidget<T>(name))
            return widget;
        reportMissing(name);
        return keep(T::create());
    }
    template <class T = engine::Node> T* findWidget(std::string_view name) const
    {
        engine::Node* root = getBindingRoot();
        return root ? root->find<T>(name) : nullptr;
    }
    /// A label with markup in the place of the layout's plain text, with its look.
    RichTextEx* bindRichText(std::string_view name, bool multiLine = false);
    void bindRichText(RichTextEx*& member, std::string_view name, bool multiLine = false);
    /// An edit box in the place of the layout's text field.
    engine::EditBox* bindEditBox(std::string_view name);
    void bindEditBox(engine::EditBox*& member, std::string_view name);

    // --- Touches. The sound plays before the action runs.

    engine::Widget* bindClick(std::string_view name, std::function<void()> action, int sound = kClickSound);
    void bindClick(engine::Widget* widget, std::function<void()> action, int sound = kClickSound);
    template <class T>
    void bindClick(T*& member, std::string_view name, std::function<void()> action, int sound = kClickSound)
    {
        bind(member, name);
        bindClick(member, std::move(action), sound);
    }
    /// The action is told the button's place in the array.
    template <class T, size_t N>
    void bindClicks(
        std::array<T*, N>& members, const UiNames& names, const std::function<void(int)>& action, int first = 0)
    {
        for (int i = 0; i < static_cast<int>(N); ++i)
            bindClick(members[i], names[first + i], [action, i] { action(i); });
    }
    /// The touch area of a cell: what lies below feels the finger too, so that a list scrolls under it, and a finger
    /// that moves makes no click. With a sound it serves a button in a row.
    engine::Widget* bindTouchArea(std::string_view name, std::function<void()> action, int sound = kNoSound);
    template <class T>
    void bindTouchArea(T*& member, std::string_view name, std::function<void()> action, int sound = kNoSound)
    {
        bind(member, name);
        bindTouchArea(name, std::move(action), sound);
    }
    /// For what goes at the first touch.
    void bindTouchBegan(std::string_view name, std::function<void()> action);
    /// Repeats the action while the button is held: after a second, five times a second. A tap needs its bindClick().
    void bindHold(std::string_view name, std::function<void()> action);
    void bindCheckBox(engine::CheckBox*& member, std::string_view name, std::function<void(bool isTicked)> action,
        int sound = kNoSound);

    // --- Parts and cells, on one of the layout's nodes

    template <class Part> Part* bindPart(std::string_view name, const std::string& layout = Part::kLayout)
    {
        return keep(Part::template make<Part>(getWidget(name), layout));
    }
    template <class Part> void bindPart(Part*& member, std::string_view name, const std::string& layout = Part::kLayout)
    {
        hold(member, bindPart<Part>(name, layout));
    }
    template <class Part, size_t N>
    void bindParts(
        std::array<Part*, N>& members, const UiNames& names, int first = 0, const std::string& layout = Part::kLayout)
    {
        for (Part*& member : members)
            bindPart(member, names[first++], layout);
    }

    // --- Each with a header of its own, which tells the rest

    /// UiList.h. A list view whose few rows are used again and again; its child in the layout tells how large one is.
    template <class Row, class Fill>
    void bindList(UiList<Row>*& member, std::string_view name, Fill fill, const UiListOptions& options = {})
    {
        hold(member, keep(UiList<Row>::create(std::move(fill))));
        attachList(member, name, options);
    }
    /// The same where each row has an array `cells`, one entry in each; those beyond the last entry hide.
    template <class Row, class Fill>
    void bindGrid(UiList<Row>*& member, std::string_view name, Fill fill, const UiListOptions& options = {})
    {
        hold(member, keep(UiList<Row>::createGrid(std::move(fill))));
        attachList(member, name, options);
    }
    /// UiTabs.h. A tap only tells the action, which calls select() unless it refuses. A pattern counts from 0.
    void bindTabs(UiTabs*& member, const UiNames& names, const std::function<void(int tab)>& action);
    /// UiPages.h. The node under which pages are made when they are first shown.
    void bindPages(UiPages*& member, std::string_view name);
    /// UiStepper.h. A count chosen with a slider and two buttons; the action hears what the player changes.
    void bindStepper(UiStepper*& member, std::string_view slider, std::string_view minus, std::string_view plus,
        std::function<void(int value)> action);

    // --- The bus. A panel hears until it is hidden, a row or a part until its panel closes. Of two handlers for one
    // message the first stays. A handler is a member function or a lambda, and takes nothing, `const Record*`, or
    // `const Record&`; the last is not called for a message without a record.

    template <class Payload, class Handler> void observe(Message<Payload> message, Handler handler)
    {
        hear<Payload>(std::array { message }, handler, HeardAs::News);
    }
    /// Several messages: they bring the same record, or the handler takes nothing.
    template <class Payload, class Handler>
    void observe(std::initializer_list<Message<Payload>> messages, Handler handler)
    {
        hear<Payload>(messages, handler, HeardAs::News);
    }
    template <class Handler> void observe(std::initializer_list<int> messages, Handler handler)
    {
        hear<void>(messages, handler, HeardAs::News);
    }
    /// The answer to a request: it ends the wait, then the handler runs.
    template <class Payload, class Handler> void observeAnswer(Message<Payload> message, Handler handler)
    {
        hear<Payload>(std::array { message }, handler, HeardAs::Answer);
    }
    template <class Payload, class Handler>
    void observeAnswer(std::initializer_list<Message<Payload>> messages, Handler handler)
    {
        hear<Payload>(messages, handler, HeardAs::Answer);
    }
    template <class Handler> void observeAnswer(std::initializer_list<int> messages, Handler handler)
    {
        hear<void>(messages, handler, HeardAs::Answer);
    }
    void observeAnswer(int message) { listen(message, nullptr, HeardAs::Answer); }
    /// Now, and at each tick of the clock.
    template <class Handler> void everySecond(Handler handler) { followClock(hearing<void>(bound(handler))); }
    void stopObserving();

    // --- For the three base classes, and for helpers of a feature's own

    /// The root of the layout in which names are looked up; null while none is loaded.
    virtual engine::Node* getBindingRoot() const = 0;
    virtual const std::string& getBindingFile() const = 0;
    virtual engine::Ref* getBindingOwner() = 0; // this object, as the bus knows it
    /// A pointer into the layout was put at this address.
    virtual void onBound(void* /*pointer*/, void (* /*clear*/)(void*)) { }

    /// Until the layout goes.
    template <class T> T* keep(T* object)
    {
        kept.emplace_back(object);
        return object;
    }
    /// Sets a member to something that goes with the layout.
    template <class T> void hold(T*& member, std::type_identity_t<T*> object)
    {
        member = object;
        onBound(&member, [](void* pointer) { *static_cast<T**>(pointer) = nullptr; });
    }
    std::vector<engine::RefPtr<engine::Ref>> takeKept() { return std::exchange(kept, {}); }

private:
    using Hearing = MessageObserver::Handler;

    template <class Function> static Function bound(Function function) { return function; }
    template <class Owner, class Function> auto bound(Function Owner::* method)
    {
        return std::bind_front(method, static_cast<Owner*>(getBindingOwner()));
    }
    enum class HeardAs { News, Answer };
    template <class Payload, class Messages, class Handler>
    void hear(const Messages& messages, Handler handler, HeardAs kind)
    {
        for (const int message : messages)
            listen(message, hearing<Payload>(bound(handler)), kind);
    }
    void listen(int message, Hearing handler, HeardAs kind);
    void followClock(const Hearing& handler);

    void reportMissing(std::string_view name) const; // logs it once
    void attachList(UiListViewAutoCache* rows, std::string_view name, const UiListOptions& options);

    std::vector<engine::RefPtr<engine::Ref>> kept; // parts and lists, and stand-ins for what the layout lacks
};

/// Called with "file: no widget name" whenever a layout lacks one; tests collect them. Null takes it back.
void setMissingWidgetObserver(std::function<void(const std::string& report)> observer);
