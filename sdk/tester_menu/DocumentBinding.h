#pragma once
#include <functional>

#include "engine/panels/Document.h"
#include "sdk/tester_menu/elements/FoldoutFactory.h"

namespace Quorvane::TesterGUI {
class TesterGUIService;
}
namespace Quorvane::TesterGUI::Configuration {
class TesterGUIConfigNode;
}

namespace Quorvane::TesterGUI::Launcher {

/// Brings the elements of a newly shown document to life and keeps what its panels are built with.
/// Handlers must not refer to it: their elements may outlive it.
class DocumentBinding {
public:
    static constexpr const char *LayoutScaleKey = "TESTERGUI_LAYOUT", *DPIKey = "TESTERGUI_DPI",
                                *LastFoldoutKey = "FoldoutPref";
    static constexpr float DefaultDPI = 160, DefaultLayout = 34;

    struct Range {
        float low, high;
    };
    static constexpr Range DPIScaleRange{30, 300}, LayoutScaleRange{20, 80};

    /// Throws std::runtime_error when the layout lacks an element that the menu can't do without.
    DocumentBinding(engine::panels::Document& document, TesterGUIService& service);

private:
    void ShowHeader();
    void ColorBackground();
    void BindCloseButton();
    void BindLayoutSlider();
    void BindDensitySlider();
    /// Its value is remembered under `key`.
    void BindSlider(const char* name, const char* key, float defaultValue, Range range,
                    std::function<void(float)> apply);
    void PlaceConsole();
    void AddPanels();
    void AddPanel(const std::shared_ptr<ITesterGUIFoldout>& panel);
    void HideScrollBar();
    void WatchEventSystem();

    const engine::Ref<engine::panels::Document> document;
    const engine::Ref<TesterGUIService> service;
    const std::shared_ptr<Configuration::TesterGUIConfigNode> config;
    const std::shared_ptr<engine::panels::Element> root;
    const std::shared_ptr<engine::panels::Element> view, tools;  ///< places of the console and the panels, or null
    std::vector<std::unique_ptr<Foldouts::FoldoutFactory>> sections;
};

}  // namespace Quorvane::TesterGUI::Launcher
