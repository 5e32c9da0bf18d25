/*
 * Asks Java for the phone's locale before the first scene and keeps the result in two static
 * fields that the getters read.
 */
#include "sdk/foundation/metadata/SystemLocaleProvider.h"

#include "engine/device/Java.h"
#include "engine/scene/Scenes.h"

using namespace engine;

namespace Quorvane::Metadata {

const Locale& SystemLocaleProvider::CultureInfo() {
    return cultureInfo ? *cultureInfo : Locale::Invariant();
}

std::string SystemLocaleProvider::RegionInfo() {
    return regionInfo.empty() ? Locale::Current().region : regionInfo.Value();
}

void SystemLocaleProvider::Initialize() {
    const JavaRef system = Java::Class("java.util.Locale").Call("getDefault").AsRef();
    if (!system) {
        cultureInfo = &Locale::Current();
        return;
    }
    const std::string country = system.Call("getCountry").As<std::string>();
    const std::string language = system.Call("getLanguage").As<std::string>();
    // A country that the engine doesn't know is stored as empty, which makes RegionInfo use the
    // current locale's region.
    regionInfo = Locale::RegionExists(country) ? country : "";
    // Tries "de-AT", then plain "de". If both are unknown, the pointer stays null and CultureInfo
    // gives the invariant locale.
    cultureInfo = Locale::Find(language + "-" + country);
    if (!cultureInfo) cultureInfo = Locale::Find(language);
}
PROCESS_HOOK(BeforeFirstScene, SystemLocaleProvider::Initialize);

}  // namespace Quorvane::Metadata
