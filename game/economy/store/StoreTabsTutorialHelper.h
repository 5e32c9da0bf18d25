#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Shows and hides things anywhere in the scene during some steps of the store's tutorial.
class StoreTabsTutorialHelper : public engine::Component {
public:
    bool hideOnAwake = false;
    std::vector<int> storeTutorialHelperIndex{0};  ///< the steps' indices that it answers to
    std::vector<engine::Ref<engine::SceneObject>> tutorialObjects, hideOnTutorial;

    void Show(int ifIndex) const { Switch(ifIndex, true); }
    void Hide(int ifIndex) const { Switch(ifIndex, false); }

    void OnCreate() override;

private:
    void Switch(int ifIndex, bool on) const;
};
