/*
 * Fills a panel with facts about the app, the device and its graphics. The values are read from
 * Device and Paths while the panel is filled, so they are a snapshot. Most go in as copiable
 * values, a few as plain labels, and the finer graphics details go to a section of their own.
 */
#include "sdk/tester_menu/panels/BasicAppInfoFoldout.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/storage/Paths.h"

using namespace engine;

namespace Quorvane::TesterGUI {

static const char* NameOfPlatform(engine::Platform platform) {
    switch (platform) {
        case engine::Platform::Android:
            return "Android";
        case engine::Platform::Apple:
            return "Apple";
        // Platforms without a case of their own are shown as Desktop too.
        default:
            return "Desktop";
    }
}

void BasicAppInfoFoldout::FillContent(IElementFactory& factory) {
    const DeviceFacts& facts = Device::facts;
    factory.AddLabel("Region: " + Device::Region());
    factory.AddLabel("System language: " + Device::SystemLanguage().name);
    factory.AddLabel(std::string("Platform: ") + NameOfPlatform(facts.platform));
    // Without a known installer the line is left out rather than shown blank.
    if (!facts.installer.empty()) factory.AddLabel("Installer: " + facts.installer);
    factory.AddLabel("Company name: " + facts.companyName);
    factory.AddCopiableValue("Product Name", facts.productName);
    factory.AddCopiableValue("Engine Version", facts.version);  // the engine is built with the app
    factory.AddCopiableValue("Operating System", facts.osText);
    AddGraphicsInfo(factory);
    factory.AddCopiableValue("Version:", facts.version);
    factory.AddCopiableValue("Persistent Data Path", Paths::Persistent());
    factory.AddCopiableValue("Console log path", Paths::LogFile());
}

void BasicAppInfoFoldout::AddGraphicsInfo(IElementFactory& factory) {
    const GraphicsFacts& graphics = Device::facts.graphics;
    factory.AddCopiableValue("Graphics Device Name", graphics.name);
    factory.AddCopiableValue("Graphics API", graphics.interface);
    factory.AddCopiableValue("Graphics API Details", graphics.details);
    // The returned factory fills the nested section, so what follows must go through it and not
    // through the outer one.
    IElementFactory& more = factory.AddSubFactory("More Graphics Info");
    more.AddCopiableValue("Graphics Memory Size", FormatMemorySize(graphics.memoryMb));
    more.AddCopiableValue("Graphics Shader Level", std::to_string(graphics.shaderLevel));
    more.AddCopiableValue("Supports Compute Shaders", graphics.compute ? "True" : "False");
    more.AddCopiableValue("Max Texture Size", std::to_string(graphics.largestTexture) + " px");
}

std::string BasicAppInfoFoldout::FormatMemorySize(int memorySizeInMegabytes) {
    // Zero and negative sizes count as unknown; 2048 becomes "2048 MB", without conversion to
    // larger units.
    return memorySizeInMegabytes < 1 ? "Unknown" : std::to_string(memorySizeInMegabytes) + " MB";
}

DESCRIBE(BasicAppInfoFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI
