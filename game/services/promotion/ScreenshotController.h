#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace Utils::Screenshot {

/// Renders a staged set of objects with a camera of its own into a picture to share, and saves it.
class ScreenshotController : public SceneSingleton<ScreenshotController> {
public:
    using PictureAction = std::function<void(engine::Texture*)>;
    static constexpr const char* FileName = "screenshot.png";

    bool availableInEditor = true, availableInIOS = true, availableInAndroid = false;
    engine::Ref<engine::SceneObject> screenshotContent;       ///< the staged set, hidden otherwise
    std::vector<engine::Vector3> screenshotContentRotations;  ///< degrees; a random one for each picture
    engine::Ref<engine::Camera> screenshotCamera;
    engine::Vector2 screenshotSize{1024, 1024};  ///< pixels
    engine::SceneEvent<> pictureSaved;           ///< each time the picture to share is asked for and there

    engine::Vector2 defaultSharePosition;            ///< pixels
    engine::Ref<engine::Texture> screenshotTexture;  ///< the last picture

    bool IsAvailable() const { return availableInAndroid; }
    /// Makes sure that a saved picture is there; a phone of this kind needs no place for its share sheet.
    void OpenSharePanel(engine::Vector2 screenPosition);
    void OpenSharePanel() { OpenSharePanel(defaultSharePosition); }
    /// A new one; none while another is being taken.
    void TakeScreenshot(const PictureAction& onEndAction);
    /// The same as a routine, at any time; a name only counts when the picture is saved.
    engine::Routine TakingScreenshot(std::string screenshotName, PictureAction onEndAction);
    /// Below the persistent folder. One of the actions follows, where given.
    engine::Routine SaveScreenshot(engine::Ref<engine::Texture> texture2D, std::string screenshotName,
                                   std::function<void()> onSuccessAction, std::function<void()> onFailAction);
    /// A copy of another size.
    static engine::Texture* ScaleTexture(const engine::Texture& source, int targetWidth, int targetHeight);
    /// The staged set goes there first.
    void SetCameraTarget(engine::SceneObject* target) { targetTrans = target; }

    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Routine OpenSharePanelCor();
    void PlaceContent();
    engine::Texture* Render();

    bool isTakingScreenshot = false;
    bool shouldSaveScreenshot = false;
    engine::Ref<engine::SceneObject> targetTrans;
};

}  // namespace Utils::Screenshot
