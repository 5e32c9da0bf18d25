/*
 * Checks the texts of the whole package in two steps. First the languages in Core/config.json are
 * read, which fills the shared map of texts and gives the keys of the first language. Then each
 * file with objects is walked from its roots down, and its labels, signs and plain texts are held
 * against those keys. The languages must come first, because the check of sizes reads the map that
 * they fill.
 */
#include "app/TextCheck.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/core/Log.h"
#include "engine/render/Text3D.h"
#include "engine/scene/FileReader.h"
#include "engine/scene/SceneFiles.h"
#include "engine/storage/Resources.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "sdk/foundation/localization/Label.h"
#include "sdk/foundation/localization/LocalizationConfigNode.h"
#include "sdk/foundation/localization/LocalizedTextMesh.h"

using namespace engine;
using Quorvane::Localization::LocalizedTextMesh;
using Quorvane::Localization::Configuration::LanguageTranslationsCollection;

namespace {

using Keys = std::set<std::string>;
using Translations = std::map<std::string, std::string>;  ///< text by language

constexpr float tiny = 0.5f;  ///< of the size that a label is designed with

/// Of every key.
std::map<std::string, Translations> texts;

/// Also "km/h" and "x3" are none.
bool HasWord(const std::string& text) {
    // Letters in a row; anything else starts the count again. "km/h" gets to 2 and then 1, "Play"
    // is a word at its third letter. The bytes of letters beyond ASCII also break the row.
    int letters = 0;
    return std::ranges::any_of(text, [&](char c) {
        letters = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ? letters + 1 : 0;
        return letters == 3;
    });
}

// Besides giving the keys it files each text under key and language for CheckSize.
Keys Read(const FileValue& collection, const std::string& language) {
    Keys keys;
    for (size_t i = 0; i < collection.Count(); ++i) {
        keys.insert(collection.Key(i));
        texts[collection.Key(i)][language] = collection.At(i).Text();
    }
    return keys;
}

/// Those of the first language; the others must have the same.
Keys CheckLanguages() {
    const auto* settings = Resources::Find<TextFile>("Core/config.json");
    FileReader reader(settings ? settings->text : "", "Core/config.json");
    const FileValue localization = reader.Root()["localization"], languages = localization["languages"];
    Keys known;
    for (size_t i = 0; i < languages.Count(); ++i) {
        const std::string& name = languages.At(i)["name"].Text();
        const Keys keys = Read(localization["languageTranslationsCollection"]
                                           [LanguageTranslationsCollection::ConvertLanguageToConfigString(name)],
                               name);
        if (i == 0) known = keys;
        std::vector<std::string> different;
        // Needs sorted input, which sets give. Keys on either side alone count: a, b, c against b,
        // c, d differ by two, a and d. A language that isn't supported is not compared, but its
        // texts are in the map and are still measured.
        if (languages.At(i)["isSupported"].Flag())
            std::ranges::set_symmetric_difference(known, keys, std::back_inserter(different));
        if (!different.empty())
            Log::Error(Format("{0} lacks or has {1} texts more than the first language, such as {2}", name,
                              different.size(), different.front()));
    }
    return known;
}

/// Only on a canvas rectangles have the size that a player sees.
void CheckSize(const Quorvane::UI::Label& label, const std::string& place) {
    if (label.UseNonLocalizedTextInput() || !label.fitToRect || !label.Font()) return;
    // Stands in for the numbers that the game puts into a text, so that a label is measured with
    // its placeholders filled.
    const std::vector<std::string> longNumbers(4, "1,000");
    std::string small;
    // A key without texts gets an empty entry here and the loop does nothing; CheckLabel has
    // already told of it.
    for (const auto& [language, text] : texts[label.LocalizedStringKey()]) {
        const float scale = label.labelController.ScaleOf(FormatList(text, longNumbers), label);
        if (scale < tiny) small += Format(" {0} {1:P0}", language, scale);
    }
    if (!small.empty()) Log::Error(place + ": the text " + label.LocalizedStringKey() + " becomes tiny:" + small);
}

template <class T>
void CheckLabel(const T& label, const Keys& known, const std::string& place) {
    const std::string& key = label.LocalizedStringKey();
    if (!label.UseNonLocalizedTextInput() && !key.empty() && !known.contains(key))
        Log::Error(place + ": there is no text " + key);
}

// Goes down the tree and lengthens the path on the way, so that an error names the exact object. A
// Text3D or UiText is only taken as untranslated when no localized component sits on the same
// object.
void CheckObject(const SceneObject& object, const Keys& known, const std::string& above, bool isOnCanvas) {
    const std::string place = above + "/" + object.name.Text();
    const auto tell = [&](const std::string& text) {
        if (HasWord(text)) Log::Error(place + ": \"" + text + "\" is no label and stays as it is in every language");
    };
    const auto* sign = object.Get<LocalizedTextMesh>();
    if (sign)
        CheckLabel(*sign, known, place);
    else if (const auto* text = object.Get<Text3D>())
        tell(text->text);
    if (const auto* label = object.Get<Quorvane::UI::Label>()) {
        CheckLabel(*label, known, place);
        if (isOnCanvas) CheckSize(*label, place);
    } else if (const auto* text = object.Get<UiText>()) {
        tell(text->Text());
    }
    for (const SceneObject* child : object.Children()) CheckObject(*child, known, place, isOnCanvas);
}

}  // namespace

void CheckTexts() {
    const Keys known = CheckLanguages();
    for (const std::string& path : Resources::List("")) {
        const auto* json = path.ends_with(".json") ? Resources::Find<TextFile>(path) : nullptr;
        // Other JSON files, such as the settings, have no objects and are passed over before they
        // are loaded as object files.
        if (!json || !FileReader(json->text, path).Root()["objects"]) continue;
        const auto* file = Resources::Find<ObjectFile>(path);
        if (!file) continue;
        for (const SceneObject* root : file->roots) {
            // A canvas takes the size of the screen only in a scene.
            const auto* canvas = root->Get<Canvas>();
            // Must come before the walk, since the labels below are measured against their
            // rectangles.
            if (canvas) UiRect::Of(root)->SetSize(canvas->referenceSize);
            CheckObject(*root, known, path, canvas != nullptr);
        }
    }
}
