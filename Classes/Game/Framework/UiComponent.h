#pragma once

#include "Game/Framework/UiBinding.h"
#include "engine/Forward.h"
#include "engine/widget/Widget.h"

#include <string>

/// Base of list rows and cells: a widget with a layout of its own, made once and used again and again. While it waits
/// in a pool its index is -1. A class sets its widgets up in onInit().
class UiComponent : public engine::Widget, protected UiBinding {
public:
    static UiComponent* create(const std::string& csbFile);
    /// For classes that name their own layout: static UiMailItem* create() { return make<UiMailItem>("ui/..."); }
    template <class Item> static Item* make(const std::string& csbFile)
    {
        auto* item = new Item;
        static_cast<UiComponent*>(item)->init(csbFile);
        item->autorelease();
        return item;
    }
    ~UiComponent() override;

    virtual bool init(const std::string& csbFile);
    /// The same layout as `other`, without reading it again.
    void copy(UiComponent* other);
    void open();
    void close();
    engine::Node* getRootNode() const { return rootNode; }
    virtual std::string getCSBFile() const { return csbFile; }
    virtual int getItemIndex() { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }
    /// Touchable, and as large as the layout.
    void autoToRootSize();

    void playUiAnimation(const std::string& name, bool loop);
    void playUiAnimationOnceThenLoop(const std::string& first, const std::string& second);

    virtual void onInit() { }
    virtual void onShow() { }
    virtual void onClose() { }

protected:
    UiComponent();
    void createRootNode();
    engine::Node* getBindingRoot() const override { return rootNode; }
    const std::string& getBindingFile() const override { return csbFile; }
    /// Hears a bus message for the rest of its life.
    template <class Item> void observe(int message, void (Item::*handler)(const void*))
    {
        MessageCenter::sharedMessageCenter()->addObserver(static_cast<Item*>(this), handler, message);
    }
    engine::RefPtr<engine::Timeline> timeline;

private:
    using engine::Widget::init;
    void adopt(engine::Node* root, engine::Timeline* animation);

    std::string csbFile;
    engine::RefPtr<engine::Node> rootNode;
    int itemIndex = -1;
};
