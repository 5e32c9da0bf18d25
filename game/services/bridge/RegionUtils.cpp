/*
 * Finds out the device's region, decides whether the player counts as Chinese, and turns
 * three-letter country codes into two-letter ones. The region is read from the device and kept for
 * later calls, and the Chinese check uses that same value. Letters are raised with the invariant
 * locale, so that the phone's language can't change the outcome, as Turkish would with the letter
 * i.
 */
#include "game/services/bridge/RegionUtils.h"

#include <algorithm>
#include <array>

#include "engine/core/Static.h"
#include "engine/device/Device.h"
#include "engine/text/Locale.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"

using namespace engine;

namespace Utils {

static constexpr std::array ChineseRegionSigns{"CN"};
static constexpr std::array ChineseLanguageNames{"Chinese", "ChineseSimplified", "ChineseTraditional"};

const std::string& RegionUtils::CurrentRegion() {
    static Static<std::string> usedRegion;
    // An empty answer isn't kept apart from no answer yet, so the device is asked again on the
    // next call.
    if (usedRegion.empty()) usedRegion = Upper(Device::Region(), Locale::Invariant());
    return usedRegion.Value();
}

// One match is enough. The phone's language and region come first because they need no SDK; the
// game's language can be asked for only once the core runs.
bool RegionUtils::IsChineseRegion() {
    const auto isIn = [](const auto& list, const std::string& text) { return std::ranges::count(list, text) > 0; };
    if (isIn(ChineseLanguageNames, Device::SystemLanguage().name)) return true;
    if (isIn(ChineseRegionSigns, CurrentRegion())) return true;
    if (!Core::IsInitialized() || !Core::Localization()) return false;
    const auto* language = Core::Localization()->ActiveLanguage();
    return language && isIn(ChineseLanguageNames, language->Name());
}

std::string RegionUtils::ConvertISO3ToISO2(std::string_view iso3) {
    // Three letters and their two each. SCG and TAJ are no codes of today's standard; callers have them.
    static constexpr std::string_view codes =
        "AFGAF ALBAL AREAE ARGAR ARMAM AUSAU AUTAT AZEAZ BELBE BGDBD BGRBG BHRBH BIHBA BLRBY BLZBZ BOLBO BRABR BRNBN "
        "CANCA CHECH CHLCL CHNCN COLCO CRICR CZECZ DEUDE DNKDK DOMDO DZADZ ECUEC EGYEG ESPES ESTEE ETHET FINFI FRAFR "
        "FROFO GBRGB GEOGE GRCGR GRLGL GTMGT HKGHK HNDHN HRVHR HUNHU IDNID INDIN IRLIE IRNIR IRQIQ ISLIS ISRIL ITAIT "
        "JAMJM JORJO JPNJP KAZKZ KENKE KGZKG KHMKH KORKR KWTKW LAOLA LBNLB LBYLY LIELI LKALK LTULT LUXLU LVALV MACMO "
        "MARMA MCOMC MDVMV MEXMX MKDMK MLTMT MNEME MNGMN MYSMY NGANG NICNI NLDNL NORNO NPLNP NZLNZ OMNOM PAKPK PANPA "
        "PERPE PHLPH POLPL PRIPR PRTPT PRYPY QATQA ROURO RUSRU RWARW SAUSA SCGCS SENSN SGPSG SLVSV SRBRS SVKSK SVNSI "
        "SWESE SYRSY TAJTJ THATH TKMTM TTOTT TUNTN TURTR TWNTW UKRUA URYUY USAUS UZBUZ VENVE VNMVN YEMYE ZAFZA ZWEZW ";
    // Three letters, two letters and a blank. The blank after the last entry keeps the size a
    // multiple of six.
    constexpr size_t width = 6;
    const std::string wanted = Upper(iso3, Locale::Invariant());
    // Steps by whole entries, so a match can't begin in the middle of one: "che" is raised to
    // "CHE" and gives "CH". An empty text or one of another length matches nothing and ends at
    // "US".
    for (size_t at = 0; at < codes.size(); at += width)
        if (codes.substr(at, 3) == wanted) return std::string(codes.substr(at + 3, 2));
    return "US";
}

}  // namespace Utils
