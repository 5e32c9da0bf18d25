/*
 * Finds the outlined renderers of the scene and turns them into a picture effect. A scan fills the
 * shared registry and rebuilds the command list that draws the registered renderers into the mask.
 * OnImage then refreshes the two parameter textures from the materials and blends the outlines
 * over the camera's picture. Tracker reports only set a flag, which OnLateUpdate turns into a
 * scan. Registry and scan state are static and so do not depend on an instance, while mask,
 * materials and textures belong to the component and go with it.
 */
#include "game/core/outline/UniversalOutlineEffect.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/render/Mesh.h"
#include "engine/render/Render.h"
#include "game/core/outline/UniversalShaderUtility.h"

using namespace engine;

namespace {

constexpr Color32 NoPixel{0, 0, 0, 0};

Camera* SceneCamera() {
    // Without a main camera the last active perspective camera is taken; orthographic ones alone
    // give null.
    if (Camera* main = Camera::Main()) return main;
    Camera* last = nullptr;
    for (Camera* camera : Camera::Active())
        if (!camera->orthographic) last = camera;
    return last;
}

Texture* ParameterTexture() {
    auto* texture = Make<Texture>(OutlineRegistry::IdCount, 1);
    // One pixel belongs to each number, so filtering must not mix neighbours.
    texture->filter = TextureFilter::Point;
    texture->wrap = TextureWrap::Clamp;
    return texture;
}

uint8_t Byte(float share) {
    // The fraction is cut off, not rounded: 0.5 gives 127.
    return uint8_t(Clamp01(share) * 255);
}

}  // namespace

// Coming and going

UniversalOutlineEffect* UniversalOutlineEffect::Instance() {
    CreateInstance();
    return instance;
}

void UniversalOutlineEffect::CreateInstance() {
    // While a scene is torn down nobody brings the effect back.
    if (instance || destroyedInFrame == Clock::FrameCount()) return;
    // Inactive objects are searched too, so an effect that is merely switched off is not made a
    // second time.
    instance = FindFirst<UniversalOutlineEffect>(Inactive::Include);
    if (instance) return;
    if (Camera* camera = SceneCamera()) instance = camera->Host()->Add<UniversalOutlineEffect>();
}

void UniversalOutlineEffect::OnCreate() {
    if (!instance) instance = this;
    if (!outlineCamera3D) outlineCamera3D = Get<Camera>();
    if (outlineCamera3D) outlineCamera3D->depthTexture = true;
    if (!outlinePostProcessShader) outlinePostProcessShader = Shader::Find("Hidden/OutlinePostProcess");
    if (!outlineMaskShader) outlineMaskShader = Shader::Find("Hidden/OutlineMask");
    if (!outlinePostProcessShader || !outlineMaskShader) {
        Log::Error("[OutlineEffect] Could not find outline shaders. They belong to the resources, below Shaders.");
        // The materials stay null from here on, which RebuildCommandBuffer and OnImage check
        // before they do anything.
        return SetEnabled(false);
    }
    _maskMat = Make<Material>(outlineMaskShader.Get());
    _compositeMat = Make<Material>(outlinePostProcessShader.Get());
    _paramColorTex = ParameterTexture();
    _paramWidthTex = ParameterTexture();
    _colorPixels.assign(OutlineRegistry::IdCount, NoPixel);
    _widthPixels = _colorPixels;
    UploadParameters();
    Scenes::Loaded.Subscribe(this, &UniversalOutlineEffect::HandleSceneLoaded);
}

void UniversalOutlineEffect::OnEnable() {
    if (_cmdBuffer) RebuildCommandBuffer();  // its mask went when it was switched off
}

void UniversalOutlineEffect::OnDisable() {
    // The list draws into the mask, so it leaves the camera before the mask is destroyed.
    if (_cmdBuffer && outlineCamera3D) outlineCamera3D->Detach(_cmdBuffer);
    ReleaseMask();
}

