/*
 * Sets the phone's locale and a complete SDK configuration, then initializes the core and returns
 * its localization service. Both must be in place before Core::Initialize, so a test makes its
 * choices through the two parameters.
 */
#pragma once
#include <string>

#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"

/// Starts the SDK on a phone that speaks English, with texts in English, Polish and Arabic.
/// `settings` go before those of the localization: R"("defaultLanguage":"Polish",)".
inline Quorvane::Localization::ILocalizationService& StartSpeaking(const std::string& settings = "",
                                                                   const std::string& locale = "en-US") {
    // The default equals the cultureInfoName of English below; "pl-PL" and "ar-SA" are those of
    // Polish and Arabic.
    engine::Device::facts.locale = locale;
    // Non-empty settings must end in a comma, because the "languages" key follows directly.
    // Translations are keyed by the language's name in lower case. Latin is listed as unsupported
    // and has no texts, and "target" has two placeholders in each language.
    engine::Resources::Provide("Core/config.json", R"({"diagnostics":{"throwExceptions":false},
        "logger":{"releaseBuildFilterSettings":{"typeFilter":7,"autogenerateCategories":false}},
        "localization":{)" + settings + R"("languages":[
            {"name":"English","translatedName":"English","cultureInfoName":"en-US"},
            {"name":"Polish","translatedName":"Polski","cultureInfoName":"pl-PL"},
            {"name":"Arabic","translatedName":"العربية","cultureInfoName":"ar-SA","rightToLeft":true},
            {"name":"Latin","isSupported":false}],
        "languageTranslationsCollection":{
            "english":{"cancel":"Cancel","target":"TARGET {0}/{1}",
                "hint":"Hold the button to lift the nose of your car and land on all four wheels"},
            "polish":{"cancel":"Anuluj","target":"CEL {0}/{1}",
                "hint":"Przytrzymaj przycisk, aby unieść przód samochodu i wylądować na czterech kołach"},
            "arabic":{"cancel":"إلغاء","target":"الهدف {0}/{1}",
                "hint":"اضغط مطولا على الزر لرفع مقدمة السيارة والهبوط على العجلات الأربع"}}}})");
    Core::Initialize();
    return *Core::Localization();
}
