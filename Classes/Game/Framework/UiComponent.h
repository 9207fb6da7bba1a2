#pragma once

#include "Game/Framework/UiBinding.h"
#include "engine/Forward.h"
#include "engine/widget/Widget.h"

#include <string>

/// Base of list rows and cells: a widget with a layout of its own, made once and used again and again. While it waits
/// in a pool its index is -1. A class names its file as its kLayout, and binds its widgets in onInit().
class UiComponent : public engine::Widget, protected UiBinding {
public:
    static UiComponent* create(const std::string& csbFile);
    template <class Item> static Item* make(const std::string& csbFile)
    {
        auto* item = new Item;
        static_cast<UiComponent*>(item)->init(csbFile);
        item->autorelease();
        return item;
    }
    ~UiComponent() override;

    virtual bool init(const std::string& csbFile);
    void copy(const UiComponent* other) { init(other->csbFile); }
    void open();
    void close();
    engine::Node* getRootNode() const { return rootNode; }
    virtual std::string getCSBFile() const { return csbFile; }
    virtual int getItemIndex() { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }
    /// Touchable, and as large as the layout.
    void autoToRootSize();
    /// A tap anywhere on the row, which becomes as large as its layout; the list still scrolls under it.
    void setTapAction(std::function<void()> action, int sound = kNoSound);
    /// The list whose pool holds the row, in a slot or idle; null for any other.
    engine::Node* getHome() const { return home; }
    void setHome(engine::Node* list) { home = list; }

    void playUiAnimation(const std::string& name, bool loop);
    void playUiAnimationOnceThenLoop(const std::string& first, const std::string& second);
    void gotoFrameAndPause(int frame);

    virtual void onInit() { }
    virtual void onShow() { }
    virtual void onClose() { }

protected:
    UiComponent();
    void createRootNode();
    engine::Node* getBindingRoot() const override { return rootNode; }
    const std::string& getBindingFile() const override { return csbFile; }
    engine::Ref* getBindingOwner() override { return this; }
    engine::RefPtr<engine::Timeline> timeline;

private:
    using engine::Widget::init;

    std::string csbFile;
    engine::RefPtr<engine::Node> rootNode;
    engine::WeakPtr<engine::Node> home;
    int itemIndex = -1;
};

/// A new row or page of this class: by its own create() if it has one, else from its kLayout.
template <class Item> Item* makeComponent()
{
    if constexpr (requires { Item::create(); })
        return Item::create();
    else
        return UiComponent::make<Item>(Item::kLayout);
}
