#pragma once
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"

namespace engine {

class Camera;

/// The way from the scene to the screen. Game code never asks which way the program was started.
class Render {
public:
    /// None: no graphics device, yet everything that rules rely on works. Offscreen: pictures without a display; a
    /// frame is only drawn when somebody looks at it.
    enum class Start { None, Offscreen, Window };

    /// False, with one log line, when there is no device; the program goes on without one.
    /// The screen that the program knows takes the given size.
    static bool Open(Start start, int width = 540, int height = 960, const std::string& title = "");
    static void Close();
    /// Whether there is a device, so that work for the eye alone is worth doing.
    static bool IsDrawing();
    /// Whether the processor has to draw a window's pictures, so that they had better be simple.
    static bool IsSlow();

    /// While something on the screen hides the world, which then needn't be drawn.
    static inline Static<bool> isWorldHidden;

    /// Fills the window at once, before there is a frame: the first scene may take a while.
    static void ShowStill(const Texture& picture);

    /// The last frame as PNG; without a device the main camera's background. False when the file can't be written.
    static bool SavePicture(const std::string& path);

    /// For OnImage: passes a picture on, drawn by the material. Target null: what the camera shows.
    static void Copy(RenderTexture* source, RenderTexture* target, Material* material = nullptr);
    struct CopyStep {
        Ref<Camera> camera;  ///< whose picture was passed on
        Ref<RenderTexture> source, target;
        Ref<Material> material;
    };
    /// The copies of the last frame.
    static const std::vector<CopyStep>& Copies();
    static void ForgetCopies();
    /// Copies from now on are those of this camera.
    static void BeginCopies(Camera* camera);
};

}  // namespace engine
