#pragma once

#include "engine/widget/Widget.h"

namespace engine {

class ColorLayer;

/// A plain area that holds others. Its anchor is the lower left corner.
class Layout : public Widget {
public:
    static Layout* create();
    Layout();
    ~Layout() override;
    bool init() override;

    enum class Background { None, Solid };
    void setBackgroundKind(Background value);
    Background getBackgroundKind() const { return background; }
    void setBackgroundColor(Color color);
    Color getBackgroundColor() const { return backgroundColor; }
    void setBackgroundOpacity(int opacity);
    int getBackgroundOpacity() const { return backgroundOpacity; }
    void setClippingEnabled(bool value) { change(clipping, value); }
    bool isClipping() const override { return clipping; }

    /// Follows all fingers together, for panning and pinching, and switches touch on. `touches` are those that are
    /// down on this layout, with the one that is just lifted; what lies below gets them too.
    using MultiTouchCallback
        = std::function<void(Widget* sender, const std::vector<Touch*>& touches, TouchPhase phase)>;
    void setMultiTouchCallback(MultiTouchCallback callback);

    void setContentSize(Size size) override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    friend class WidgetTouches; // brings the fingers
    void updateBackground();
    bool followsFinger(Touch* touch);
    void tellTouches(Touch* touch, TouchPhase phase);

    RefPtr<ColorLayer> backgroundLayer; // exists once there is a background
    MultiTouchCallback multiTouchCallback;
    std::vector<RefPtr<Touch>> fingers; // for that callback
    Background background = Background::None;
    Color backgroundColor;
    int backgroundOpacity = 255;
    bool clipping = false;
};

} // namespace engine
