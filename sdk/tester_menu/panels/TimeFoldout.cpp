/*
 * Lets a tester change the time scale and the target frame rate with two sliders and a row of
 * preset buttons. Slider callbacks write to the clock and then rewrite their label; the presets go
 * through SetTime, which moves the slider and writes to the clock itself.
 */
#include "sdk/tester_menu/panels/TimeFoldout.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

using namespace engine;

namespace Quorvane::TesterGUI {

static void DisplayStatus(const std::string& message) {
    if (auto* service = Core::GetService<ITesterGUIService>()) service->DisplayStatus(message);
}

void TimeFoldout::FillContent(IElementFactory& factory) {
    // The callback keeps a bare pointer, so the label has to live as long as the slider.
    panels::Label* scaleLabel = factory.AddLabel("Time scale:").get();
    slider = factory.AddSlider("Time Scale:", 0, 2, Clock::TimeScale(), [scaleLabel](float value) {
        Clock::SetTimeScale(value);
        scaleLabel->text = Format("Time scale: {0}", value);
    });

    panels::Label* rateLabel = factory.AddLabel("Target Frame Rate").get();
    slider2 = factory.AddSlider("Target Frame Rate", 5, 60, 60, [this, rateLabel](float value) {
        // The cast drops the fraction: 59.9 becomes 59, and SetFrameRate puts the slider on that
        // whole number.
        SetFrameRate(int(value));
        rateLabel->text = Format("Target Frame Rate ={0}", Clock::FrameRate());
        DisplayStatus(Format("Set target frame rate = {0} ", Clock::FrameRate()));
    });

    factory.AddButton("Freeze time", [this] { SetTime(0); });
    factory.AddButton("Normal time", [this] { SetTime(1); });
    factory.AddButton("Time Scale=0.25", [this] { SetTime(0.25f); });
    factory.AddButton("Time Scale=2", [this] { SetTime(2); });
    factory.AddButton("Time Scale=4", [this] { SetTime(4); });
}

void TimeFoldout::SetTime(float timeScale) {
    slider->SetSilently(timeScale);
    // The clock gets the argument, not the slider's value, so 4 arrives although the slider ends
    // at 2.
    Clock::SetTimeScale(timeScale);
}

void TimeFoldout::SetFrameRate(int framesPerSecond) {
    Clock::SetFrameRate(framesPerSecond);
    slider2->SetSilently(float(framesPerSecond));
}

DESCRIBE(TimeFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI
