#pragma once

#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/UiBinding.h"
#include "engine/Forward.h"

#include <span>
#include <string>

/// Background that the panel manager draws behind the topmost open panel.
enum UiBackground {
    kBgNone = 0,
    kBgTransparent = 1, // skipped when the background is chosen
    kBgDim = 2,
    kBgBlur = 3, // of all that lies below
    kBgBlurScene = 4, // with the main heads-up panel hidden
    kBgPicture = 5, // bgImage
};

enum UiOpenAnimation { kOpenPlain = 0, kOpenPop = 1, kOpenFromTop = 2, kOpenFromLeft = 3 };
enum UiCloseAnimation {
    kClosePlain = 0,
    kCloseAtOnce = 1,
    kCloseUp = 2,
    kCloseDown = 3,
    kCloseLeft = 4,
    kCloseRight = 5
};

/// What most panels set in loadUiTypeConfiguration(); the flags of UiTemplate tell what each means.
struct UiStyle {
    UiBackground background = kBgNone;
    UiOpenAnimation open = kOpenPlain;
    UiCloseAnimation close = kClosePlain;
    bool stack = true;
    bool hideWhenCovered = true;
    bool adaptIPhoneX = false;
    bool delayNewGuide = false;
    std::vector<const char*> sheets; // beside the one of its kind: loaded before the layout and released with it
};

/// Base of every panel. The object lives as long as the panel manager; its layout comes with the first show and goes
/// with the close, unless the class says otherwise.
///
/// A panel overrides loadUiTypeConfiguration() to set the flags, bindMembers() to find its widgets, onShow() to
/// subscribe and to ask the server, refresh() to draw the present state, onClose() to let go of what it made.
class UiTemplate : public engine::Node, protected UiBinding {
public:
    UiTemplate();
    ~UiTemplate() override;
    /// Owned by the caller. Made in this way, a panel can tell its members from the locals that it binds.
    template <class Panel> static Panel* make()
    {
        auto* panel = new Panel;
        static_cast<UiTemplate*>(panel)->ownBytes = { reinterpret_cast<const std::byte*>(panel), sizeof(Panel) };
        return panel;
    }

    // The panel manager's side.
    void open(const UiConfigPramas& config);
    void show(bool = false);
    void hide();
    void close();
    void destroy();
    void doOpenAnimation();
    void doCloseAnimation();
    void closeWithAniamtionIfPosssible();
    bool isOpen() const;
    void setTouchEnabled(bool enabled); // the shield: no touch passes through the panel
    /// Stands behind the layout, in the middle of the window, as long as the panel is shown. Null takes it away.
    void setBackground(engine::Node* node);
    /// For panels with delayNewGuide: they call it when they are ready.
    bool triggerNewGuide();

    engine::Node* getRootNode() const { return rootNode; }
    engine::Timeline* getTimeline() const { return timeline; }
    virtual int getUiZOrder() const { return uiZOrder; }
    virtual std::string getUiName() const { return uiName; }
    virtual std::string getCSBFile() const { return csbFile; }
    virtual int getKindID() const { return kindId; }
    virtual void setKindID(int kind) { kindId = kind; }
    virtual bool getIsResume() const { return isResume; }

    // Timeline animations; hiding the panel cancels what was to follow them.
    void playUiAnimation(const std::string& name, bool loop);
    void playUiAnimationOnceThenLoop(const std::string& first, const std::string& second);
    void playUiAnimationThenClose(const std::string& name);
    void playUiAnimationWithCallBack(const std::string& name, std::function<void()> callback);
    void gotoFrameAndPause(int frame);

    // Hooks, in the order of a panel's life.
    virtual void loadUiTypeConfiguration() { } // may only assign members: it runs more than once
    virtual void onInit();
    virtual void onLoadExternRes() { }
    virtual void bindMembers() { }
    virtual void afterBindMembers() { }
    virtual void adaptExtUiForIPhoneX() { }
    virtual void onShow() { }
    virtual void refresh() { }
    virtual void onTriggerTaskGuide();
    virtual void onHide() { }
    virtual void onClose() { } // the layout still exists
    virtual void onUnLoadExternRes() { }
    virtual void saveRunningData() { } // before a stage switch takes the panel away
    virtual void revertRunningData() { }
    virtual bool canTriggerNewGuide() { return true; }
    virtual bool canHandleBackPress() { return true; }

    // What loadUiTypeConfiguration() sets and the panel manager reads.
    bool adaptIPhoneX = false;
    bool destroyOnClose = true; // else close() only hides
    bool keepOnDestroy = false;
    bool stackUi = true; // the panel covers the one below, and closing it shows that one again
    bool swallowTouches = true;
    bool hideWhenCovered = true;
    bool delayNewGuide = false;
    bool skipTaskGuide = false;
    int bgType = kBgNone;
    std::string bgImage;
    int openAniType = kOpenPlain;
    int closeAniType = kClosePlain;

protected:
    void createRootNode();
    void bindHelpButton();
    void setStyle(UiStyle style);
    /// The button closes the panel, with its animation if it has one.
    engine::Widget* bindClose(std::string_view name = "btn_close");
    /// For adaptExtUiForIPhoneX(): moves the corner with the close button away from a notch.
    void shiftForNotch(std::string_view name);
    engine::Node* getBindingRoot() const override { return rootNode; }
    const std::string& getBindingFile() const override { return csbFile; }
    engine::Ref* getBindingOwner() override { return this; }

    /// Runs later, unless the panel is hidden before.
    void performDelay(float seconds, std::function<void()> callback, int tag = -1);

    bool newGuideTriggered = false;

private:
    void init(const UiConfigPramas& config);
    using engine::Node::init;
    void slideIn(engine::Vec2 offset);
    void undoBackground();
    void unloadSheets();
    void onBound(void* pointer, void (*clear)(void*)) override;
    void dropLayout();

    class ClosedLayout;
    struct BoundMember {
        void* pointer;
        void (*clear)(void*);
    };
    std::span<const std::byte> ownBytes; // of the whole object
    std::vector<BoundMember> boundMembers;
    std::vector<const char*> furtherSheets;
    std::vector<const char*> loadedSheets;

    int uiZOrder = 0;
    std::string uiName;
    std::string csbFile;
    std::string plistFile;
    int kindId = -1;
    bool isResume = false;
    engine::RefPtr<engine::Node> rootNode;
    engine::RefPtr<engine::Node> background;
    engine::RefPtr<engine::Timeline> timeline;
    engine::RefPtr<engine::TouchListener> touchListener;
};

/// One line in a panel's source file makes its class the panel of its kind.
class UiRegistration {
public:
    using Create = UiTemplate* (*)();
    UiRegistration(int kind, Create create);
};
template <class Panel> struct RegisterUi : UiRegistration {
    explicit RegisterUi(int kind)
        : UiRegistration(kind, []() -> UiTemplate* { return UiTemplate::make<Panel>(); })
    {
        if (kindOfClass < 0)
            kindOfClass = kind;
    }
    static inline int kindOfClass = -1; // the first, of a class that serves several
};
/// A new panel of this kind, owned by the caller: the registered class. Null for the three kinds without one.
UiTemplate* createUi(int kind);
