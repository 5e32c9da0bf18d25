#pragma once
#include <unordered_set>
#include <vector>

#include "engine/core/Static.h"
#include "engine/render/Camera.h"
#include "engine/render/CommandList.h"
#include "engine/scene/Scenes.h"
#include "game/core/outline/OutlineRegistry.h"

/// Draws outlines around objects whose material asks for them: the camera first draws them as numbers into a mask,
/// then a pass over its finished picture looks up colour and width of each number. There is at most one.
class UniversalOutlineEffect : public engine::Component {
public:
    using Renderers = std::vector<engine::Renderer*>;
    static constexpr float _OutlineMaxWidth = 32;  ///< pixels

    engine::Ref<engine::Camera> outlineCamera3D;  ///< none: the own one
    engine::Ref<engine::Shader> outlinePostProcessShader, outlineMaskShader;

    /// Made on a camera of the scene when there is none; null without a camera.
    static UniversalOutlineEffect* Instance();
    static bool IsInitialized() { return instance.Get() != nullptr; }
    static void CreateInstance();
    /// Looks at the whole scene anew. Returns whether anything is outlined; also works before the effect is made.
    static bool FullScanRenderers();
    static const OutlineRegistry& Registry() { return registry; }

    void OnCreate() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnImage(engine::RenderTexture* source, engine::RenderTexture* target) override;

    /// A full scan follows at the end of the frame.
    void OnTrackerChanged() { isPendingFullScan |= !isScanning; }
    void OnOutlineEnabledChanged() { OnTrackerChanged(); }

    void RegisterBranch(const engine::SceneObject& root) { RegisterRenderers(root.AllBelow<engine::Renderer>()); }
    void RegisterRenderers(const Renderers& renderers);
    void UnregisterBranch(const engine::SceneObject& root);
    void UnregisterRenderers(const Renderers& renderers);
    /// Only renderers that came or went since the last look; returns whether there were any.
    bool ReScanRenderers();
    /// Scans when other materials ask for outlines than at the last full scan.
    bool CheckKeywordChanges();

    /// For the shader of the second pass: colour, and width and fade, of each number.
    const engine::Texture* ColorTexture() const { return _paramColorTex; }
    const engine::Texture* WidthTexture() const { return _paramWidthTex; }

private:
    using Pixels = std::vector<engine::Color32>;
    using MaterialIds = std::unordered_set<uint32_t>;

    static MaterialIds OutlinedMaterials();
    void HandleSceneLoaded(engine::SceneRef scene, engine::Mode mode);
    void EndScan() { isScanning = false; }
    void RebuildCommandBuffer();
    void RecordMask();
    void PrepareMask();
    void ReleaseMask();
    /// Returns the widest outline in whole pixels.
    float UpdateParameters();
    void UploadParameters();
    /// The share of the picture that outlines can reach, as lower left and upper right corner.
    engine::Vector4 OutlinedArea(float radius) const;

    engine::Ref<engine::Material> _maskMat, _compositeMat;
    engine::Ref<engine::RenderTexture> _maskRT;
    engine::Ref<engine::CommandList> _cmdBuffer;
    engine::Ref<engine::Texture> _paramColorTex, _paramWidthTex;
    Pixels _colorPixels, _widthPixels;  ///< by number
    bool isPendingFullScan = false;

    // Outlives the effect: levels are looked at before one is made.
    static inline engine::Static<OutlineRegistry> registry;
    static inline engine::Static<MaterialIds> _lastFrameOutlinedMats;
    static inline engine::Static<engine::Ref<UniversalOutlineEffect>> instance;
    static inline engine::Static<bool> isScanning{false};  ///< and a moment longer: a scan's own trackers report too
    static inline engine::Static<uint64_t> destroyedInFrame{~uint64_t(0)};
};
