#pragma once
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Firebase {

/// The values that the maker has set from afar, and a switch for those that testers put over them.
class FirebaseRemoteConfigFoldout : public TesterGUI::ITesterGUIFoldout, public engine::Object {
public:
    std::string Name() const override { return "Firebase Remote Config"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;

private:
    using Factory = TesterGUI::IElementFactory;
    using SharedValues = IFirebaseRemoteConfigService::SharedValues;

    void RemoteConfigUpdated(SharedValues values, std::vector<std::string>) { ShowValues(*values); }
    void FetchRemoteConfig();
    void ShowValues(const IFirebaseRemoteConfigService::Values& values);
    std::string OverrideMarks(const std::string& key) const;
    void AddOverrides(Factory& factory);

    // Of the menu that was opened last.
    engine::Ref<Factory> panel, remoteValues;
    engine::Ref<IFirebaseRemoteConfigService> service;
    std::shared_ptr<Configuration::FirebaseRemoteConfigConfigNode> node;
};

}  // namespace Quorvane::Firebase
