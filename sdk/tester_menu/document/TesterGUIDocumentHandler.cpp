/*
 * Shows the tester menu's document over the game and puts the game back as it was afterwards.
 * Showing checks the document, hides the developer console, enables the document, switches off the
 * game's UI input and lets the menu service bind to the new elements; hiding undoes this. The
 * handler in use, the visible flag and the input that was switched off are static, so they don't
 * depend on one handler's life.
 */
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"

#include "engine/input/Input.h"
#include "engine/panels/DeveloperConsole.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Resources.h"
#include "engine/ui/UiInput.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

using namespace engine;

namespace Quorvane::TesterGUI {

// Callers use the result unchecked, so the node has to be in the configuration before the menu is
// first shown.
static std::shared_ptr<Configuration::TesterGUIConfigNode> Settings() {
    using Configuration::TesterGUIConfigNode;
    return Core::Config()->GetConfigNode<TesterGUIConfigNode>(TesterGUIConfigNode::ConfigKey);
}

TesterGUIDocumentHandler& TesterGUIDocumentHandler::Instance() {
    // This can run before the found handler's OnStart, which then sees itself as the instance and
    // stays.
    if (!instance) instance = FindFirst<TesterGUIDocumentHandler>();
    if (!instance) {
        SceneObject* object = SceneObject::Create("TesterGUI");
        Scenes::Keep(object);
        instance = object->Add<TesterGUIDocumentHandler>();
    }
    return *instance;
}

void TesterGUIDocumentHandler::ShowStatic() {
    if (!Instance().ShowDocument()) Log::Error("[TesterGUI] Could not show UI Document.");
}

// The first handler to be recorded wins. A second one leaves before showOnStart is read, so it
// can't show the menu again.
void TesterGUIDocumentHandler::OnStart() {
    if (!instance) instance = this;
    if (instance != this) return Destroy(this);
    if (showOnStart) ShowDocument();
}

bool TesterGUIDocumentHandler::ShowDocument() {
    if (isShowing) return true;
    // Nothing of the game has been touched so far, so a failure here needs no undoing.
    if (!CheckDocument()) return false;
    developerConsoleWasVisible = std::exchange(DeveloperConsole::visible.Value(), false);
    Doc().SetEnabled(true);
    // HideDocument does nothing while isVisible is false, so the flag must be set before BuildUI
    // can fail and call for the undoing.
    isShowing = isVisible = true;
    SetEventActive(false);
    const bool isBuilt = BuildUI();
    if (!isBuilt) HideDocument();  // it must not block the game
    return isBuilt;
}

/// What is missing now may be there at the next showing.
bool TesterGUIDocumentHandler::CheckDocument() {
    if (wasChecked) return true;
    const Configuration::DisplayConfiguration& display = Settings()->displayConfiguration;
    panels::Document& document = Doc();

    // A layout already set on the document wins over the configured one.
    Ref layout = document.layout;
    if (!layout) layout = Resources::Find<panels::Layout>(display.layoutFileName);
    if (!layout) {
        Log::ErrorFormat("[{0}:{1}] Failed to load layout.", "TesterGUIDocumentHandler", "CheckDocument");
        return false;
    }
    if (!document.settings) {
        const auto* settings = Resources::Find<panels::PanelSettings>(display.panelSettingsFileName);
        if (!settings) {
            Log::InfoFormat("[{0}:{1}] Failed to load panel settings.", "TesterGUIDocumentHandler", "CheckDocument");
            return false;
        }
        // The name and the sorting order are written to a copy, which leaves the loaded resource
        // as it is for its other users.
        document.settings = settings->Copy();
        document.settings->name = "TesterGUI";
        document.settings->sortingOrder = display.sortingOrder;
    }
    document.layout = layout;
    return wasChecked = true;
}

bool TesterGUIDocumentHandler::BuildUI() {
    if (!Doc().Root()) {
        Log::Error("[TesterGUI] Could not find root visual element, loading document failed?");
        return false;
    }
    // A missing service is no failure: the document is shown, with nothing bound to it.
    if (auto* service = Core::GetService<ITesterGUIService>()) service->AttachToDocument(Doc());
    return true;
}

void TesterGUIDocumentHandler::HideDocument() {
    if (!isVisible) return;  // the handler that showed it may have gone with its scene
    Doc().SetEnabled(false);
    isShowing = isVisible = false;
    SetEventActive(true);
    DeveloperConsole::visible = developerConsoleWasVisible;
}

// Switching off remembers whether there was an input and which one. Switching on leaves an active
// input alone, else enables the remembered one, else makes a new one, but only if one existed
// before.
void TesterGUIDocumentHandler::SetEventActive(bool flag) {
    UiInput* active = UiInput::Current();
    if (!flag) {
        eventSystemExisted = active != nullptr;
        if (!eventSystem) eventSystem = active;
        if (eventSystem) eventSystem->SetEnabled(false);
    } else if (!active) {
        if (eventSystem) return eventSystem->SetEnabled(true);
        if (!eventSystemExisted) return;
        Log::Info("[TesterGUI] Recreating EventSystem, as it existed before and does not exist now");
        SceneObject::Create("EventSystem")->Add<UiInput>();
    }
}

void TesterGUIDocumentHandler::OnLateUpdate() {
    if (!isShowing) return;
    const KeyDevice* keys = engine::Input::Keyboard();
    // The order matters: there may be no keyboard, and the settings are looked up only once Escape
    // is down.
    if (!keys || !keys->Key(Keys::Escape).down || !Settings()->launcherConfiguration.allowClosingWithBack) return;
    if (auto* service = Core::GetService<ITesterGUIService>()) service->Hide();
    HideDocument();  // the service leaves a document alone that it could not bind to
}

DESCRIBE(TesterGUIDocumentHandler, Component) {
    FIELDS(showOnStart);
    // Doc() dereferences the document without a check, so it has to sit on the same object.
    NEEDS(panels::Document);
}

}  // namespace Quorvane::TesterGUI