void UniversalOutlineEffect::OnDestroy() {
    // A surplus component must not clear the state of the real instance. The scan flag is reset
    // here because the delayed EndScan was scheduled on this object.
    if (instance == this) {
        instance = nullptr;
        isScanning = false;
        destroyedInFrame = Clock::FrameCount();
    }
    ReleaseMask();
    const std::initializer_list<Object*> own = {_cmdBuffer, _maskMat, _compositeMat, _paramColorTex, _paramWidthTex};
    for (Object* asset : own)
        if (asset) Destroy(asset);
}

// What is outlined

void UniversalOutlineEffect::HandleSceneLoaded(SceneRef, Mode) {
    // A scan of the previous scene may still hold the flag, and FullScanRenderers would then
    // return without looking at the new one.
    isScanning = false;
    FullScanRenderers();
}

void UniversalOutlineEffect::OnLateUpdate() {
    // The request is cleared before the scan, and any number of reports in a frame lead to a
    // single scan.
    if (std::exchange(isPendingFullScan, false)) FullScanRenderers();
}

bool UniversalOutlineEffect::FullScanRenderers() {
    if (isScanning) return false;
    isScanning = true;
    // Starting from an empty registry hands out the numbers from 1 again, so a material's number
    // may differ after each scan.
    registry = OutlineRegistry();
    for (Renderer* renderer : FindAll<Renderer>()) {
        if (!renderer->IsEnabled()) continue;
        registry._knownRendererIds.insert(renderer->Id());
        registry.TryRegisterRenderer(*renderer);
    }
    _lastFrameOutlinedMats = OutlinedMaterials();
    if (instance) {
        instance->RebuildCommandBuffer();
        // A scene load can start a scan while the EndScan of the last one is still waiting; left
        // in place, that call would end this scan's quiet time too early.
        instance->CancelCalls(&UniversalOutlineEffect::EndScan);
        instance->CallAfter(0.01, &UniversalOutlineEffect::EndScan);
    } else {
        isScanning = false;
    }
    return !registry.Renderers().IsEmpty();
}

UniversalOutlineEffect::MaterialIds UniversalOutlineEffect::OutlinedMaterials() {
    MaterialIds ids;
    for (const Renderer* renderer : FindAll<Renderer>())
        if (renderer->IsEnabled())
            for (const Material* material : renderer->Materials())
                if (OutlineRegistry::IsOutlined(material)) ids.insert(material->Id());
    return ids;
}

// Compares sets of material ids: going from {5, 9} to {5, 9, 12} starts a scan, but one more
// renderer with material 9 leaves the set equal and goes unnoticed here.
bool UniversalOutlineEffect::CheckKeywordChanges() {
    MaterialIds now = OutlinedMaterials();
    if (now == _lastFrameOutlinedMats.Value()) return false;
    _lastFrameOutlinedMats = std::move(now);
    FullScanRenderers();
    return true;
}

bool UniversalOutlineEffect::ReScanRenderers() {
    std::unordered_set<uint32_t> present;
    bool isChanged = false;
    for (Renderer* renderer : FindAll<Renderer>()) {
        if (!renderer->IsEnabled()) continue;
        present.insert(renderer->Id());
        if (registry._knownRendererIds.contains(renderer->Id())) continue;
        registry.TryRegisterRenderer(*renderer);
        isChanged = true;
    }
    // If nothing new was found, the present ones are a subset of the known ones, so a different
    // size means that some have gone: 10 known and 9 present, for example.
    isChanged |= present.size() != registry._knownRendererIds.size();
    registry._knownRendererIds = std::move(present);
    return isChanged;
}

void UniversalOutlineEffect::RegisterRenderers(const Renderers& renderers) {
    bool isAnyOn = false;
    for (Renderer* renderer : renderers) {
        if (!renderer || !renderer->IsOn()) continue;
        registry._knownRendererIds.insert(renderer->Id());
        registry.TryRegisterRenderer(*renderer);
        isAnyOn = true;
    }
    if (isAnyOn) RebuildCommandBuffer();
}

