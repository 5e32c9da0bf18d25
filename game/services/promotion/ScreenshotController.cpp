/*
 * Stages a set of objects, renders it off screen into a picture and saves that as a PNG for
 * sharing. OpenSharePanel reuses the last picture and takes one only when there is none, while
 * TakeScreenshot replaces it. Both go through TakingScreenshot, which marks the picture as
 * unsaved; the next share request clears the mark and writes the file.
 */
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
    // Half the width and the full height: a screen of 1080 by 1920 gives (540, 1920).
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
    if (!screenshotTexture) co_await TakingScreenshot(FileName, nullptr);
    // The mark is cleared before the save and set again by the failure action. After a failed save
    // pictureSaved isn't raised, and the next request writes the picture again without having to
    // render it anew.
    if (std::exchange(shouldSaveScreenshot, false))
        co_await SaveScreenshot(screenshotTexture, FileName, nullptr,
                                [this] { shouldSaveScreenshot = true; });  // the next request tries again
    if (!shouldSaveScreenshot) pictureSaved.Raise();
}

void ScreenshotController::TakeScreenshot(const PictureAction& onEndAction) {
    // A caller who comes while a picture is being taken gets null at once instead of waiting for
    // that one.
    if (!isTakingScreenshot)
        StartRoutine(TakingScreenshot(FileName, onEndAction));
    else if (onEndAction)
        onEndAction(nullptr);
}

Routine ScreenshotController::TakingScreenshot(std::string, PictureAction onEndAction) {
    isTakingScreenshot = shouldSaveScreenshot = true;
    PlaceContent();
    screenshotContent->SetActive(true);
    co_await EndOfFrame();
    // The picture belongs to the controller. The old one is destroyed here, so an action that
    // received it earlier must not have kept the pointer.
    Destroy(screenshotTexture);
    screenshotTexture = Render();
    screenshotContent->SetActive(false);
    isTakingScreenshot = false;
    if (onEndAction) onEndAction(screenshotTexture);
}

void ScreenshotController::PlaceContent() {
    if (targetTrans) screenshotContent->SetPosition(targetTrans->Position());
    // An empty list leaves the set's angles as they are, as there is no index to draw.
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
    // The camera lets go of the target before it is released, or it would go on pointing at one
    // that is no longer its own.
    screenshotCamera->target = nullptr;
    target->Release();
    return picture;
}

Texture* ScreenshotController::ScaleTexture(const Texture& source, int targetWidth, int targetHeight) {
    return source.Scaled(targetWidth, targetHeight);
}

Routine ScreenshotController::SaveScreenshot(Ref<Texture> texture2D, std::string screenshotName,
                                             std::function<void()> onSuccessAction,
                                             std::function<void()> onFailAction) {
    bool isSaved = false;
    try {
        Files::Write(Paths::Persistent() + "/" + screenshotName, texture2D->EncodePng());
        isSaved = true;
    } catch (const FileError& error) {
        Log::Error(std::string("The picture to share was not saved: ") + error.what());
    }
    // A FileError ends in the log, so the routine gets here after a failed write too, and the
    // matching action runs a frame later.
    co_await NextFrame();
    if (const auto& action = isSaved ? onSuccessAction : onFailAction) action();
}

DESCRIBE(ScreenshotController, Component) {
    FIELDS(availableInEditor, availableInIOS, availableInAndroid, screenshotContent, screenshotContentRotations,
           screenshotCamera, screenshotSize, pictureSaved);
    OPERATIONS(SetCameraTarget);
}

}  // namespace Utils::Screenshot
