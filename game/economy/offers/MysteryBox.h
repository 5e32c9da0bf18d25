#pragma once
#include "game/core/flow/SceneSingleton.h"

/// A box that opens after some watched videos.
class MysteryBox : public Utils::SceneSingleton<MysteryBox> {
public:
    void VideoWatchedWithSuccess() {}
};
