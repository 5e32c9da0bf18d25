#pragma once

union SDL_Event;

namespace engine {

/// Passes an event of the window on to the input; false when it is about something else.
bool FeedWindowEvent(const SDL_Event& event);

}  // namespace engine
