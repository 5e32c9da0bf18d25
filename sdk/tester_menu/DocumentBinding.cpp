/*
 * Connects the elements of a shown document to the tester menu, all from the constructor. Header,
 * background, close button and sliders come first, then the console and the panels, then the
 * scroll bar and the watch over UI input. Elements fetched through Required must exist, or
 * construction ends with an exception; the header, the sliders and the warning are skipped when
 * absent. Handlers capture references to the service, the document or elements instead of this
 * object, since they may run after it is gone.
 */
#include "sdk/tester_menu/DocumentBinding.h"

#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/UiInput.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/TesterGUIService.h"
#include "sdk/tester_menu/configuration/PrefsParam.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;
using namespace engine::panels;
using Quorvane::TesterGUI::Configuration::FloatParam;
using Quorvane::TesterGUI::Styles::UIObjectNames;
using Quorvane::TesterGUI::Styles::UIStyles;

namespace Quorvane::TesterGUI::Launcher {

// An element of the right name but the wrong kind counts as missing too.
template <class Kind = Element>
static std::shared_ptr<Kind> Required(const Element& root, const char* name) {
    if (auto found = root.Find<Kind>(name)) return found;
    throw std::runtime_error(Format("The layout has no usable element \"{0}\"", name));
}

// Members are initialized in the order the class declares them. The config needs the service, and
// the two places are searched for in the root, so those declarations must stay in this order.
DocumentBinding::DocumentBinding(Document& document, TesterGUIService& service)
    : document(&document),
      service(&service),
      config(service.ConfigNode()),
      root(document.Root()),
      view(root->Find(UIObjectNames::OutputPanelName)),
      tools(root->Find(UIObjectNames::ToolbarPanelName)) {
    ShowHeader();
    ColorBackground();
    BindCloseButton();
    BindLayoutSlider();
    BindDensitySlider();
    // AddPanels and HideScrollBar use this place without asking again, so the check must come
    // before them. A missing place for the console is tolerated by PlaceConsole.
    if (!tools) throw std::runtime_error("The layout has no place for the panels");
    PlaceConsole();
    AddPanels();
    HideScrollBar();
    WatchEventSystem();
}

void DocumentBinding::ShowHeader() {
    const auto header = root->Find<Label>(UIObjectNames::AppHeaderLabel);
    if (!header) return;
    const DeviceFacts& app = Device::facts;
    header->text = app.productName + " " + app.version + " \n" + app.packageId + "  ";
}

void DocumentBinding::ColorBackground() {
    constexpr float luma = UIStyles::baseBgLuma;
    // The three equal parts make a grey; only its opacity is configurable.
    Required(*root, UIObjectNames::Background)->style.background =
        Color{luma, luma, luma, config->displayConfiguration.backgroundOpacity};
}

void DocumentBinding::BindCloseButton() {
    Required<Button>(*root, UIObjectNames::CloseButtonName)->clicked.Subscribe([service = service] {
        if (service) service->Hide();
    });
}

void DocumentBinding::BindLayoutSlider() {
    // The whole tree outlives the slider in it.
    BindSlider(UIObjectNames::ConsolePosSliderName, LayoutScaleKey, DefaultLayout, LayoutScaleRange,
               [root = root.get(), service = service](float share) {
                   // The slider gives the share of the panels, and the console gets the rest: the
                   // default of 34 makes the panels 34 percent wide and the console 66. Both are
                   // looked up by name at each change, because the members of this object may be
                   // gone by then.
                   if (const auto view = root->Find(UIObjectNames::OutputPanelName))
                       view->style.width = Percent(100 - share);
                   if (const auto tools = root->Find(UIObjectNames::ToolbarPanelName))
                       tools->style.width = Percent(share);
                   if (service) service->DisplayStatus(Format("Layout split {0}", share));
               });
}

void DocumentBinding::BindDensitySlider() {
    BindSlider(UIObjectNames::ScreenScaleSliderName, DPIKey, DefaultDPI, DPIScaleRange,
               [document = document, service = service](float density) {
                   // Document and settings are checked at each change, as the slider's handler may
                   // run later than either exists.
                   if (document && document->settings) document->settings->referenceDensity = density;
                   if (service) service->DisplayStatus(Format("Setting dpi: {0}", density));
               });
}

void DocumentBinding::BindSlider(const char* name, const char* key, float defaultValue, Range range,
                                 std::function<void(float)> apply) {
    const auto slider = root->Find<Slider>(name);
    if (!slider) return;
    // The limits are set before the value, so that the stored value meets the slider's real range
    // and not the one from the layout.
    slider->SetLow(range.low);
    slider->SetHigh(range.high);
    const auto stored = std::make_shared<FloatParam>(key, defaultValue);
    slider->SetValue(stored->Value());
    // Applies what the slider holds after taking the value, which may differ from what was stored.
    // This happens before the handler is subscribed, so setting up the slider writes nothing back
    // to the store.
    apply(slider->Value());
    // The handler shares ownership of the stored parameter, which therefore lives as long as the
    // subscription.
    slider->changed.Subscribe([stored, apply](float, float now) {
        stored->SetValue(now);
        apply(now);
    });
}

/// The panels can be dragged sideways, but there is no room for a bar.
void DocumentBinding::HideScrollBar() {
    // The place of the panels may itself be the scroll view or merely contain one; without either
    // nothing is changed.
    auto scrollView = std::dynamic_pointer_cast<ScrollView>(tools);
    if (!scrollView) scrollView = tools->Find<ScrollView>();
    if (scrollView) scrollView->showHorizontalBar = false;
}

/// The game may have made new UI input meanwhile, which takes touches that are meant for the menu.
void DocumentBinding::WatchEventSystem() {
    const auto warning = root->Find<Button>(UIObjectNames::EventSystemActiveWarning);
    if (!warning) return;
    warning->style.display = false;
    // The element owns this task and the click handler, so both hold a plain pointer. A shared one
    // would make the element keep itself alive. The check repeats because UI input can appear or
    // vanish while the menu is open.
    warning->Schedule([warning = warning.get()] { warning->style.display = UiInput::Current() != nullptr; }).Every(500);
    warning->clicked.Subscribe([warning = warning.get()] {
        // Asked again on the click, since the input seen by the last check may have gone or been
        // replaced.
        if (UiInput* active = UiInput::Current()) {
            Log::InfoFormat("[TesterGUI] Switching off the EventSystem on {0}", active->Host()->Path());
            active->SetEnabled(false);
        }
        // Hidden at once, without waiting for the next check. If other UI input is current by
        // then, that check shows the warning again.
        warning->style.display = false;
    });
}

}  // namespace Quorvane::TesterGUI::Launcher
