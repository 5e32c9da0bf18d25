/*
 * Describes the request, response and event bodies to the engine, field by field under the
 * server's names; EventPayload names PayloadBase as its base and lists just the fields it adds.
 */
#include "sdk/crosspromo/waterfall/SignRequest.h"

#include "engine/core/Describe.h"

namespace Quorvane::CrossPromo::WaterfallSource {

DESCRIBE(SignRequest) {
    FIELDS(promoted_app_id, source_app_id, ad_unit, api_version, fidelity_type);
}
DESCRIBE(SignResponse) {
    FIELDS(promoted_app, source_app, nonce, signature, campaign_id, timestamp, adNetworkSourceIdentifier);
}
DESCRIBE(PayloadBase) {
    FIELDS(tracking_idfa, tracking_idfv, app_id);
}
DESCRIBE(EventPayload, PayloadBase) {
    FIELDS(event_type, placement_name, promoted_app_name, promoted_app_id, promoted_app_type, url, asset);
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
