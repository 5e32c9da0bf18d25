#pragma once
#include "engine/scene/Component.h"
#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

namespace Quorvane::Localization {
class LocalizedTextMesh;
}
namespace engine {
class Collider;
class SpriteRenderer;
}  // namespace engine

/// Shows one of the maker's apps where no paid ad does.
class GadsmeCrossPromoObject : public engine::Component {
public:
    bool overrideTransValByContentVal = true;  ///< it moves to where its content stands
    engine::Ref<engine::SceneObject> crossPromoContent;
    std::vector<engine::Ref<engine::SceneObject>> crossPromoContents;  ///< shown with it; may have gaps
    engine::Ref<engine::Collider> crossPromoCollider;
    engine::Ref<engine::SpriteRenderer> icon;
    engine::Ref<Quorvane::Localization::LocalizedTextMesh> title;

    DisplayAppEnumType DisplayApp() const { return displayApp; }
    /// Without an app nothing shows.
    void Offer(const DisplayAppEntry& app, bool shown);
    void SetEnable(bool state);

private:
    void Initialize(const DisplayAppCrossPromoInfo& info);

    DisplayAppEnumType displayApp = DisplayAppEnumType::NONE;
};
