#pragma once
#include "engine/scene/Layers.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/services/promotion/CrossPromoOrder.h"

namespace engine {
class Camera;
}
class GadsmePointerBlockHelper;

/// Starts the billboards of the levels, decides when they take taps, and draws the maker's apps for those without an
/// ad.
class GadsmeBinding : public Utils::SceneSingleton<GadsmeBinding> {
public:
    static constexpr const char* GadsmeLayerName = "Billboard";
    static int GadsmeLayer() { return engine::Layers::Number(GadsmeLayerName); }
    static engine::LayerMask GadsmeLayerMask() { return engine::Layers::Mask({GadsmeLayerName}); }
    static int IgnoreLayer() { return engine::Layers::Number("Ignore Raycast"); }

    /// Whether there are billboards, whether they only promote the maker's apps, and whether they take taps in runs.
    static inline engine::Static<engine::Event<bool, bool, bool>> IsInitializedEvent;

    // Defaults; remote configuration may replace them.
    bool forceClicableOnGameplay = false;
    bool useOnlyCP = false;
    bool useAllAvailableCP = false;
    CrossPromoOrder::Apps crossPromoOrder;

    engine::Ref<engine::Camera> gadsmeCamera;    ///< through which billboards are seen and hit; none: the main one
    engine::Ref<engine::Camera> gadsmeCameraUI;  ///< the same after a run; none: that of a canvas

    bool IsInitialized = false;
    bool IsGadsmeEnabled = false, UseOnlyCP = false, ForceClicable = false;

    bool CanUseCrossPromo() const { return IsGadsmeEnabled; }
    engine::Camera* GadsmeCamera() const;
    /// Whether billboards take taps.
    void SetInteractions(bool state, bool fromGameplay);
    void SwitchCameraToUI();
    void SetGadsmeCamera(engine::Camera* camera);
    /// The next app to promote; null without one.
    DisplayAppEntry GetCrossPromoInfo() { return crossPromo.Draw(crossPromoOrder); }
    void CrossPromoClicked(DisplayAppEnumType app);

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine StartUp();
    void TQPluginsBindingInitialized();
    void LevelLoadedEvent(const std::string&, bool, const std::vector<engine::SceneObject*>&);
    void SetCustomBlock(bool isBlocked);
    void ApplyTaps() const;

    static inline engine::Static<CrossPromoOrder> crossPromo{"GadsmeBinding", "GADSME_CROSSPROMO_ORDER"};

    engine::Ref<GadsmePointerBlockHelper> pointerBlock;
    bool touchBlockedState = false;
    int interactionsState = -1;  ///< -1 = not set yet
};
