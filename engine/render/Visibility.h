#pragma once
#include <cstdint>

namespace engine {

class Renderer;

/// Finds once a frame which renderers some camera sees; only those that somebody asks or listens to.
class Visibility {
public:
    static void Find();
    /// The answer of the last finding. From the first question on the renderer is watched.
    static bool IsSeen(Renderer& renderer);
    /// Findings so far: a renderer that is younger than the last one can't have been seen.
    static uint64_t Steps();
};

}  // namespace engine
