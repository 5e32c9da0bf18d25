/*
 * Decides whether the menu opens at start, from the local settings, the saved visibility and the
 * remote flag. UpdateRemoteConfigAsync should finish before ShouldShowOnStart is asked, because it
 * may overwrite `disableTesterGUI`.
 */
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"

using namespace engine;

namespace Quorvane::TesterGUI::Configuration {

bool TesterGUIConfigNode::ShouldShowOnStart() const {
    // Disabling wins over both reasons to open.
    return !generalConfiguration.disableTesterGUI && (generalConfiguration.showOnStartup || SavedState());
}

bool TesterGUIConfigNode::SavedState() const {
    return SettingsStore::GetInt(VisibilityPrefsKey) == 1 && generalConfiguration.rememberStateBetweenSessions;
}

Task<RemoteFlagState> TesterGUIConfigNode::UpdateRemoteConfigAsync() {
    if (!generalConfiguration.useFirebaseRemoteConfig) co_return RemoteFlagState::Unspecified;
    // Keeps this node, and the checker inside it, alive until the coroutine ends.
    const auto held = shared_from_this();  // the SDK may be stopped during the wait
    const RemoteFlagState state = co_await firebaseChecker.CheckIfRemoteDisabled();
    // A remote answer overrides the local setting both ways: `Enabled` clears `disableTesterGUI`
    // even if it was set. `Unspecified` leaves it alone.
    if (state != RemoteFlagState::Unspecified)
        generalConfiguration.disableTesterGUI = state == RemoteFlagState::Disabled;
    co_return state;
}

ENUM(FillContentMoment, OnFoldoutFirstExpanded, OnTesterGUIOpened);
DESCRIBE(GeneralConfiguration) {
    FIELDS(showOnStartup, disableTesterGUI, rememberStateBetweenSessions, fillContentMoment, useFirebaseRemoteConfig);
}
DESCRIBE(DisplayConfiguration) {
    FIELDS(sortingOrder, panelSettingsFileName, layoutFileName, showAutoScrollOnMain);
    FIELD(backgroundOpacity).Range(0, 1);
}
DESCRIBE(FPSCounterSettings) {
    FIELDS(captureInTheBackground, sampleCount, textureHeight, plotColor, guidesColor, bgColor, bgColorAlt, markerColor,
           initialRectNormalized, fontSize);
    FIELD(opacity).Range(0.3f, 1);
    FIELDS(textureRefreshInterval);
}
// The checker is not listed, as it holds only the state of the current run.
DESCRIBE(TesterGUIConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(generalConfiguration, launcherConfiguration, displayConfiguration, console, fpsCounterSettings,
           enabledStatusConfiguration);
}

}  // namespace Quorvane::TesterGUI::Configuration
