/*
 * Opens and closes the window together with the picture drawing, saves frames and keeps the list
 * of image copies. Copy only notes a step under the camera last given to BeginCopies; the steps
 * are carried out when the frame is drawn, and stay until ForgetCopies.
 */
#include "engine/render/Render.h"

#include "engine/core/Static.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Window.h"
#include "engine/storage/Files.h"

namespace engine {

static Static<std::vector<Render::CopyStep>> copies;
static Static<Ref<Camera>> copying;

// An earlier device is closed first. Starting with None counts as success; a failure halfway
// closes what was already opened.
bool Render::Open(Start start, int width, int height, const std::string& title) {
    Close();
    if (start == Start::None) return true;
    try {
        Window::Open(start == Start::Window, width, height, title);
        Picture::Prepare();
        return true;
    } catch (const std::exception& fault) {
        Log::Error(std::string("no pictures: ") + fault.what());
        Close();
        return false;
    }
}

void Render::Close() {
    // Before the window, so that the drawing tools go while their graphics context is still there.
    Picture::Forget();
    if (Window::IsOpen()) Window::Close();
}

bool Render::IsDrawing() {
    return Window::IsOpen();
}

bool Render::IsSlow() {
    const std::string& device = Device::facts.graphics.name;
    // Picture::Prepare takes the device's name just for a visible window.
    return Window::IsVisible() &&
           std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "SwiftShader"},
                               [&](const char* name) { return device.find(name) != std::string::npos; });
}

void Render::ShowStill(const Texture& picture) {
    if (Window::IsVisible()) Picture::ShowStill(picture);
}

bool Render::SavePicture(const std::string& path) {
    int width = 0, height = 0;
    // Draws the frame first if it is still due.
    std::vector<Color32> pixels = Picture::Read(width, height);
    // Without alpha, so the file holds three channels.
    Texture picture(width, height, TextureFormat::Rgb24);
    picture.SetPixels(std::move(pixels));
    try {
        Files::Write(path, picture.EncodePng());
        return true;
    } catch (const FileError& fault) {
        Log::Error(std::string("picture not saved: ") + fault.what());
        return false;
    }
}

void Render::ForgetCopies() {
    copies.clear();
}

void Render::BeginCopies(Camera* camera) {
    copying = camera;
}

void Render::Copy(RenderTexture* source, RenderTexture* target, Material* material) {
    copies.push_back({copying, source, target, material});
}

const std::vector<Render::CopyStep>& Render::Copies() {
    return copies;
}

}  // namespace engine
