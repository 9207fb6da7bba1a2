/*
 * Draws nodes with programs other than the plain one and checks the colours that come out. A node
 * gets a program through a ProgramState, which also carries the values of its uniforms, so two
 * nodes can share a program and still look different. The last test leaves the program alone and
 * changes the blending.
 */
#include "engine/draw/Program.h"

#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"
#include "tests/support/EngineTest.h"

using namespace engine;

using ProgramTest = EngineTest;

TEST_F(ProgramTest, GreysEverythingAndBringsItBack)
{
    writeFile("a.fnt", "size 30\ncolor #FF8000\noutline 2 #0000FF\n");
    Image image { 4, 4 };
    // Red at 250 against blue at 10 makes a pixel that escapes the grey program easy to tell.
    for (int i = 0; i < 16; ++i)
        image.pixels.insert(image.pixels.end(), { 250, static_cast<uint8_t>(i * 15), 10, 200 });
    SpriteFrame* frame = SpriteFrame::create(Texture::create(image), { 0, 0, 4, 4 });
    NineSlice* slice = NineSlice::createWithFrame(frame);
    slice->setContentSize({ 300, 100 });
    TextStyle style;
    style.color = { 0, 255, 100, 255 };
    const std::vector<Drawable*> all { Sprite::createWithFrame(frame), slice, Label::create("文字 text", style),
        BitmapLabel::create("位图 bitmap", "a.fnt") };
    for (size_t i = 0; i < all.size(); ++i) {
        all[i]->setPosition(300, 100 + 150 * static_cast<float>(i));
        scene->addChild(all[i]);
    }
    const Image before = picture();
    const auto setProgram = [&](const char* name) {
        // Every node gets a state of its own, made anew at each call.
        for (Drawable* node : all)
            node->setProgramState(ProgramState::createByName(name));
    };
    setProgram(programs::kGrey);
    const Image grey = picture();
    int colored = 0;
    int lit = 0;
    for (size_t i = 0; i < grey.pixels.size(); i += 4) {
        // A comparison adds 0 or 1, so these count pixels. The second count guards against an
        // empty picture, which would be free of colour too. The slice alone covers 300 x 100 =
        // 30,000 pixels, so more than it has to be lit.
        colored += grey.pixels[i] != grey.pixels[i + 1] || grey.pixels[i] != grey.pixels[i + 2];
        lit += grey.pixels[i] > 40;
    }
    EXPECT_EQ(colored, 0);
    EXPECT_GT(lit, 30'000);
    setProgram(programs::kPlain);
    EXPECT_EQ(all[0]->getProgram(), programs::get(programs::kPlain));
    EXPECT_TRUE(picture().pixels == before.pixels);
}

TEST_F(ProgramTest, BuildsTheGamesOwnPrograms)
{
    EXPECT_EQ(programs::get("tint"), nullptr);
    EXPECT_EQ(ProgramState::createByName("tint"), nullptr);
    // The text does not compile. The result is null, the log names the program and the name stays
    // free, so the same name can be added properly below.
    EXPECT_EQ(programs::add("tint", programs::plainVertexText, "no program"), nullptr);
    EXPECT_TRUE(logged("tint"));
    EXPECT_EQ(programs::get("tint"), nullptr);

    ASSERT_TRUE(programs::add("tint", programs::plainVertexText, R"(
precision mediump float;
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec3 u_color;
uniform vec2 u_ratio;
uniform float u_strength;
void main()
{
    vec4 color = texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(u_color * u_ratio.x * u_strength, 1.0) * color * v_color;
})"));
    const auto makeState = [](float strength) {
        ProgramState* state = ProgramState::createByName("tint");
        state->setUniform("u_color", std::array { 0.f, 1.f, 0.f });
        // The shader reads just the x of this one, and 1 leaves the colour as it is.
        state->setUniform("u_ratio", Vec2 { 1, 7 });
        state->setUniform("u_strength", strength);
        // The shader has no such uniform. Setting it must not disturb the others.
        state->setUniform("u_unknown", 3.f);
        return state;
    };
    // Each has values of its own, also when both are drawn in one frame.
    const Color white { 255, 255, 255, 255 };
    for (int i = 0; i < 2; ++i) {
        ColorLayer* layer = ColorLayer::create(white, { 100, 100 });
        layer->setPosition(200 * static_cast<float>(i), 0);
        // The strengths are 1 and 0.2, and 0.2 * 255 = 51 is the green expected of the second
        // layer.
        layer->setProgramState(makeState(i == 0 ? 1 : 0.2f));
        scene->addChild(layer);
    }
    EXPECT_EQ(pixel(50, 50), (Color { 0, 255, 0, 255 }));
    EXPECT_EQ(pixel(250, 50), (Color { 0, 51, 0, 255 }));
}

TEST_F(ProgramTest, AddsLight)
{
    scene->addChild(ColorLayer::create({ 100, 0, 0, 255 }, { 100, 100 }));
    ColorLayer* light = ColorLayer::create({ 100, 100, 0, 128 }, { 100, 100 });
    // The light is weighted by its alpha and then added: 100 * 128 / 255 is about 50, so red goes
    // from 100 to 150 and green from 0 to 50.
    light->setBlendFunc(kBlendAdditive);
    scene->addChild(light);
    const Color lit = pixel(50, 50);
    EXPECT_NEAR(lit.r, 150, 1);
    EXPECT_NEAR(lit.g, 50, 1);
}
