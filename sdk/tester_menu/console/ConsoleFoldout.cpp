/*
 * Fills the console's section of the menu with buttons, toggles and sliders that act on the
 * current OutputPanel. The panel's line configuration is shared, not copied: a callback writes a
 * setting into `lines` and then has the console filter again or redraw its rows. Text filters go
 * through UpdateFilters, which picks the messages, while colour filters go through
 * OnColorFiltersUpdated, which changes only how rows look. FillContent must set `console` and
 * `lines` before it adds a control.
 */
#include "sdk/tester_menu/console/ConsoleFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/console/OutputPanel.h"

using namespace engine;

namespace Quorvane::TesterGUI::Output {

// Switches that are not stored show what holds in this run: the menu may be opened again.
void ConsoleFoldout::FillContent(IElementFactory& factory) {
    service = Core::GetService<ITesterGUIService>();
    console = OutputPanel::Current();
    lines = console->lineConfig;

    factory.AddToggle("Show console", console->IsVisible(), [this](bool on) { console->SetVisible(on); });
    AddActions(factory);
    factory.AddToggle("Auto scroll", console->autoScroll, [this](bool on) { console->autoScroll = on; });
    AddLineSwitches(factory);
    AddFilters(factory);
    AddZoom(factory);
    // Has to come after AddFilters, since it reads `textFilter`, and after AddLineSwitches, since
    // the case and invert settings decide what passes.
    UpdateFilters();
    console->Refresh();
}

void ConsoleFoldout::AddActions(IElementFactory& factory) {
    factory.AddButton("Clear", [this] {
        console->Clear();
        service->DisplayStatus("Cleared console");
    });
    factory.AddButton("Clear half of messages", [this] {
        service->DisplayStatus(console->ClearHalf() ? "Cleared half of messages" : "Not enough messages");
    });
    factory.AddButton("Copy to clipboard", [this] {
        console->CopyToClipboard();
        service->DisplayStatus("Copied Console to Clipboard");
    });
}

void ConsoleFoldout::AddLineSwitches(IElementFactory& factory) {
    // The stored value goes into the configuration first, because the toggle below takes its start
    // value from there.
    lines->lineNumbers = storedNumbers.Value();
    const auto numbers = factory.GetToggle(
        "Line numbers", "lineNumbers",
        [this](bool on) {
            lines->lineNumbers = on;
            storedNumbers.SetValue(on);
            UpdateFilters();
        },
        lines->lineNumbers);
    factory.Add(numbers);

    const auto ignoreCase = factory.GetToggle(
        "Case insensitive", "filterCase",
        [this](bool on) {
            lines->caseInsensitive = on;
            UpdateFilters();
        },
        false);
    // Read back from the toggle, so that the configuration agrees with what the toggle shows,
    // whatever value it started with.
    lines->caseInsensitive = ignoreCase->Value();
    factory.Add(ignoreCase);

    factory.AddToggle("Exclude (invert)", lines->invertFilter, [this](bool on) {
        lines->invertFilter = on;
        UpdateFilters();
    });
}

void ConsoleFoldout::AddFilters(IElementFactory& factory) {
    colorFilter = std::make_unique<ColorSubFilter>(factory, lines);
    colorFilter->onChanged.Subscribe([this] { OnColorFiltersUpdated(); });
    // The group must be built before `CurrentFilter` is asked, as that reads the switch which
    // GetVisualElement creates.
    factory.Add(colorFilter->GetVisualElement());
    // `lines` outlives this menu and may still have colouring on from an earlier opening, so it is
    // set anew from the new group.
    OnColorFiltersUpdated();

    textFilter = std::make_unique<StringFilter>(factory, lines, "Text match");
    textFilter->onChanged.Subscribe([this] { UpdateFilters(); });
    factory.Add(textFilter->GetVisualElement());
}

void ConsoleFoldout::AddZoom(IElementFactory& factory) {
    IElementFactory& zoom = factory.AddSubFactory("Substring zoom");
    zoom.AddToggle("Enabled", lines->useMessageZoom, [this](bool on) {
        lines->useMessageZoom = on;
        console->RefreshItems();
    });

    const auto start = zoom.AddSlider("〖    Start", 0.0f, 160.0f, zoomFrom.Value(), [this](float value) {
        lines->zoomStart = int(value);
        zoomFrom.SetValue(float(lines->zoomStart));
        console->RefreshItems();
    });
    const auto length = zoom.AddSlider("       Len    〗", 20.0f, 300.0f, zoomTo.Value());
    // The callback is kept by the length slider itself, so it takes plain pointers: a shared one
    // to `length` would make the slider own itself.
    length->changed.Subscribe([this, start = start.get(), length = length.get()](float, float value) {
        constexpr float least = 10;  // more than the start
        // With the start at 100, a length of 60 is below 110: the slider is moved to 110 and this
        // call stores nothing.
        if (value < start->Value() + least) return length->SetValue(start->Value() + least);
        lines->zoomLength = int(value);
        zoomTo.SetValue(float(lines->zoomLength));
        console->RefreshItems();
    });
    // Taken from the sliders, not from the stored values, so the first rows match what the sliders
    // show.
    lines->zoomStart = int(start->Value());
    lines->zoomLength = int(length->Value());
}

void ConsoleFoldout::UpdateFilters() {
    const std::vector<std::string> texts = textFilter->CurrentFilter();
    // The frame tells the tester that the list is filtered and may lack messages.
    console->SetFrameVisible(!texts.empty());
    console->SetFilters(texts, lines->invertFilter);
    console->RefreshItems();
}

void ConsoleFoldout::OnColorFiltersUpdated() {
    lines->enableColorFiltering = !colorFilter->CurrentFilter().empty();
    console->RefreshItems();
}

DESCRIBE(ConsoleFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI::Output
