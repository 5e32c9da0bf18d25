/*
 * Fills the places of a panel's layout with icons; the ad at a position in ads belongs to the slot
 * with the same number. PrepareAds waits for the service, fetches ads and starts their loading,
 * then ShowWhenReady waits for the pictures and shows them. Both run through Begin, so that at
 * most one such chain is under way. Ads are kept while icons are merely hidden and are given up by
 * UnloadAll or with the component.
 */
#include "sdk/crosspromo/icons/InteractiveIconsUiOverlay.h"

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"

using engine::Routine;
using engine::panels::PanelSettings;
using Quorvane::CrossPromo::InteractiveIcons::InteractiveIcon;

namespace Quorvane::CrossPromo::InteractiveIconsUI {

void InteractiveIconsUiOverlay::OnEnable() {
    if (!iconLayoutDocument) iconLayoutDocument = Get<engine::panels::Document>();
    root = iconLayoutDocument->Root();
    if (!root) return;  // the document has no layout
    icons = root->FindAll("", IconClassname);
    // Replaces the value set from outside; PrepareAds asks for this many ads.
    iconCount = int32_t(icons.size());
    if (overrideIconSizeInLayout) SetIconSize();
    for (size_t slot = 0; slot < icons.size(); ++slot) BindSlot(slot);
    Show(false);
    Init.Raise();
    if (!ads.empty()) Begin(ShowWhenReady());
}

void InteractiveIconsUiOverlay::SetIconSize() {
    const PanelSettings* settings = iconLayoutDocument->settings;
    const float density = settings ? settings->referenceDensity : PanelSettings().referenceDensity;
    // Density is per inch, hence the division: with a density of 160, 15 mm become 160 * 15 /
    // 25.4, about 94.5.
    for (const auto& icon : icons) icon->style.width = icon->style.height = density * iconSizeInMm / MmInInch;
}

void InteractiveIconsUiOverlay::BindSlot(size_t slot) {
    // Enabling can happen again on the same elements, and a second subscription would make one
    // click count twice.
    icons[slot]->clicked.Clear();
    // Remembers the slot instead of the ad, so a click goes to whatever ad is there at that
    // moment. The component may be gone by then, hence the test of self.
    icons[slot]->clicked.Subscribe([self = engine::Ref(this), slot] {
        if (const auto ad = self ? self->AdOf(slot) : nullptr) ad->Click();
    });
}

void InteractiveIconsUiOverlay::OnStart() {
    // With ads at hand, OnEnable has already begun to show them.
    if (showIconsOnStart && ads.empty()) Begin(PrepareAds());
}

/// What is under way is given up: it would show or load what is no longer wanted.
void InteractiveIconsUiOverlay::Begin(Routine routine) {
    StopRoutine(work);
    work = StartRoutine(std::move(routine));
}

Routine InteractiveIconsUiOverlay::PrepareAds() {
    co_await engine::Until([] {
        auto* service = Core::GetService<CrossPromoService>();
        return service && service->IsAdAvailable<InteractiveIcon>();
    });
    ads = Core::GetService<CrossPromoService>()->GetAdsInBulk<InteractiveIcon>(iconCount);
    for (const auto& ad : ads)
        if (ad) ad->Show();
    co_await ShowWhenReady();
}

Routine InteractiveIconsUiOverlay::ShowWhenReady() {
    // A failed icon counts as finished; otherwise one bad picture would keep all the others
    // hidden.
    co_await engine::Until([this] {
        return std::ranges::all_of(ads, [](const auto& ad) { return !ad || ad->IsReady() || ad->HasFailed(); });
    });
    for (size_t slot = 0; slot < icons.size(); ++slot) {
        const auto ad = AdOf(slot);
        icons[slot]->style.picture = engine::Ref(ad ? ad->Tex() : nullptr);
    }
    Show(true);
}

std::shared_ptr<InteractiveIcon> InteractiveIconsUiOverlay::AdOf(size_t slot) const {
    return slot < ads.size() ? ads[slot] : nullptr;
}

// Shows only slots whose ad has a picture, and the root only if there is such a slot. With two of
// four ready, those two are seen; with none, the whole panel stays hidden even when `shown` is
// true.
void InteractiveIconsUiOverlay::Show(bool shown) {
    bool isAnyShown = false;
    for (size_t slot = 0; slot < icons.size(); ++slot) {
        const auto ad = AdOf(slot);
        const bool isShown = shown && ad && ad->IsReady();
        icons[slot]->style.display = isShown;
        isAnyShown = isAnyShown || isShown;
    }
    if (root) root->style.display = isAnyShown;
}

void InteractiveIconsUiOverlay::ShowAll() {
    Begin(ads.empty() ? PrepareAds() : ShowWhenReady());
}

void InteractiveIconsUiOverlay::HideAll() {
    // A routine still waiting would otherwise show the icons again later.
    StopRoutine(work);
    Show(false);
}

void InteractiveIconsUiOverlay::UnloadAll() {
    DropAds();
    HideAll();
}

void InteractiveIconsUiOverlay::DropAds() {
    // The list is emptied before the first Destroy, so nothing that it sets off can find an ad
    // that is going away.
    for (const auto& ad : std::exchange(ads, {}))
        if (ad) ad->Destroy();
}

DESCRIBE(InteractiveIconsUiOverlay, engine::Component) {
    FIELDS(iconCount, showIconsOnStart, overrideIconSizeInLayout, iconSizeInMm, iconLayoutDocument);
    OPERATIONS(ShowAll, HideAll, UnloadAll);
}

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
