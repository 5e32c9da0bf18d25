#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/tester_menu/configuration/ConsoleConfiguration.h"
#include "sdk/tester_menu/configuration/FPSCounterSettings.h"
#include "sdk/tester_menu/configuration/FirebaseRemoteEnableCheck.h"
#include "sdk/tester_menu/configuration/FoldoutVisibility.h"
#include "sdk/tester_menu/configuration/LauncherConfiguration.h"

namespace Quorvane::TesterGUI::Configuration {

/// When panels are filled.
enum class FillContentMoment { OnFoldoutFirstExpanded, OnTesterGUIOpened };

struct GeneralConfiguration {
    bool showOnStartup = false;
    bool disableTesterGUI = false;             ///< no gesture, no opening at start, no capture of the log
    bool rememberStateBetweenSessions = true;  ///< opens at start when it was open when the app last ran
    FillContentMoment fillContentMoment = FillContentMoment::OnFoldoutFirstExpanded;
    bool useFirebaseRemoteConfig = true;  ///< a remote value can change `disableTesterGUI`
};

struct DisplayConfiguration {
    float sortingOrder = 100;
    std::string panelSettingsFileName = "TesterGUI_PanelSettings", layoutFileName = "TesterGUI_Layout";
    bool showAutoScrollOnMain = true;  ///< the console has a toggle of its own for it
    float backgroundOpacity = 0.7f;    ///< 0 to 1
};

/// The settings of the tester menu.
class TesterGUIConfigNode : public Quorvane::Config::ConfigNode,
                            public std::enable_shared_from_this<TesterGUIConfigNode> {
public:
    static constexpr const char *ConfigKey = "TesterGUIConfigNode", *VisibilityPrefsKey = "TesterGUIVisibilityKey",
                                *DefaultNodeFileName = "Tester GUI Config Node";

    GeneralConfiguration generalConfiguration;
    Launcher::LauncherConfiguration launcherConfiguration;
    DisplayConfiguration displayConfiguration;
    ConsoleConfiguration console;
    FPSCounterSettings fpsCounterSettings;
    FoldoutVisibility enabledStatusConfiguration;
    FirebaseRemoteEnableCheck firebaseChecker;

    std::string Key() const override { return ConfigKey; }

    bool ShouldShowOnStart() const;
    /// The menu was open when the app last ran, and that counts.
    bool SavedState() const;
    /// Switches the menu on or off as the remote configuration says. An error of the fetch comes out.
    engine::Task<RemoteFlagState> UpdateRemoteConfigAsync();
};

}  // namespace Quorvane::TesterGUI::Configuration
