/*
 * Runs the tester menu from the start of the service to its stop. Once the core has started,
 * OpenAtStart waits for the remote settings and may call Show, which only asks for the document.
 * AttachToDocument passes a document to Bind, which makes the panels on the first opening,
 * connects them and sets `isVisible`. Until then the menu counts as closed for Hide and
 * DisplayStatus. The panels outlive a closing, while the status display and the binding are
 * replaced for each document.
 */
#include "sdk/tester_menu/TesterGUIService.h"

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/DocumentBinding.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/console/OutputPanel.h"
#include "sdk/tester_menu/console/StatusDisplayer.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"
#include "sdk/tester_menu/elements/ElementFactory.h"
#include "sdk/tester_menu/frame_rate/FpsCounterService.h"

using namespace engine;
using Quorvane::TesterGUI::Configuration::TesterGUIConfigNode;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::TesterGUI {

// Start and end

void TesterGUIService::Initialize() {
    // The core may already be up or still starting; both ways lead to OnCoreInitialized, at once
    // or through the event.
    if (Core::IsInitialized())
        OnCoreInitialized();
    else
        Core::InitializationSucceeded.Subscribe(this, &TesterGUIService::OnCoreInitialized);
    consoleFactory = std::make_shared<Foldouts::ElementFactory>();
    console = std::make_shared<Output::OutputPanel>(*consoleFactory);
    console->Setup();
}

void TesterGUIService::OnCoreInitialized() {
    // Also reached by the direct call from Initialize, when nothing was subscribed.
    Core::InitializationSucceeded.Unsubscribe(this, &TesterGUIService::OnCoreInitialized);
    // Has to be set before OpenAtStart, which checks it and may get that far without any wait when
    // the remote configuration is switched off.
    isInitialized = true;
    (void)OpenAtStart();
}

Task<> TesterGUIService::OpenAtStart() {
    // Checked again after the wait, since the service may have been stopped or be gone by then.
    const Ref<TesterGUIService> self = this;
    try {
        const std::shared_ptr<TesterGUIConfigNode> settings = ConfigNode();
        // Comes before the question below because the answer can change `disableTesterGUI`. If the
        // fetch throws, the menu is not opened at start, but Show still works later.
        co_await settings->UpdateRemoteConfigAsync();
        if (self && self->isInitialized && settings->ShouldShowOnStart()) Show();
    } catch (const std::exception& error) {
        Log::ErrorFormat("[TesterGUI] Exception when getting remote configuration {0}", error.what());
    }
}

// Undoes what Initialize and CreatePanel set up. Clearing `isInitialized` also keeps an
// OpenAtStart that is still waiting from opening the menu afterwards.
void TesterGUIService::Deinitialize() {
    if (toolFoldouts)
        for (const auto& panel : *toolFoldouts)
            if (auto* starting = dynamic_cast<IStartOnTesterGUIServiceInitialize*>(panel.get()))
                starting->OnDeinitialize();
    if (console) console->Teardown();
    isInitialized = false;
    Hide(false);                             // the next run of the app opens it again
    // Hide returns early while Bind has not yet set `isVisible`, so the document is closed here
    // directly.
    TesterGUIDocumentHandler::HideStatic();  // also one that was shown a moment ago
}

// Looked up on first use and then kept, so all callers share one node and see the changes made by
// the remote check.
std::shared_ptr<TesterGUIConfigNode> TesterGUIService::ConfigNode() {
    if (!configNode) configNode = Core::Config()->GetConfigNode<TesterGUIConfigNode>(TesterGUIConfigNode::ConfigKey);
    return configNode;
}

// Showing and hiding

void TesterGUIService::Show() {
    if (!isVisible) TesterGUIDocumentHandler::ShowStatic();
}

void TesterGUIService::AttachToDocument(panels::Document& document) {
    (void)Bind(&document);
}

// Finishes the opening one step after the document was attached. Any failure closes the document
// again and leaves the menu hidden.
Task<> TesterGUIService::Bind(Ref<panels::Document> document) {
    const Ref<TesterGUIService> self = this;
    co_await Yield();
    if (!self || !document || !document->IsOn()) co_return;  // closed again meanwhile
    try {
        // The console is made in Initialize; throwing here lets the handler below close the
        // document.
        if (!console) throw std::runtime_error("The menu is shown before its service has started");
        statusDisplayHandler = std::make_shared<Output::StatusDisplayer>(*document);
        // Panels are made once and reused by later openings. The count in the status line below
        // relies on the list being there.
        if (!toolFoldouts) CreateToolInstances();
        binding = std::make_shared<Launcher::DocumentBinding>(*document, *this);
        // Set before the status line at the end, because DisplayStatus drops messages while the
        // menu is not visible.
        isVisible = true;
        SaveVisibility();
        OnVisibilityChanged.Raise(true);
        DisplayStatus(Format("TesterGUI started with {0} foldouts.", toolFoldouts->size()));
    } catch (const std::exception& error) {
        Log::ErrorFormat("[TesterGUI] Exception {0}", error.what());
        // Hide would not do here: it returns early if the failure came before `isVisible` was set,
        // and otherwise it would save the closed state and raise its events.
        isVisible = false;
        TesterGUIDocumentHandler::HideStatic();
    }
}

void TesterGUIService::Hide(bool savePreference) {
    if (!isVisible) return;
    // Cleared first, so SaveVisibility stores the closed state and a listener that calls Hide
    // again returns at once.
    isVisible = false;
    if (savePreference) SaveVisibility();
    TesterGUIDocumentHandler::HideStatic();
    OnVisibilityChanged.Raise(false);
    Hidden.Raise();
}

void TesterGUIService::SaveVisibility() const {
    // Stored as 1 for open and 0 for closed; TesterGUIConfigNode::SavedState compares with 1.
    SettingsStore::SetInt(TesterGUIConfigNode::VisibilityPrefsKey, isVisible);
    SettingsStore::Save();
}

void TesterGUIService::DisplayStatus(const std::string& message) {
    if (isVisible && statusDisplayHandler) statusDisplayHandler->DisplayStatus(message);
}

// Panels

const TesterGUIService::Panels& TesterGUIService::CreateToolInstances() {
    const Utility::TimeTracker time;
    const std::vector<const Type*> types = ReflectionUtility::GetInheritingTypes(Types::Of<ITesterGUIFoldout>());
    int hidden = 0;
    std::string hiddenNames;
    std::vector<std::pair<std::string, std::shared_ptr<ITesterGUIFoldout>>> named;
    for (const Type* type : types) {
        // Asked before anything is made, so the constructor and OnInitialize of a hidden panel do
        // not run.
        if (!ConfigNode()->enabledStatusConfiguration.ShouldDisplayFoldout(*type)) {
            // The separator depends on the count before this one: hidden panels A and B give "A,
            // B", with nothing in front of A.
            hiddenNames += (hidden++ ? ",  " : "") + type->name;
            continue;
        }
        // One try for each panel, so a class that fails is logged and left out while the others
        // still appear.
        try {
            const std::shared_ptr<ITesterGUIFoldout> panel = CreatePanel(*type);
            named.emplace_back(panel->Name(), panel);
        } catch (const std::exception& error) {
            Log::ErrorFormat("[{0}] Error while  creating foldout of type {1}: {2}.", "TesterGUIService",
                             type->fullName, error.what());
        }
    }
    // Lower case in the invariant locale makes the order independent of letter case and device
    // language: "Network", "audio", "ads" become "ads", "audio", "Network". Equal names keep the
    // order in which their types were found.
    std::ranges::stable_sort(named, {}, [](const auto& one) { return Lower(one.first, Locale::Invariant()); });
    // Drops the former list. An empty list still counts as made, so Bind does not search again
    // when there are no panels.
    toolFoldouts.emplace();
    for (const auto& [name, panel] : named) toolFoldouts->push_back(panel);

    if (!hidden)
        Log::InfoFormat("[TesterGUI] Generation for {0} foldouts took {1} ms.", types.size(), time.Millis());
    else
        Log::InfoFormat(
            "[TesterGUI] not displaying {0} foldouts set to hidden in ConfigNode: {1}). Generation took "
            "{2} ms.",
            hidden, hiddenNames, time.Millis());
    return *toolFoldouts;
}

// Makes one panel and starts it if it wants that. Exceptions go to CreateToolInstances, which
// skips the panel.
std::shared_ptr<ITesterGUIFoldout> TesterGUIService::CreatePanel(const Type& type) {
    auto panel = ReflectionUtility::CreateInstance(&type).As<ITesterGUIFoldout>();
    if (!panel) throw std::runtime_error("It can't be made without arguments");
    if (auto* starting = dynamic_cast<IStartOnTesterGUIServiceInitialize*>(panel.get())) starting->OnInitialize();
    return panel;
}

// Frame times

static FpsCounter::FpsCounterService* FrameRate() {
    return Core::GetService<FpsCounter::FpsCounterService>();
}

void TesterGUIService::ShowFPSCounter() {
    if (auto* counter = FrameRate()) counter->SetVisbile(true);
}
void TesterGUIService::HideFPSCounter() {
    if (auto* counter = FrameRate()) counter->SetVisbile(false);
}
void TesterGUIService::PlaceFPSMarker(const std::string& description) {
    if (auto* counter = FrameRate()) counter->PlaceFPSMarker(description);
}
void TesterGUIService::SetFPSPosition(const Rect& normalizedRect) {
    // The service can exist without a displayer, so both are checked.
    if (auto* counter = FrameRate(); counter && counter->displayer) counter->displayer->SetRect(normalizedRect, true);
}

DESCRIBE(TesterGUIService, ITesterGUIService) {
    MARK(RequiredServicesAttribute{"Quorvane.Engine.IHostComponentService"});
}

}  // namespace Quorvane::TesterGUI
