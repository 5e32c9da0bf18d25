/*
 * Switches between video and ticket objects by the number of tickets in the wallet. Refresh runs
 * on creation, on enabling, on ticket changes and when the panel or image above starts to show.
 */
#include "game/economy/wallet/TicketIconContent.h"

#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/wallet/CoinsManager.h"

using namespace engine;

void TicketIconContent::Refresh() {
    // The first call subscribes; the flag keeps later calls from doing so again.
    if (!isInited) Follow();
    CoinsManager* wallet = CoinsManager::Instance();
    const bool hasTickets = wallet && wallet->TicketsValue() > 0;
    SetAllActive(videoContents, !hasTickets);
    SetAllActive(ticketContents, hasTickets);
}

void TicketIconContent::Follow() {
    isInited = true;
    CoinsManager::TicketsChangedEvent.Subscribe(this, &TicketIconContent::TicketsChanged);
    if (auto* panel = Above<GuiRectAnim>())
        panel->OnShowStartEvent.Subscribe(this, &TicketIconContent::Refresh);
    else if (auto* image = Above<GuiImageAnim>())
        image->OnShowStartEvent.Subscribe(this, &TicketIconContent::Refresh);
}

DESCRIBE(TicketIconContent, Component) {
    FIELDS(videoContents, ticketContents);
}
