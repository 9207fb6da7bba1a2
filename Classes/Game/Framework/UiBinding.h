#pragma once

#include "Game/Runtime/MessageCenter.h"
#include "engine/scene/Node.h"

#include <functional>
#include <string_view>
#include <vector>

class RichTextEx;
class UiComponent;
class UiListViewAutoCache;

namespace engine {
class Widget;
}

inline constexpr int kClickSound = 1100;
inline constexpr int kNoSound = 0;

/// What panels, rows and bound parts share: finding the widgets of their layout by name, and hearing the bus.
/// A name that the layout lacks, or that stands for another kind of widget, is reported once. The code gets a widget
/// all the same, one that nobody sees, so that it never has to ask.
class UiBinding {
protected:
    ~UiBinding() = default;

    template <class T> void bind(T*& member, std::string_view name)
    {
        member = findWidget<T>(name);
        if (member)
            return;
        reportMissing(name);
        member = keep(T::create());
    }
    /// For widgets that some layouts don't have: null then.
    template <class T> void bindOptional(T*& member, std::string_view name) { member = findWidget<T>(name); }
    /// A label with markup in the place of the layout's plain text, with its look.
    RichTextEx* bindRichText(std::string_view name, bool multiLine = false);
    template <class T> T* findWidget(std::string_view name) const
    {
        engine::Node* root = getBindingRoot();
        return root ? root->find<T>(name) : nullptr;
    }

    /// The sound plays before the action runs.
    engine::Widget* bindClick(std::string_view name, std::function<void()> action, int sound = kClickSound);
    void bindClick(engine::Widget* widget, std::function<void()> action, int sound = kClickSound);

    /// The touch area of a cell: what lies below feels the finger too, so that a list scrolls under it, and a finger
    /// that moves makes no click. Without a sound.
    engine::Widget* bindTouchArea(std::string_view name, std::function<void()> action);

    /// For what goes at the first touch.
    void bindTouchBegan(std::string_view name, std::function<void()> action);

    /// A part or a cell on one of the layout's nodes: award = bindPart<UiAwardItem>("award_0");
    /// It lives as long as the layout, so that a plain pointer will do.
    template <class Part> Part* bindPart(std::string_view name, const std::string& layout = Part::kLayout)
    {
        engine::Node* node = nullptr;
        bind(node, name);
        return keep(Part::template make<Part>(node, layout));
    }

    /// A list view whose few row objects are used again and again. Its child in the layout tells how large a row is;
    /// `fill` puts an entry into one:
    ///     rows = bindList<UiMailItem>("listview_title", [](UiMailItem* row) { row->updateInfo(row->getItemIndex());
    ///     }); rows->resize(mailCount);
    /// It lives as long as the layout. With a fixed pool the rows appear one after the other.
    template <class Row, class Fill>
    UiListViewAutoCache* bindList(std::string_view name, Fill fill, bool fixedPool = false)
    {
        return bindRows(
            name, []() -> UiComponent* { return Row::create(); },
            [fill = std::move(fill)](UiComponent* row) { fill(static_cast<Row*>(row)); }, fixedPool);
    }

    /// The root of the layout in which names are looked up; null while none is loaded.
    virtual engine::Node* getBindingRoot() const = 0;
    virtual const std::string& getBindingFile() const = 0;

    /// Until the layout goes.
    template <class T> T* keep(T* object)
    {
        kept.emplace_back(object);
        return object;
    }
    void releaseKept(); // at the end of the frame: one of them may have closed the panel just now

private:
    void reportMissing(std::string_view name) const;
    UiListViewAutoCache* bindRows(std::string_view name, std::function<UiComponent*()> create,
        std::function<void(UiComponent*)> fill, bool fixedPool);

    std::vector<engine::RefPtr<engine::Ref>> kept; // parts and lists, and stand-ins for what the layout lacks
};

/// Called with "file: no widget name" for every report; tests collect them. Null takes it back.
void setMissingWidgetObserver(std::function<void(const std::string& report)> observer);
