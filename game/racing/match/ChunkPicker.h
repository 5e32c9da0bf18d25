#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Picks the terrain pieces of the match race.
class ChunkPicker : public Utils::SceneSingleton<ChunkPicker> {
public:
    void VideoSucces() {}
    void VideoFail() {}
};
