/*
 * Draws a camera into a texture of its own and shows that in a set of interface images. Init
 * prepares the object, texture and camera once; StartRender and StopRender then switch the drawing
 * on and off, by call or as the component is enabled and disabled. The texture belongs to this
 * component, which destroys it when it is replaced or at the end.
 */
#include "game/core/preview/RenderToTextureScript.h"

using namespace engine;

void RenderToTextureScript::OnCreate() {
    if (initAtCreation) Init();
}

void RenderToTextureScript::OnEnable() {
    // Before Init has succeeded, enabling starts nothing; a direct StartRender does, as it calls
    // Init itself.
    if (startStopOnEnable && isReady) StartRender();
}

void RenderToTextureScript::OnDisable() {
    if (startStopOnEnable && isReady) StopRender();
}

void RenderToTextureScript::OnDestroy() {
    // Stopping comes first, so that the camera lets go of the texture before it is destroyed.
    StopRender();
    if (previewRender) Destroy(previewRender);
}

void RenderToTextureScript::Init() {
    // Without a camera it stays unready, so a later call can try again.
    if (isReady || !previewCamera) return;
    if (unParent) Host()->SetParent(nullptr);
    if (setStartLocalPosition) Host()->SetLocalPosition(startLocalPosition);
    if (setStartLocalScale) Host()->SetLocalScale(startLocalScale);
    MakeTexture();
    // These modes leave old colours in the texture, so it is cleared to a fully transparent white
    // instead.
    if (previewCamera->clear == CameraClear::Nothing || previewCamera->clear == CameraClear::Depth) {
        previewCamera->clear = CameraClear::Color;
        previewCamera->background = {1, 1, 1, 0};
    }
    previewCamera->SetEnabled(false);
    isReady = true;
}

void RenderToTextureScript::MakeTexture() {
    const ResolutionStruct& wanted = renderResolution;
    if (previewRender) Destroy(previewRender);
    previewRender = Make<RenderTexture>(wanted.width, wanted.height, 16, wanted.textureFormat, wanted.antiAliasing);
}

void RenderToTextureScript::StartRender() {
    if (isRendering) return;
    Init();
    if (!isReady || !previewCamera) return;
    isRendering = true;
    const ResolutionStruct& wanted = renderResolution;
    if (!previewRender || previewRender->Width() != wanted.width || previewRender->Height() != wanted.height ||
        previewRender->Samples() != wanted.antiAliasing)
        MakeTexture();
    previewCamera->SetEnabled(true);
    previewCamera->target = previewRender;
    // Drawing once right away gives the images a picture before they are switched on.
    previewCamera->Render();
    for (UiTexture* image : previewTexture)
        if (image) {
            image->texture = previewRender;
            image->SetEnabled(true);
        }
}

void RenderToTextureScript::StartRender(int width, int height, int antiAliasing) {
    renderResolution.width = width;
    renderResolution.height = height;
    renderResolution.antiAliasing = antiAliasing;
    // While rendering is on, the new size is only stored; it takes effect at the next start after
    // a stop.
    StartRender();
}

void RenderToTextureScript::StopRender() {
    if (!std::exchange(isRendering, false) || !previewCamera) return;
    previewCamera->target = nullptr;
    previewCamera->SetEnabled(false);
}

DESCRIBE(RenderToTextureScript::ResolutionStruct) {
    FIELDS(width, height, antiAliasing, textureFormat);
}
DESCRIBE(RenderToTextureScript, Component) {
    FIELDS(initAtCreation, unParent, setStartLocalPosition, startLocalPosition, setStartLocalScale, startLocalScale,
           startStopOnEnable, previewCamera, previewTexture, renderResolution);
    // The cast picks the overload without parameters, since the name alone fits two.
    OPERATION_AS(StartRender, static_cast<void (RenderToTextureScript::*)()>(&RenderToTextureScript::StartRender));
    OPERATIONS(StopRender);
}
