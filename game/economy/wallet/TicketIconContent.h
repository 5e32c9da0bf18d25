#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Shows a ticket in place of the video icon while the player holds tickets.
class TicketIconContent : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> videoContents, ticketContents;

    void Refresh();

    void OnCreate() override { Refresh(); }
    void OnEnable() override { Refresh(); }

private:
    DESCRIBED;
    void Follow();
    void TicketsChanged(uint32_t, uint32_t) { Refresh(); }

    bool isInited = false;
};
