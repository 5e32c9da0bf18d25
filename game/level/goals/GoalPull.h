#pragma once

namespace engine {
class Collider;
}

/// Leads a flight down that would go over the goal, so that the strongest vehicle is seen to hit it, too. To be called
/// in each physics step. Who steers past the goal by himself isn't held.
void PullToGoal(const engine::Collider& goal);
