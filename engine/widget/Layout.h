#pragma once

#include "engine/widget/Widget.h"

namespace engine {

class ColorLayer;

/// A plain area that holds others. Its anchor is the lower left corner.
class Layout : public Widget {
public:
    static Layout* create();
    bool init() override;

    enum class Background { None, Solid };
    void setBackGroundColorType(Background value);
    Background getBackGroundColorType() const { return background; }
    void setBackGroundColor(Color color);
    Color getBackGroundColor() const { return backgroundColor; }
    void setBackGroundColorOpacity(int opacity);
    int getBackGroundColorOpacity() const { return backgroundOpacity; }
    void setClippingEnabled(bool value) { clipping = value; }
    bool isClipping() const override { return clipping; }

    void visit(Renderer& renderer, const Transform& parentToWorld) override;

protected:
    Layout() = default;
    template <class T, class... Arguments> friend T* make(Arguments&&...);
    Node* createEmpty() const override;
    void copyProperties(const Node& source) override;

private:
    Background background = Background::None;
    Color backgroundColor;
    int backgroundOpacity = 255;
    bool clipping = false;
};

} // namespace engine
