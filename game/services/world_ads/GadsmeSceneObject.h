#pragma once
#include "engine/scene/Component.h"
#include "game/economy/roster/NewCarCounterManager.h"

class AnimatedObject;
class GadsmeCrossPromoObject;
class GuiRectAnim;
class KinematicRigid;
namespace engine {
class BillboardPlacement;
class Collider;
}  // namespace engine

/// One billboard of a level: shows a paid ad or one of the maker's apps, and may let go the props around it.
class GadsmeSceneObject : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    engine::Ref<engine::SceneObject> content;  ///< all that shows; none: the own object
    engine::Ref<engine::BillboardPlacement> placement;
    engine::Ref<engine::Collider> placementCollider;
    engine::Ref<GadsmeCrossPromoObject> crossPromoObject;  ///< for want of an ad; optional
    // When the props of the billboard get loose: at the start of a run, or when the intro lets the vehicle go.
    bool enableRigidWithGameplay = false, enableRigidWithSlay = false;
    bool ignoreCollisionsWithCar = false;  ///< the vehicle drives through the colliders below
    Refs<engine::Collider> collidersToIgnore;
    Refs<GuiRectAnim> guiShowHideWithGadsme;  ///< panels that come with the ad
    Refs<AnimatedObject> startAnimations;

    int isPlacementEnabled = -1;  ///< whether the ad has loaded; -1 = not known yet
    int isPlacementVisible = -1;  ///< whether it is drawn; -1 = not known yet

    bool CanEnableCrossPromo() const {
        return isPlacementEnabled == 0 || (isPlacementEnabled == -1 && isPlacementVisible != 1);
    }
    /// A tap on the maker's app.
    void CrossPromoClicked();
    void DisablePlacementCollider();

    void OnCreate() override;

private:
    void FollowPlacement();
    void GadsmeBindingInitialized(bool isGadsmeEnabled, bool useOnlyCP, bool forceClicable);
    void RandomizeCrossPromoObject();
    void ShowCrossPromo();
    void ContentFailed();
    void ContentLoaded();
    void RenderChange(bool state);

    void CarSelected(const NewCarCounterManager::CarSettings&) { IgnoreCarCollisions(); }
    void IgnoreCarCollisions();
    void GameplayStart();
    void GameplayStartDeleyed();
    void ReleaseProps();

    Refs<KinematicRigid> kinematicRigids;
};
