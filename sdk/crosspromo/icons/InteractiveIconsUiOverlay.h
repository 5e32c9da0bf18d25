#pragma once
#include "engine/core/Static.h"
#include "engine/panels/Document.h"
#include "sdk/crosspromo/icons/InteractiveIcon.h"

namespace Quorvane::CrossPromo::InteractiveIconsUI {

/// A panel with several icons. Each element of its layout with the class "icon" is the place of one.
class InteractiveIconsUiOverlay : public engine::Component {
public:
    static constexpr const char* IconClassname = "icon";
    static constexpr float MmInInch = 25.4f;

    static inline engine::Static<engine::Ref<InteractiveIconsUiOverlay>> Instance;  ///< the last one made
    static inline engine::Static<engine::Event<>> Init;                             ///< one has been enabled

    int32_t iconCount = 4;  ///< follows the layout
    bool showIconsOnStart = false;
    bool overrideIconSizeInLayout = false;
    float iconSizeInMm = 15;                                   ///< on the screen, when it overrides the layout's
    engine::Ref<engine::panels::Document> iconLayoutDocument;  ///< none: the one on the same object

    /// As soon as all have their pictures; asks for ads first when there are none yet.
    void ShowAll();
    void HideAll();
    void UnloadAll();

    void OnCreate() override { Instance = this; }
    void OnEnable() override;
    void OnStart() override;
    void OnDestroy() override { DropAds(); }

private:
    void Begin(engine::Routine routine);
    engine::Routine PrepareAds();
    engine::Routine ShowWhenReady();
    void BindSlot(size_t slot);
    void SetIconSize();
    /// Null for a slot without one.
    std::shared_ptr<InteractiveIcons::InteractiveIcon> AdOf(size_t slot) const;
    void Show(bool shown);
    void DropAds();

    std::shared_ptr<engine::panels::Element> root;
    std::vector<std::shared_ptr<engine::panels::Element>> icons;          // the slots
    std::vector<std::shared_ptr<InteractiveIcons::InteractiveIcon>> ads;  // by slot, empty until prepared
    engine::RoutineHandle work;
};

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
