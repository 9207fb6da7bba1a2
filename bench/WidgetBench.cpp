/*
 * Times the engine's widgets in a running scene: filling and scrolling long lists, setting values
 * that are set already, growing a rich text and adding a panel of many buttons. Every benchmark
 * makes its own WidgetScene, whose destructor purges the director, so no scene passes from one to
 * the next.
 */
#include "engine/loop/Director.h"
#include "engine/widget/Button.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText.h"
#include "engine/widget/Text.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

/// A running scene without a picture.
struct WidgetScene {
    WidgetScene()
    {
        Director* director = Director::getInstance();
        director->setView(View::create("bench", { 1334, 750 }));
        scene = Scene::create();
        director->runScene(scene);
    }
    ~WidgetScene() { Director::purgeInstance(); }
    Scene* scene;
};

// The rows come from one model of 100 in height, so 10,000 of them make 1,000,000.
ListView* makeList(Scene* scene, int rows)
{
    ListView* list = ListView::create();
    list->setContentSize({ 600, 500 });
    Layout* slot = Layout::create();
    slot->setContentSize({ 600, 100 });
    list->setItemModel(slot);
    for (int i = 0; i < rows; ++i)
        list->appendDefaultItem();
    scene->addChild(list);
    list->doLayout();
    return list;
}

void fillAndEmptyList(benchmark::State& state)
{
    WidgetScene running;
    for (auto _ : state) {
        ListView* list = makeList(running.scene, static_cast<int>(state.range()));
        // Half of the rows go one by one and the rest in one call: with 300, 150 single removals
        // come before removeAllItems.
        while (list->getItemCount() > state.range() / 2)
            list->removeLastItem();
        list->removeAllItems();
        running.scene->removeChild(list);
        // Objects handed to the pool are let go within the turn that made them, rather than piling
        // up over the run.
        drainAutoreleasePool();
    }
}
BENCHMARK(fillAndEmptyList)->Arg(300)->Arg(10'000)->Unit(benchmark::kMillisecond);

void scrollList(benchmark::State& state)
{
    WidgetScene running;
    ListView* list = makeList(running.scene, 10'000);
    int first = 0, last = 0;
    list->addEventListener([&](ScrollView*, ScrollView::Event) { list->getVisibleRange(first, last); });
    // Starts about half way down the rows; from there each turn moves the content by 7, less than
    // a tenth of a row.
    float y = -500'000;
    for (auto _ : state) {
        list->setInnerContainerPosition({ 0, y += 7 });
        benchmark::DoNotOptimize(first + last);
    }
}
BENCHMARK(scrollList);

void setWhatIsSet(benchmark::State& state)
{
    WidgetScene running;
    Text* text = Text::create("等级 12", "", 20);
    running.scene->addChild(text);
    for (auto _ : state) {
        text->setString("等级 12");
        text->setTextColor({ 255, 255, 255 });
        text->setVisible(true);
    }
}
BENCHMARK(setWhatIsSet);

void refillRichText(benchmark::State& state)
{
    WidgetScene running;
    RichText* text = RichText::create();
    text->setSizeMode(RichText::SizeMode::FixedWidth);
    text->setContentSize({ 400, 0 });
    running.scene->addChild(text);
    size_t shown = 0;
    int talk = 0;
    std::string whole;
    for (auto _ : state) {
        // The text grows by one character a turn. At full length, 181 characters for the first
        // nine texts, a new number in front makes the next one different.
        if (shown == whole.size()) {
            whole = std::to_string(++talk) + std::string(180, 'a'); // a text that nobody has seen yet
            shown = 0;
        }
        ++shown;
        text->removeAllElements();
        text->appendElement(RichElement::makeText(whole.substr(0, shown), {}));
        text->formatText();
    }
}
BENCHMARK(refillRichText)->Unit(benchmark::kMicrosecond);

void openPanel(benchmark::State& state)
{
    WidgetScene running;
    // The reference keeps the panel alive after removeChild, when the scene no longer holds it.
    const RefPtr<Layout> panel = Layout::create();
    panel->setContentSize({ 1334, 750 });
    for (int i = 0; i < 300; ++i)
        panel->addChild(Button::create());
    for (auto _ : state) {
        running.scene->addChild(panel);
        running.scene->removeChild(panel);
    }
}
BENCHMARK(openPanel)->Unit(benchmark::kMicrosecond);

} // namespace