void UniversalOutlineEffect::UnregisterBranch(const SceneObject& root) {
    // Includes inactive objects, so that a branch can still be unregistered after it was switched
    // off.
    UnregisterRenderers(root.AllBelow<Renderer>(Inactive::Include));
}

void UniversalOutlineEffect::UnregisterRenderers(const Renderers& renderers) {
    bool isAnyRemoved = false;
    // The compound assignment does not stop at the first success, so every renderer in the list is
    // unregistered.
    for (Renderer* renderer : renderers) isAnyRemoved |= renderer && registry.UnregisterRenderer(*renderer);
    if (!isAnyRemoved) return;
    // Blanks the pixels of freed numbers, so that no old colour or width waits there for the next
    // material to get the number.
    for (const int id : registry.CleanupUnusedMaterialIds())
        if (_compositeMat) _colorPixels[id] = _widthPixels[id] = NoPixel;
    if (_compositeMat) UploadParameters();
    RebuildCommandBuffer();
}

// The mask

void UniversalOutlineEffect::RebuildCommandBuffer() {
    if (!outlineCamera3D || !_maskMat) return;
    if (_cmdBuffer) {
        // Detached before it is refilled, so that the attaching below does not put the same list
        // on the camera twice.
        outlineCamera3D->Detach(_cmdBuffer);
        _cmdBuffer->Clear();
    } else {
        _cmdBuffer = Make<CommandList>();
        _cmdBuffer->name = "UniversalOutlineMask";
    }
    // With nothing registered the list stays empty, and OnImage copies the picture unchanged.
    if (!registry.Renderers().IsEmpty()) RecordMask();
    // While the effect is off the list is left unattached; OnEnable comes back here to attach it.
    if (IsOn()) outlineCamera3D->Attach(_cmdBuffer);
}

void UniversalOutlineEffect::RecordMask() {
    PrepareMask();
    _cmdBuffer->SetTarget(_maskRT);
    // Black leaves 0 wherever no renderer draws, which is the number for no outline.
    _cmdBuffer->ClearTarget(Color::Black);
    for (const auto& [key, renderer] : registry.Renderers()) {
        // Checked again because a renderer may have been switched off or lost its outline since it
        // was registered.
        if (!renderer || !renderer->IsOn() || !OutlineRegistry::IsOutlined(*renderer)) continue;
        const Mesh* mesh = renderer->Surface();
        const int parts = mesh ? int(mesh->parts.size()) : 1;
        // The mask material replaces the renderer's own for every mesh part; the number comes from
        // the values set at registration. Without a mesh a single draw is recorded.
        for (int part = 0; part < parts; ++part) _cmdBuffer->Draw(renderer, part, _maskMat);
    }
}

void UniversalOutlineEffect::PrepareMask() {
    const int width = outlineCamera3D->PixelWidth(), height = outlineCamera3D->PixelHeight();
    if (_maskRT && _maskRT->Width() == width && _maskRT->Height() == height) return;
    ReleaseMask();
    // Half floats hold whole numbers up to 2048 exactly, so 0 to 255 survive unchanged. Point
    // filtering matters just as much: a blend of 3 and 5 would read as 4, another material's
    // number.
    _maskRT = Make<RenderTexture>(width, height, 0, TextureFormat::TwoHalfFloats);
    _maskRT->filter = TextureFilter::Point;
    _maskRT->wrap = TextureWrap::Clamp;
}

void UniversalOutlineEffect::ReleaseMask() {
    if (_maskRT) Destroy(_maskRT);
    _maskRT = nullptr;
}

// The pass over the finished picture

