#pragma once

#include "engine/draw/Drawable.h"
#include "engine/picture/SpriteFrame.h"

namespace engine {

/// One picture. Its anchor is the middle. An unknown name leaves the old picture.
class Sprite : public Drawable {
public:
    static Sprite* create(); // without picture
    static Sprite* create(std::string_view file);
    static Sprite* createWithFrameName(std::string_view name);
    static Sprite* createWithFrame(SpriteFrame* frame);
    static Sprite* createWithTexture(Texture* texture);
    static Sprite* createWithTexture(Texture* texture, const Rect& rect);
    bool init() override;

    void setPicture(std::string_view name, PictureKind kind);
    void setTexture(std::string_view file) { setPicture(file, PictureKind::File); }
    void setSpriteFrame(std::string_view name) { setPicture(name, PictureKind::Frame); }
    void setSpriteFrame(SpriteFrame* frame); // the content size follows
    void setTexture(Texture* texture);
    SpriteFrame* getSpriteFrame() const { return frame; }
    Texture* getTexture() const;

    void setFlippedX(bool flipped) { change(flippedX, flipped); }
    void setFlippedY(bool flipped) { change(flippedY, flipped); }
    bool isFlippedX() const { return flippedX; }
    bool isFlippedY() const { return flippedY; }

    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    /// Whether another picture is stretched to the size that was set.
    virtual bool keepsOwnSize() const { return false; }

    RefPtr<SpriteFrame> frame;
    bool flippedX = false;
    bool flippedY = false;
};

/// A picture whose borders keep their width at any size.
class NineSlice : public Sprite {
public:
    static NineSlice* create();
    static NineSlice* createWithFrame(SpriteFrame* frame, const Rect& stretchedPart = {});
    /// From the upper left corner of the picture; empty = the middle third.
    void setStretchedPart(const Rect& part) { change(stretchedPart, part); }
    /// Off: the picture is stretched as a whole.
    void setSliced(bool value) { change(sliced, value); }
    bool isSliced() const { return sliced; }
    /// The picture as a plain sprite, for effects that want one.
    Sprite* getSprite() { return this; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    bool keepsOwnSize() const override;

private:
    Rect stretchedPart;
    bool sliced = true;
};

/// A plain coloured area with opacity.
class ColorLayer : public Drawable {
public:
    static ColorLayer* create(Color color, Size size);
    static ColorLayer* create(Color color); // as large as the window
    void draw(Renderer& renderer, const Transform& toWorld) override;
};

/// Shows a part of a picture: a sector, or a bar.
class ProgressSprite : public Sprite {
public:
    enum class Kind { Radial, Bar };
    static ProgressSprite* create(SpriteFrame* frame);
    void setKind(Kind value) { change(kind, value); }
    void setMidpoint(Vec2 ratio) { change(midpoint, ratio); }
    /// Of a bar: (1, 0) in width, (0, 1) in height.
    void setGrowth(Vec2 value) { change(growth, value); }
    void setPercentage(float value);
    float getPercentage() const { return percentage; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    void drawSector(Renderer& renderer, const Transform& toWorld);

    Kind kind = Kind::Radial;
    Vec2 midpoint { 0.5f, 0.5f };
    Vec2 growth { 1, 1 };
    float percentage = 0;
};

} // namespace engine
