#pragma once
#include "engine/math/Random.h"
#include "engine/physics/Contact.h"
#include "game/economy/scoring/PointsManager.h"

/// A hit of the usual worth pops up above each point of a contact.
inline void ShowHitPoints(const engine::Contact& contact) {
    auto* points = PointsManager::Instance();
    if (!points) return;
    for (const engine::Contact::Point& point : contact.points) {
        const engine::Vector3 place = point.position + engine::Vector3::Up + engine::Random::Shared().InSphere() * 0.5f;
        points->ShowHitNotification(place, 0, true, false);
    }
}
