#pragma once
#include <cstdint>
#include <string>

#include "sdk/crosspromo/waterfall/IAdSignature.h"

/// Bodies that the server knows and this platform does not send. Their fields are named as the server names them.
namespace Quorvane::CrossPromo::WaterfallSource {

struct SignRequest {
    std::string promoted_app_id, source_app_id, ad_unit;
    std::string api_version = "2.1";
    uint16_t fidelity_type = 0;
};

struct SignResponse : IAdSignature {
    std::string promoted_app, source_app, nonce, signature;
    uint16_t campaign_id = 0;
    int64_t timestamp = 0;
    std::string adNetworkSourceIdentifier;
};

struct PayloadBase {
    std::string tracking_idfa, tracking_idfv, app_id;
};

struct EventPayload : PayloadBase {
    std::string event_type, placement_name, promoted_app_name, promoted_app_id, promoted_app_type, url, asset;
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
