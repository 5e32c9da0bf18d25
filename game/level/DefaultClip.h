#pragma once
#include "engine/animation/ClipPlayer.h"

/// The clip that plays when none is named; null without clips.
inline engine::ClipState* DefaultClip(engine::ClipPlayer& player) {
    if (player.defaultClip) return player.State(player.defaultClip->name);
    const auto states = player.States();
    return states.empty() ? nullptr : states.front();
}

/// Its length in seconds, 0 without clips.
inline float DefaultLength(engine::ClipPlayer& player) {
    const engine::ClipState* clip = DefaultClip(player);
    return clip ? clip->Length() : 0;
}
