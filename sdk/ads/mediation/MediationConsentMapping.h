/*
 * Holds a fixed table that links a network's name with the mediation to its identifiers elsewhere.
 * The texts are views of string literals, so the table owns no memory and its entries stay valid
 * for the whole run. There is no lookup here: a reader walks the array and compares the key it
 * has.
 */
#pragma once
#include <string_view>

namespace Quorvane::Advertisements::Mediation {

/// How a network behind the mediation is called elsewhere; empty: not at all.
struct MediationConsentMappingEntry {
    // Distinct in the table below, so a search can stop at the first match.
    std::string_view NetworkKey;     ///< with the mediation
    std::string_view DpsTemplateId;  ///< in the consent platform
    std::string_view VendorId;       ///< in the lists of vendors
};

struct MediationConsentMapping {
    // The texts go to the fields by position, so reordering the fields means reordering each row.
    static constexpr MediationConsentMappingEntry ConsentMappings[] = {
        {"AdMob", "r7rvuoyDz", ""},
        {"AppLovin", "fHczTMzX8", "GV1301"},
        {"APS", "IUyljv4X5", "GV793"},
        {"BidMachine", "t4800ChaZVtBVR", "GVL736"},
        {"Bigo", "fcn0BvY5_U3k6G", "GV16831"},
        {"Chartboost", "IEbRp3saT", "GV2898"},
        {"Facebook", "ax0Nljnj2szF_r", "GV89"},
        {"Fyber", "H17alcVo_iZ7", ""},
        {"HyprMx", "ROCBK21nx", ""},
        {"InMobi", "ykdq8J5a9MExGT", "GVL333"},
        {"Line", "HDZy5SBI8bwYro", "GV3214"},
        {"Mintegral", "E6AgqirYV", "GVL867"},
        {"MobileFuse", "VPSyZyTbYPSHpF", ""},
        {"Moloco", "p0b03PgiffqmVQ", "GVL807"},
        {"MyTarget", "S0i4seKvH", ""},
        {"Ogury", "rJ-vecVo_s-m", "GVL31"},
        {"Pangle", "HWSNU_Ll1", "GV3100"},
        {"PubMatic", "Bym-eqViuo-X", "GVL76"},
        {"Smaato", "Byt-l54i_i-Q", "GVL82"},
        {"SuperAwesome", "cVnfHUEmleZO11", ""},
        {"EngineAds", "hpb62D82I", "GV3234"},
        {"Verve", "5bv4OvSwoXKh-G", "GVL512"},
        {"Voodoo", "iGwWBJMR9A6lHj", ""},
        {"Vungle", "EMD3qUMa8", "GVL667"},
        {"Yandex", "gHY2exdu", ""},
        {"YSO", "Wi06FXMOG3cl0M", ""},
    };
};

}  // namespace Quorvane::Advertisements::Mediation
