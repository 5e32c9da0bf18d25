/*
 * Fades a mesh by changing the alpha of its material's colour over time. OnStart picks the
 * material and hides the object; ShowFade and HideFade each stop the running fade before starting
 * their own, so two fades never write the colour together.
 */
#include "game/level/scenery/MeshFader.h"

#include "game/level/scenery/Decoration.h"

using namespace engine;

void MeshFader::OnStart() {
    meshRenderer = Get<MeshRenderer>();
    if (auto* clouds = Get<ScrollUV_Clouds>()) {
        // Called here because the clouds' own OnStart may not have run yet. Sharing their material
        // makes the fade act on the one that scrolls.
        clouds->Init();
        material = clouds->mat;
    } else if (meshRenderer) {
        material = meshRenderer->OwnMaterial();
    }
    Host()->SetActive(false);
}

void MeshFader::ShowFade() {
    Host()->SetActive(true);
    StopRoutines();  // a fade out that still runs would hide it in the end
    StartRoutine(FadeIn(), "FadeIn");
}

void MeshFader::HideFade() {
    StopRoutines();
    StartRoutine(FadeOut(), "FadeOut");
}

Routine MeshFader::FadeIn() {
    if (material) co_await Fade(0, 1);
}

Routine MeshFader::FadeOut() {
    if (!material) co_return;
    co_await Fade(1, 0);
    Host()->SetActive(false);
}

// A duration of 1 with frames of 0.25 gives 0.25, 0.5, 0.75 and 1 when fading in. A duration of 0
// skips the loop and sets the end value directly.
Routine MeshFader::Fade(float from, float to) {
    const Color color = material->GetColor("_Color");
    material->SetColor("_Color", color.WithAlpha(from));
    for (float elapsed = 0; elapsed < fadeDuration;) {
        elapsed += Clock::FrameTime();
        material->SetColor("_Color", color.WithAlpha(Lerp(from, to, elapsed / fadeDuration)));
        co_await NextFrame();
    }
    material->SetColor("_Color", color.WithAlpha(to));
}

DESCRIBE(MeshFader, Component) {
    FIELDS(fadeDuration);
    OPERATIONS(ShowFade, HideFade);
}
