#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// For those who build characters: compares the children of two models, which must agree in name and order.
/// Effects, marked by "CFXM", don't count.
class CheckModelChilds : public engine::Component {
public:
    engine::Ref<engine::SceneObject> model1, model2;

    /// Parents before their children.
    static void CollectChildren(std::vector<engine::SceneObject*>& list, const engine::SceneObject* root);
    static void CheckModels(const engine::SceneObject* model1, const engine::SceneObject* model2, bool debugOnlyFail);
};
