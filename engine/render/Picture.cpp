/*
 * Draws the frame with OpenGL ES. Each active camera draws its world and command lists, then its
 * recorded copies run; what lies on the screen comes last, and the result is kept in a framebuffer
 * of its own. ShowFrame marks a frame as due and draws it at once for a visible window; otherwise
 * it waits until Finish is called, as both Read methods do. `tools` exists from Prepare to Forget,
 * and losing the device can empty it in the middle of Finish, so it is tested again afterwards.
 */
#include "engine/render/Picture.h"

#include <GLES3/gl3.h>

#include <optional>

#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/GlyphAtlas.h"
#include "engine/render/GpuStore.h"
#include "engine/render/ImagePasses.h"
#include "engine/render/Quality.h"
#include "engine/render/Render.h"
#include "engine/render/ScreenPicture.h"
#include "engine/render/Window.h"
#include "engine/render/WorldPicture.h"

namespace engine {

namespace {

/// Where the frame is drawn, and where the result is kept until the next one: the same place when edges aren't smooth.
struct Frame {
    int width = 0, height = 0, samples = 0;
    uint32_t drawn = 0, kept = 0;               ///< framebuffers
    uint32_t color = 0, depth = 0, result = 0;  ///< renderbuffers
};

struct Tools {
    WorldPicture world;
    ImagePasses passes;
    ScreenPicture screen;
    Frame frame;
};
std::optional<Tools> tools;
// Set by ShowFrame and cleared by Finish, so that a frame is drawn once at most, however often it
// is read.
bool isDue = false;

// Attaches the buffer to the framebuffer that is bound at the moment, so the caller binds its own
// first. With 0 samples the storage is an ordinary one.
uint32_t MakeBuffer(uint32_t format, uint32_t attachment, int samples, int width, int height) {
    uint32_t buffer = 0;
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    return buffer;
}

void FitFrame(Frame& frame, Vector2 size) {
    // A framebuffer with a side of 0 would be incomplete, so one pixel is the least.
    const int width = std::max(1, int(size.x)), height = std::max(1, int(size.y));
    const int samples = Quality::level > 0 ? 4 : 0;  // smooth edges take half the time where no graphics chip helps
    if (frame.width == width && frame.height == height && frame.samples == samples) return;
    for (uint32_t* buffer : {&frame.color, &frame.depth, &frame.result}) glDeleteRenderbuffers(1, buffer);
    // Without smooth edges both names are the same and are deleted twice. OpenGL ignores names
    // that are 0 or already gone, which also covers the first call.
    for (uint32_t* buffer : {&frame.drawn, &frame.kept}) glDeleteFramebuffers(1, buffer);
    // Sets the names left out here back to 0, so `result` doesn't keep the name of a deleted
    // buffer.
    frame = {width, height, samples};
    glGenFramebuffers(1, &frame.drawn);
    glBindFramebuffer(GL_FRAMEBUFFER, frame.drawn);
    frame.color = MakeBuffer(GL_RGBA8, GL_COLOR_ATTACHMENT0, samples, width, height);
    frame.depth = MakeBuffer(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, samples, width, height);
    frame.kept = frame.drawn;
    if (samples == 0) return;
    glGenFramebuffers(1, &frame.kept);
    glBindFramebuffer(GL_FRAMEBUFFER, frame.kept);
    frame.result = MakeBuffer(GL_RGBA8, GL_COLOR_ATTACHMENT0, 0, width, height);
}

// Also turns several samples per pixel into one. OpenGL ES demands equal rectangles for that, so
// the whole frame is copied without shift or scaling.
void Copy(const Frame& frame, uint32_t from, uint32_t to) {
    if (from == to) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, frame.width, frame.height, 0, 0, frame.width, frame.height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
}

/// Where the camera draws; `screen` when it has no target.
uint32_t FramebufferOf(const Camera& camera, uint32_t screen) {
    return camera.target ? GpuStore::Get(*camera.target).framebuffer : screen;
}

void DrawInto(const Camera& camera, uint32_t screen) {
    const uint32_t framebuffer = FramebufferOf(camera, screen);
    tools->world.Draw(camera, framebuffer);
    for (const CommandList* list : camera.CommandLists())
        if (list) tools->passes.Run(*list, camera, framebuffer, tools->world);
}

/// What the camera shows now, into a picture of its size.
void Capture(const Camera& camera, const RenderTexture& image) {
    const uint32_t to = GpuStore::Get(image).framebuffer;
    // Capture moves the camera's area to the corner of the image, which isn't allowed when reading
    // from several samples. The frame is therefore brought into `kept` first.
    if (!camera.target) Copy(tools->frame, tools->frame.drawn, tools->frame.kept);
    const Rect area = camera.PixelArea();
    const int x = RoundToInt(area.x), y = RoundToInt(area.y), width = image.Width(), height = image.Height();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, FramebufferOf(camera, tools->frame.kept));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(x, y, x + width, y + height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

/// What the camera's components have passed on.
void RunCopies(const Camera& camera) {
    const RenderTexture* image = Picture::ImageOf(camera);
    // Whether `image` still holds what the camera shows. It is local to one camera because cameras
    // of equal size share the image.
    bool isCaptured = false;
    for (const Render::CopyStep& step : Render::Copies()) {
        if (step.camera != &camera || !step.source || step.source == step.target) continue;
        const bool isToOwn = !step.target || step.target == camera.target;
        if (step.source == image) {
            // Source and destination would be the same picture and nothing changes it, so even the
            // capture is spared.
            if (isToOwn && !step.material) continue;  // the picture as it is
            if (!std::exchange(isCaptured, true)) Capture(camera, *image);
        }
        // Drawing to the camera's own place makes the image stale, so the next step that reads it
        // captures anew. Two effects in a row thus build on each other, while copies to other
        // textures leave the capture valid.
        isCaptured &= !isToOwn;
        // The camera's own place on the screen is `drawn`, not `kept`: later cameras and the
        // screen items are still to be drawn over it.
        glBindFramebuffer(GL_FRAMEBUFFER, isToOwn ? FramebufferOf(camera, tools->frame.drawn)
                                                  : GpuStore::Get(*step.target).framebuffer);
        const Rect area =
            isToOwn ? camera.PixelArea() : Rect{0, 0, float(step.target->Width()), float(step.target->Height())};
        glViewport(RoundToInt(area.x), RoundToInt(area.y), RoundToInt(area.width), RoundToInt(area.height));
        tools->passes.Copy(*step.source, step.material);
    }
}

/// A device that has lost its memory can't be used any more.
void CheckDevice() {
    constexpr uint32_t contextLost = 0x0507;
    const uint32_t error = glGetError();
    if (error != GL_OUT_OF_MEMORY && error != contextLost) return;
    Log::Error("the graphics device was lost; going on without pictures");
    Render::Close();
}

void DrawFrame() {
    Frame& frame = tools->frame;
    GpuStore::DropUnused();
    GlyphAtlas::Tidy();
    FitFrame(frame, Device::facts.screenSize);
    glBindFramebuffer(GL_FRAMEBUFFER, frame.drawn);
    glClearColor(0, 0, 0, 1);
    // glClear leaves the depth alone while writing to it is switched off, as an earlier pass may
    // have left it.
    glDepthMask(true);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    for (const Camera* camera : Camera::Active()) {
        if (Render::isWorldHidden) break;
        DrawInto(*camera, frame.drawn);
        RunCopies(*camera);
    }
    // Cameras with targets and the copies may have left another framebuffer bound.
    glBindFramebuffer(GL_FRAMEBUFFER, frame.drawn);
    tools->screen.Draw({float(frame.width), float(frame.height)});
    Copy(frame, frame.drawn, frame.kept);
    // Has to stay last: closing the device destroys `tools`, and `frame` refers into it.
    CheckDevice();
}

void ShowFrame() {
    // Done without a device too, so the targets know their background even when nothing is drawn.
    for (const Camera* camera : Camera::Active())
        if (camera->target) camera->target->SetBackground(camera->background);
    isDue = tools.has_value();
    // Without a visible window the frame stays due; if nobody asks for it, the next one takes its
    // place.
    if (!isDue || !Window::IsVisible()) return;
    Picture::Finish();
    // Finish may have found the device lost and closed it.
    if (!tools) return;
    Copy(tools->frame, tools->frame.kept, 0);
    Window::Present();
}
PHASE_HOOK(Phase::Show, ShowFrame);

}  // namespace

void Picture::Prepare() {
    // The window has to be open by now, since the tools are built on its graphics context.
    tools.emplace();
    if (!Window::IsVisible()) return;
    GraphicsFacts& facts = Device::facts.graphics;
    facts.name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    facts.details = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &facts.largestTexture);
}

// May be called when nothing was prepared, as Render::Open does by closing first.
void Picture::Forget() {
    tools.reset();
    GpuStore::Forget();
    GlyphAtlas::Forget();
}

void Picture::ShowStill(const Texture& picture) {
    const std::vector<Color32>& pixels = picture.Pixels();
    const int width = picture.Width(), height = picture.Height();
    uint32_t image = 0, framebuffer = 0;
    glGenTextures(1, &image);
    glBindTexture(GL_TEXTURE_2D, image);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, image, 0);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    const Vector2 window = Window::Size();
    // The larger ratio fills the window. A picture of 1000 by 1000 in a window of 540 by 960 gets
    // the scale 0.96, so 562.5 columns are seen and x = 218 are cut off on the left and the right,
    // while y is 0.
    const float scale = std::max(window.x / float(width), window.y / float(height));
    const int x = int((float(width) - window.x / scale) / 2), y = int((float(height) - window.y / scale) / 2);
    glBlitFramebuffer(x, y, width - x, height - y, 0, 0, int(window.x), int(window.y), GL_COLOR_BUFFER_BIT, GL_LINEAR);
    Window::Present();
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteTextures(1, &image);
}

