#include "game/services/promotion/ScreenshotController.h"

#include "engine/device/Device.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"

using namespace engine;

namespace Utils::Screenshot {

void ScreenshotController::OnCreate() {
    SceneSingleton::OnCreate();
    defaultSharePosition = {Device::facts.screenSize.x / 2, Device::facts.screenSize.y};
    if (screenshotContent) screenshotContent->SetActive(false);
}

void ScreenshotController::OnDestroy() {
    Destroy(screenshotTexture);
}

void ScreenshotController::OpenSharePanel(Vector2) {
    if (!isTakingScreenshot) StartRoutine(OpenSharePanelCor(), "OpenSharePanelCor");
}

Routine ScreenshotController::OpenSharePanelCor() {
    if (!screenshotTexture) co_await TakingScreenshot(nullptr);
    if (shouldSaveScreenshot) co_await SaveScreenshot();
}

void ScreenshotController::TakeScreenshot(const PictureAction& onEndAction) {
    if (!isTakingScreenshot)
        StartRoutine(TakingScreenshot(onEndAction));
    else if (onEndAction)
        onEndAction(nullptr);
}

Routine ScreenshotController::TakingScreenshot(PictureAction onEndAction) {
    isTakingScreenshot = shouldSaveScreenshot = true;
    PlaceContent();
    screenshotContent->SetActive(true);
    co_await EndOfFrame();
    Destroy(screenshotTexture);
    screenshotTexture = Render();
    screenshotContent->SetActive(false);
    isTakingScreenshot = false;
    if (onEndAction) onEndAction(screenshotTexture);
}

void ScreenshotController::PlaceContent() {
    if (targetTrans) screenshotContent->SetPosition(targetTrans->Position());
    if (screenshotContentRotations.empty()) return;
    const int choice = Random::Shared().Range(0, int(screenshotContentRotations.size()));
    screenshotContent->SetAngles(screenshotContentRotations[choice]);
}

Texture* ScreenshotController::Render() {
    const int width = int(screenshotSize.x), height = int(screenshotSize.y);
    auto* target = RenderTexture::Temporary(width, height, 24);
    screenshotCamera->target = target;
    screenshotCamera->Render();
    auto* picture = Make<Texture>(width, height, TextureFormat::Rgb24);
    picture->SetPixels(target->ReadPixels());
    picture->Upload();
    screenshotCamera->target = nullptr;
    target->Release();
    return picture;
}

Texture* ScreenshotController::ScaleTexture(const Texture& source, int targetWidth, int targetHeight) {
    return source.Scaled(targetWidth, targetHeight);
}

Routine ScreenshotController::SaveScreenshot() {
    shouldSaveScreenshot = false;
    try {
        Files::Write(Paths::Persistent() + "/" + FileName, screenshotTexture->EncodePng());
    } catch (const FileError& error) {
        Log::Error(std::string("The picture to share was not saved: ") + error.what());
        shouldSaveScreenshot = true;  // the next request tries again
    }
    co_await NextFrame();
}

DESCRIBE(ScreenshotController, Component) {
    FIELDS(availableInEditor, availableInIOS, availableInAndroid, screenshotContent, screenshotContentRotations,
           screenshotCamera, screenshotSize);
    OPERATIONS(SetCameraTarget);
}

}  // namespace Utils::Screenshot