void UniversalOutlineEffect::OnImage(RenderTexture* source, RenderTexture* target) {
    if (!_compositeMat || !_maskRT || registry.Renderers().IsEmpty()) return Render::Copy(source, target);
    // Comes first because the widest outline decides how far the area below must be enlarged.
    const float radius = UpdateParameters();
    _compositeMat->SetTexture("_MaskTex", _maskRT);
    _compositeMat->SetTexture("_ParamColorTex", _paramColorTex);
    _compositeMat->SetTexture("_ParamWidthTex", _paramWidthTex);
    _compositeMat->SetFloat("_MaxRadius", radius);
    _compositeMat->SetVector("_Area", OutlinedArea(radius));
    Render::Copy(source, target, _compositeMat);
}

// Projects the eight corners of each renderer's bounds and widens their common rectangle by the
// radius. Corners from 0.4 to 0.6 with a radius of 8 on a mask 800 pixels wide give 0.39 to 0.61.
Vector4 UniversalOutlineEffect::OutlinedArea(float radius) const {
    constexpr Vector4 everywhere{0, 0, 1, 1};
    // Starts inside out, so that the first corner on screen replaces both ends.
    Vector4 area{1, 1, 0, 0};
    for (const auto& [key, renderer] : registry.Renderers()) {
        if (!renderer || !renderer->IsOn()) continue;
        const Bounds bounds = renderer->WorldBounds();
        for (int corner = 0; corner < 8; ++corner) {
            // The three low bits of the counter choose the signs: 5 is binary 101 and gives (1,
            // -1, 1).
            const Vector3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
            const Vector3 seen = outlineCamera3D->WorldToViewport(bounds.center + bounds.extents * side);
            // A corner behind the camera has no usable place in the picture, so the whole picture
            // is taken.
            if (seen.z <= 0) return everywhere;
            area = {std::min(area.x, seen.x), std::min(area.y, seen.y), std::max(area.z, seen.x),
                    std::max(area.w, seen.y)};
        }
    }
    const float x = radius / float(_maskRT->Width()), y = radius / float(_maskRT->Height());
    return {area.x - x, area.y - y, area.z + x, area.w + y};
}

// Reads the materials afresh for every picture, so edits to colour, width or fade show without a
// scan. A width of 4.5 is stored as 4.5 / 32 * 255, cut to 35, and counts as 5 for the radius; a
// width of 40 is clamped to 32 and stored as 255.
float UniversalOutlineEffect::UpdateParameters() {
    using Names = UniversalShaderUtility;
    float widest = 1;
    bool isChanged = false;
    for (int id = 1; id < OutlineRegistry::IdCount; ++id) {
        const Material* material = registry.MaterialOf(id);
        if (!material || material->GetFloat(Names::OutlineEnabledParam) <= 0.5f) continue;
        const Color color = material->GetColor(Names::OutlineColorParam);
        const float width = Clamp(material->GetFloat(Names::OutlineWidthParam), 1.0f, _OutlineMaxWidth);
        const Color32 colorPixel(Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a));
        const Color32 widthPixel(Byte(width / _OutlineMaxWidth), Byte(material->GetFloat(Names::OutlineFadeParam)), 0);
        isChanged |= _colorPixels[id] != colorPixel || _widthPixels[id] != widthPixel;
        _colorPixels[id] = colorPixel;
        _widthPixels[id] = widthPixel;
        widest = std::max(widest, std::ceil(width));
    }
    // Uploading is skipped while the bytes stay the same, so changes too small to alter a byte
    // cost nothing.
    if (isChanged) UploadParameters();
    return widest;
}

void UniversalOutlineEffect::UploadParameters() {
    _paramColorTex->SetPixels(_colorPixels);
    _paramColorTex->Upload();
    _paramWidthTex->SetPixels(_widthPixels);
    _paramWidthTex->Upload();
}

DESCRIBE(UniversalOutlineEffect, Component) {
    FIELDS(outlineCamera3D, outlinePostProcessShader, outlineMaskShader);
}
