/*
 * Builds a text such as "1.2 (34)" once at start, with the Android build number in brackets, and
 * prefers a UiText over a Text3D to show it.
 */
#include "game/core/ui/VersionInfoLabel.h"

#include "engine/render/Text3D.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/VersionInfo.h"

using namespace engine;

void VersionInfoLabel::OnStart() {
    std::string version = Format(versionFormat, VersionInfo::VersionString(), VersionInfo::BuildVersionString());
    if (upperCase) version = Upper(version);
    if (auto* text = Get<UiText>())
        text->SetText(version);
    else if (auto* textMesh = Get<Text3D>())
        textMesh->text = version;
}

DESCRIBE(VersionInfoLabel, Component) {
    FIELDS(upperCase);
}
