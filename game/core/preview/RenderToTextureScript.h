/*
 * Ties one preview camera to a list of UI textures through a single render texture, sized by one
 * settings struct. Rendering is started and stopped through public calls, while the texture and
 * the two state flags stay private and can only be read from outside through the getters.
 */
#pragma once
#include <vector>

#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/ui/UiTexture.h"

/// Shows what a preview camera sees on pictures of a canvas.
class RenderToTextureScript : public engine::Component {
public:
    struct ResolutionStruct {
        int width = 512, height = 512;
        int antiAliasing = 1;
        engine::TextureFormat textureFormat = engine::TextureFormat::Rgba32;
    };

    bool initAtCreation = false;
    bool unParent = false;
    bool setStartLocalPosition = false;
    engine::Vector3 startLocalPosition;
    bool setStartLocalScale = false;
    // Ones rather than zeros, so that turning on setStartLocalScale without a value does not ask
    // for a scale of nothing.
    engine::Vector3 startLocalScale{1, 1, 1};
    bool startStopOnEnable = false;
    engine::Ref<engine::Camera> previewCamera;
    std::vector<engine::Ref<engine::UiTexture>> previewTexture;
    ResolutionStruct renderResolution;

    void OnCreate() override;
    // Init is public too, so other code may already have called it when the start comes.
    void OnStart() override { Init(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    void Init();
    void StartRender();
    void StartRender(int width, int height, int antiAliasing);
    void StopRender();

    bool IsReady() const { return isReady; }
    bool IsRendering() const { return isRendering; }

private:
    void MakeTexture();

    bool isReady = false, isRendering = false;
    engine::Ref<engine::RenderTexture> previewRender;
};
