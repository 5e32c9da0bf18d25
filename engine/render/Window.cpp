/*
 * Owns the SDL window and its OpenGL ES 3 context, and links them to the device. Open starts the
 * video driver, then the window, then the context; a failing step goes through Fail, which undoes
 * the earlier ones and throws. Only a visible window polls events, once in each device phase, and
 * passes on what the input doesn't take. The window's size also sets the screen facts of the
 * device.
 */
#include "engine/render/Window.h"

#include <SDL2/SDL.h>

#include "engine/core/Loop.h"
#include "engine/device/Device.h"
#include "engine/device/OnDisplay.h"
#include "engine/input/WindowInput.h"

namespace engine {

namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool isVisible = false;

[[noreturn]] void Fail(const std::string& what) {
    // The message is read before Close, whose own SDL calls could replace it.
    const std::string details = SDL_GetError(), reason = details.empty() ? what : what + ", " + details;
    Window::Close();
    throw std::runtime_error(reason);
}

/// Without a display the library takes a driver that shows nothing.
bool HasDisplay() {
    // Needs the video subsystem running, since SDL returns null here without a driver.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    // A driver named in the environment is accepted, even one that shows nothing.
    return std::getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy" && driver != "evdev");
}

/// The window plays the whole screen of a phone: it keeps the phone's width in inches.
void TellDevice() {
    const Vector2 size = Window::Size();
    if (Device::facts.screenSize == size) return;
    const DeviceFacts phone;
    Device::facts.screenSize = size;
    Device::facts.safeArea = {0, 0, size.x, size.y};
    // Half the phone's pixels across give half its dpi, so pixels divided by dpi stay the same.
    Device::facts.dpi = phone.dpi * size.x / phone.screenSize.x;
}

void ServeDevice() {
    OnDisplay::isDrawn = true;
    Device::window.opensAddresses = true;
    Device::window.clipboard = [] {
        // SDL hands over the text for the caller to free, which the pointer does after the copy is
        // made.
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
        return std::string(text ? text.get() : "");
    };
    Device::window.setClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
}

void TakeWindowEvent(const SDL_Event& event) {
    // Input comes first; an event it takes goes no further.
    if (FeedWindowEvent(event)) return;
    if (event.type == SDL_QUIT) Loop::Quit();
    if (event.type != SDL_WINDOWEVENT) return;
    switch (event.window.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
            return Device::SetAway(true);
        case SDL_WINDOWEVENT_RESTORED:
            return Device::SetAway(false);
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return Device::SetFocus(false);
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return Device::SetFocus(true);
        default:
            return;
    }
}

void TakeWindowEvents() {
    if (!isVisible) return;
    SDL_Event event;
    while (SDL_PollEvent(&event)) TakeWindowEvent(event);
    // After the events, so that a resize among them counts in the same frame.
    TellDevice();
}
PHASE_HOOK(Phase::Device, TakeWindowEvents);

}  // namespace

void Window::Open(bool visible, int width, int height, const std::string& title) {
    if (!visible) {
        // SDL reads the hints when the subsystem starts, so they must be set before that.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody would take the event that Ctrl+C becomes
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("no display");
    // Otherwise a later Fail could add an old message that has nothing to do with it.
    SDL_ClearError();  // of the drivers that were tried in vain
    if (visible && !HasDisplay()) Fail("no display");
    // The attributes only affect windows and contexts created after them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!window) Fail("no window");
    context = SDL_GL_CreateContext(window);
    if (!context) Fail("no OpenGL ES 3 context");
    SDL_GL_SetSwapInterval(0);  // the loop keeps the frame rate itself
    // Set only once everything has succeeded, so no events are polled for a half-opened window.
    isVisible = visible;
    if (visible) ServeDevice();
    TellDevice();
}

void Window::Close() {
    // The context goes before its window. Both may be null, as Fail can come here from any step of
    // Open, and the exchange keeps them from being deleted twice.
    if (context) SDL_GL_DeleteContext(std::exchange(context, nullptr));
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    isVisible = false;
    Device::window = {};
    OnDisplay::isDrawn = false;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::IsOpen() {
    return context != nullptr;
}
bool Window::IsVisible() {
    return isVisible;
}

Vector2 Window::Size() {
    // Without a window the size is 1 by 1, which keeps divisions by it harmless.
    int width = 1, height = 1;
    // Asks for the drawable size because on dense displays it can exceed the window's size in
    // screen units.
    if (window) SDL_GL_GetDrawableSize(window, &width, &height);
    return {float(width), float(height)};
}

void Window::Present() {
    // Needs an open window.
    SDL_GL_SwapWindow(window);
}

}  // namespace engine