void Picture::DrawNow(const Camera& camera) {
    if (!camera.target) return;
    camera.target->SetBackground(camera.background);
    // The camera has a target here, so the 0 for the screen isn't used. Recorded copies don't run
    // on this way.
    if (tools) DrawInto(camera, 0);
}

void Picture::Finish() {
    // The mark is cleared before drawing starts. Without tools it stays as it is and has no
    // effect.
    if (tools && std::exchange(isDue, false)) DrawFrame();
}

std::vector<Color32> Picture::Read(const RenderTexture& target) {
    // The frame that is due may still draw into this target. It may also lose the device, so
    // `tools` is tested afterwards.
    Finish();
    if (!tools || !GpuStore::Has(target)) return {};
    return GpuStore::Read(GpuStore::Get(target).framebuffer, target.Width(), target.Height());
}

void Picture::Drop(const RenderTexture& target) {
    if (tools) GpuStore::Drop(target);
}

RenderTexture* Picture::ImageOf(const Camera& camera) {
    // Shared by cameras of the same size, so the content holds for one camera's turn, not for the
    // whole frame.
    static Static<std::vector<Ref<RenderTexture>>> images;  // one of each size
    const int width = std::max(1, camera.PixelWidth()), height = std::max(1, camera.PixelHeight());
    for (RenderTexture* image : images.Value())
        if (image && image->Width() == width && image->Height() == height) return image;
    images.push_back(Make<RenderTexture>(width, height));
    return images.back();
}

std::vector<Color32> Picture::Read(int& width, int& height) {
    Finish();
    // The width is 0 until a first frame has been drawn. Then, as without a device, the caller
    // gets a plain picture in the size of the screen.
    if (tools && tools->frame.width > 0) {
        width = tools->frame.width;
        height = tools->frame.height;
        return GpuStore::Read(tools->frame.kept, width, height);
    }
    const Camera* camera = Camera::Main();
    width = std::max(1, int(Device::facts.screenSize.x));
    height = std::max(1, int(Device::facts.screenSize.y));
    return std::vector<Color32>(size_t(width) * size_t(height), camera ? camera->background : Color::Black);
}

}  // namespace engine
