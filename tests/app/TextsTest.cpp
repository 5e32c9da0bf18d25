/*
 * Looks for translation keys that no source or content file mentions. It cuts the files at their
 * quotation marks, gathers the pieces in a set, and then expects each key of the English texts to
 * be among them.
 */
#include <filesystem>
#include <fstream>
#include <sstream>
#include <unordered_set>

#include <gtest/gtest.h>

#include "engine/scene/FileReader.h"

namespace fs = std::filesystem;

static const fs::path project = PROJECT_SOURCES;

static std::string Read(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

/// A text that nothing shows is translated into every language for nobody.
TEST(Texts, NoneIsLeftOver) {
    std::unordered_set<std::string> quoted;
    for (const char* folder : {"content", "game", "sdk"})
        for (const auto& entry : fs::recursive_directory_iterator(project / folder)) {
            const fs::path& file = entry.path();
            const bool isRead = file.extension() == ".json" || file.extension() == ".cpp" || file.extension() == ".h";
            // The language files in this folder hold the keys themselves, so reading them would
            // let each key vouch for itself.
            if (!isRead || file.parent_path() == project / "content/common/resources/Core/config") continue;
            std::istringstream text(Read(file));
            // The pieces between quotations get in as well: a "b" c gives three. A key has to
            // equal a whole piece, so one put together at run time would count as left over.
            for (std::string part; std::getline(text, part, '"');) quoted.insert(part);
        }

    engine::FileReader english(Read(project / "content/common/resources/Core/config/English.json"), "English.json");
    const auto texts = english.Root()["localization"]["languageTranslationsCollection"]["english"];
    // A wrong path in the file would otherwise give no keys and a test that passes.
    EXPECT_GT(texts.Count(), 0);
    for (size_t i = 0; i < texts.Count(); ++i) EXPECT_TRUE(quoted.contains(texts.Key(i))) << texts.Key(i);
}
