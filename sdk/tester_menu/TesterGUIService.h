#pragma once
#include <optional>

#include "engine/core/Object.h"
#include "engine/core/Task.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

namespace Quorvane::TesterGUI {

namespace Configuration {
class TesterGUIConfigNode;
}
namespace Launcher {
class DocumentBinding;
}
namespace Output {
class OutputPanel;
class StatusDisplayer;
}  // namespace Output

/// The hidden menu for testers: finds its panels, opens and closes it and remembers whether it was open.
class TesterGUIService : public ITesterGUIService, public engine::Object {
public:
    using Panels = std::vector<std::shared_ptr<ITesterGUIFoldout>>;

    std::shared_ptr<Output::OutputPanel> console;  ///< from the start of the service on
    std::optional<Panels> toolFoldouts;            ///< sorted by name; from the first opening on

    /// From the moment when the whole SDK has started.
    bool IsInitialized() const override { return isInitialized; }
    void Initialize() override;
    void Deinitialize() override;

    void AttachToDocument(engine::panels::Document& document) override;
    void Show() override;
    void Hide() override { Hide(true); }
    void Hide(bool savePreference);
    bool IsVisible() const override { return isVisible; }

    void ShowFPSCounter() override;
    void HideFPSCounter() override;
    void PlaceFPSMarker(const std::string& description) override;
    void SetFPSPosition(const engine::Rect& normalizedRect) override;

    void DisplayStatus(const std::string& message) override;
    /// Never null.
    std::shared_ptr<Configuration::TesterGUIConfigNode> ConfigNode();
    /// Makes `toolFoldouts` anew.
    const Panels& CreateToolInstances();

private:
    void OnCoreInitialized();
    engine::Task<> OpenAtStart();
    engine::Task<> Bind(engine::Ref<engine::panels::Document> document);
    static std::shared_ptr<ITesterGUIFoldout> CreatePanel(const engine::Type& type);
    void SaveVisibility() const;

    std::shared_ptr<Configuration::TesterGUIConfigNode> configNode;
    std::shared_ptr<IElementFactory> consoleFactory;
    std::shared_ptr<Output::StatusDisplayer> statusDisplayHandler;  ///< of the present document
    std::shared_ptr<Launcher::DocumentBinding> binding;             ///< likewise
    bool isInitialized = false;
    bool isVisible = false;
};

}  // namespace Quorvane::TesterGUI
