/*
 * Lists the fetched remote values and lets a tester switch local overrides on or off. Filling the
 * panel stores the service, the config node and the interface elements that later callbacks write
 * to, so it has to come before a fetch. An update from the service and a successful fetch end in
 * the same listing, which marks the keys that have overrides.
 */
#include "sdk/tester_menu/service_panels/FirebaseRemoteConfigFoldout.h"

#include <map>

#include "engine/core/Describe.h"
#include "engine/core/Loop.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Firebase {

using Configuration::FirebaseRemoteConfigConfigNode;
using Configuration::OverrideKeyValuePair;

void FirebaseRemoteConfigFoldout::FillContent(Factory& factory) {
    service = Core::GetService<IFirebaseRemoteConfigService>();
    if (!service) {
        factory.AddLabel("Firebase remote config service not available.");
        return;
    }
    node = Core::Config()->GetConfigNode<FirebaseRemoteConfigConfigNode>(FirebaseRemoteConfigConfigNode::ConfigKey);
    panel = &factory;
    remoteValues = &factory.AddSubFactory("Remote Values");
    remoteValues->AddLabel("No values received (Please fetch).");
    service->RemoteConfigUpdated.Unsubscribe(
        this, &FirebaseRemoteConfigFoldout::RemoteConfigUpdated);  // the menu may open many times
    service->RemoteConfigUpdated.Subscribe(this, &FirebaseRemoteConfigFoldout::RemoteConfigUpdated);
    factory.AddButton("Fetch Remote Config", [this] { FetchRemoteConfig(); });
    AddOverrides(factory);
}

void FirebaseRemoteConfigFoldout::FetchRemoteConfig() {
    // An empty set clears the old list, so the heading reads "Remote Values (0)" until the answer
    // comes.
    ShowValues({});
    // The answer may come after this foldout is gone, so the reference is tested before use.
    const auto succeeded = [self = Ref(this)](const SharedValues& values) {
        Log::InfoFormat("[FirebaseRemoteConfigFoldout] Config Received with {0} values", values->Count());
        if (self) self->ShowValues(*values);
    };
    // Holds the panel of the press itself: the message goes there even if the menu is filled again
    // before the fetch fails.
    const auto failed = [panel = panel] {
        Log::Info("[FirebaseRemoteConfigFoldout] Fetch failed");
        if (panel) panel->AddLabel("Fetch failed.");
    };
    service->FetchRemoteConfig(succeeded, failed);
}

void FirebaseRemoteConfigFoldout::ShowValues(const IFirebaseRemoteConfigService::Values& values) {
    if (!remoteValues) return;
    remoteValues->Clear();
    remoteValues->SetText(Format("Remote Values ({0})", values.Count()));
    // The copy into a map sorts the labels by key.
    for (const auto& [key, value] : std::map<std::string, std::string>(values.begin(), values.end()))
        remoteValues->AddValueLabel(key, value + OverrideMarks(key));
}

/// Whether a tester's value is used in its place, or could be.
std::string FirebaseRemoteConfigFoldout::OverrideMarks(const std::string& key) const {
    // One key may have several entries. With one enabled and one disabled, the result is "
    // [Override] [Override Available]" while overrides are in use, and a single " [Override
    // Available]" while they are not.
    bool hasEnabled = false, hasDisabled = false;
    for (const OverrideKeyValuePair& entry : node->overrideValues)
        if (entry.key == key) (entry.Enabled() ? hasEnabled : hasDisabled) = true;
    if (!node->UseOverrideValues()) return hasEnabled || hasDisabled ? " [Override Available]" : "";
    return std::string(hasEnabled ? " [Override]" : "").append(hasDisabled ? " [Override Available]" : "");
}

void FirebaseRemoteConfigFoldout::AddOverrides(Factory& factory) {
    std::vector<OverrideKeyValuePair> overrides = node->overrideValues;
    // Filters a copy, as the node's own list must keep its disabled entries for the marks.
    std::erase_if(overrides, [](const auto& entry) { return !entry.Enabled(); });
    if (overrides.empty()) return;

    // Made before the toggle, whose callback shows it, but added after it.
    const auto restart = factory.GetButton("Restart App to apply changes", Loop::Quit);
    restart->style.display = false;
    const auto use = [&factory, node = node, restart](bool isOn) {
        restart->style.display = true;
        node->SetUseOverrideValues(isOn);
        if (Device::facts.inEditor)
            factory.AddLabel("This change is not saved in the Editor. Use the ConfigNode to enable/disable");
    };
    factory.AddToggle(Format("Use {0} overrides", overrides.size()), node->UseOverrideValues(), use);
    factory.Add(restart);

    // The method can say no while the field says yes; the label then points to the toggle of this
    // install.
    if (!node->UseOverrideValues()) {
        factory.AddLabel(node->useOverrideValues ? "Use the toggle to enable overrides for this install."
                                                 : "Overrides are disabled globally.");
        return;
    }
    // Built once: moving the toggle does not change this list until the panel is filled again.
    factory.AddLabel("Used value overrides:");
    const auto box = factory.AddRoundedBox();
    for (const OverrideKeyValuePair& entry : overrides) factory.AddLabelTo(entry.ToText(), *box);
}

DESCRIBE(FirebaseRemoteConfigFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Firebase
