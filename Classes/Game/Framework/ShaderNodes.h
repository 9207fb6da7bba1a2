#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

namespace engine {
class FrameGrabber;
}

/// A picture that is drawn blurred.
class SpriteBlur : public engine::Sprite {
public:
    static SpriteBlur* create(const std::string& fileName); // null for a missing picture
    bool initWithTexture(engine::Texture* texture, const engine::Rect& rect);
    void setBlurRadius(float radius);
    void setBlurSampleNum(float count);

private:
    void initGLProgram();

    float blurRadius = 0;
};

/// Draws chosen nodes into a picture of its own, and that picture through a program.
class RenderShaderNode : public engine::Node {
public:
    static RenderShaderNode* create(const std::string& shaderFile); // as large as the view's frame
    static RenderShaderNode* createWithWidthAndHeight(
        const std::string& shaderFile, int width, int height, engine::Vec2 anchor);
    ~RenderShaderNode() override;

    bool init() override;
    virtual bool initWithWidthAndHeight(int width, int height, engine::Vec2 anchor); // grows to powers of two
    virtual void createFrameBuffer();
    void loadShader(const std::string& file); // the fragment text
    void setBlendFunc(engine::BlendFunc blend) { blendFunc = blend; }

    void push2Draw(engine::Node* node); // hidden everywhere else
    void removeFromDraw(engine::Node* node);

    void draw(engine::Renderer& renderer, const engine::Transform& toWorld) override;

protected:
    virtual void onBegin(); // what is drawn now goes into the picture
    virtual void onEnd();
    virtual void render(engine::Renderer& renderer, const engine::Transform& toWorld);

private:
    engine::RefPtr<engine::Texture> texture;
    engine::RefPtr<engine::FrameGrabber> grabber;
    engine::RefPtr<engine::ProgramState> program;
    engine::BlendFunc blendFunc = engine::kBlendPremultiplied;
    std::vector<engine::RefPtr<engine::Node>> nodes;
    engine::Size size;
    engine::Vec2 pictureAnchor { 0.5f, 0.5f };
};
