#pragma once
#include <optional>

#include "sdk/ads/selectors/MissedImpressionReport.h"
#include "sdk/ads/selectors/ProviderKind.h"

namespace Quorvane::Advertisements::Selectors {

/// One selection: what it has to go by and what it finds out.
struct SelectionContext {
    Provider mediation, crossPromo, bidding;  ///< each may be null; bidding may stand in for the mediation
    std::string placement;
    bool immediate = false;  ///< nothing may be waited for
    engine::CancelToken token;

    SelectionReason Reason = SelectionReason::CrossPromoNotSelected;
    std::optional<MissedImpressionReport> MissedMediationReport;
    bool HasMissedMediationReportUpdate = false;  ///< else the report of an earlier selection stays

    void SetMissedMediationReport(std::optional<MissedImpressionReport> report) {
        MissedMediationReport = std::move(report);
        HasMissedMediationReportUpdate = true;
    }
};

}  // namespace Quorvane::Advertisements::Selectors
