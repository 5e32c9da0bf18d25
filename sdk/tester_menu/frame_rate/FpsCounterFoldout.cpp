#include "sdk/tester_menu/frame_rate/FpsCounterFoldout.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/configuration/PrefsParam.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"
#include "sdk/tester_menu/frame_rate/FpsCounterService.h"

using namespace engine;

namespace Quorvane::TesterGUI::FpsCounter {

void FpsCounterFoldout::FillContent(IElementFactory& factory) {
    counter = Core::GetService<FpsCounterService>();
    AddVisibility(factory);
    AddPosition(factory);
    AddFrameRate(factory);
    factory.AddButton("Place marker", [this] { counter->PlaceFPSMarker(""); });
}

namespace {
struct Edge {
    const char *title, *key;
    float top, bottom;  ///< where it is in either position
    void (FpsGraphDisplayer::*set)(float);
};
constexpr Edge edges[] = {
    {"X Start", "fpsXStart", 0.025f, 0.02f, &FpsGraphDisplayer::SetXStart},
    {"X End", "fpsXEnd", 0.98f, 0.98f, &FpsGraphDisplayer::SetXEnd},
    {"Y Start", "fpsYStart", 0.01f, 0.86f, &FpsGraphDisplayer::SetYStart},
    {"Y End", "fpsYEnd", 0.12f, 0.95f, &FpsGraphDisplayer::SetYEnd},
};
}  // namespace

void FpsCounterFoldout::AddVisibility(IElementFactory& factory) {
    const auto show = factory.AddButton("Show Fps Counter", {});
    const auto hide = factory.AddButton("Hide Fps Counter", {});
    const auto set = [this, show = show.get(), hide = hide.get()](bool visible) {
        counter->SetVisbile(visible);
        // The graph comes up at its last place, else at the bottom.
        for (size_t i = 0; i < position.size() && visible; ++i)
            position[i]->SetValue(Configuration::FloatParam(edges[i].key, edges[i].bottom).Value());
        show->SetEnabled(!visible);
        hide->SetEnabled(visible);
    };
    show->clicked.Subscribe([set] { set(true); });
    hide->clicked.Subscribe([set] { set(false); });
    hide->SetEnabled(false);

    const auto opacity = factory.GetSlider("Opacity", "fpsOpacity", 0.8f,
                                           [this](float value) { counter->displayer->SetOpacity(value); });
    opacity->SetLow(0.2f);
    factory.Add(opacity);
}

void FpsCounterFoldout::AddPosition(IElementFactory& factory) {
    IElementFactory& positioning = factory.AddSubFactory("Positioning");
    position.clear();
    for (const Edge& edge : edges) {
        const auto move = [this, set = edge.set](float share) { (*counter->displayer.*set)(share); };
        const auto slider = positioning.GetSlider(edge.title, edge.key, edge.top, move);
        positioning.Add(slider);
        position.push_back(slider.get());
        move(slider->Value());
    }
    const auto addButton = [&](const char* title, float Edge::*place) {
        positioning.AddButton(title, [this, place] {
            for (size_t i = 0; i < position.size(); ++i) position[i]->SetValue(edges[i].*place);
        });
    };
    addButton("Position on top", &Edge::top);
    addButton("Position on Bottom", &Edge::bottom);
}

void FpsCounterFoldout::AddFrameRate(IElementFactory& factory) {
    frameRate = factory.AddSlider("Target Frame Rate", 5.0f, 60.0f, 60.0f, [this](float value) {
        SetFrameRate(int(value));
        Core::GetService<ITesterGUIService>()->DisplayStatus(
            Format("Set target frame rate = {0} ", Clock::FrameRate()));
    });
}

void FpsCounterFoldout::SetFrameRate(int framesPerSecond) {
    Clock::SetFrameRate(framesPerSecond);
    frameRate->SetSilently(float(framesPerSecond));
}

DESCRIBE(FpsCounterFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI::FpsCounter
