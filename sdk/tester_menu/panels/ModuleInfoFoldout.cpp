/*
 * Lists the core modules with their versions and, on request, marks them with what the online
 * check reports. FillContent keeps each module's element under its id, and CheckOnline uses these
 * ids to match the entries of the answer to the elements. Each matched entry goes through
 * TryToMark to Mark, which rewrites the element.
 */
#include "sdk/tester_menu/panels/ModuleInfoFoldout.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/math/Random.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/contract/UIStyles.h"
#include "sdk/tester_menu/panels/VersionChecker.h"

using namespace engine;

namespace Quorvane::ModuleInfo::TesterGUI {

using engine::panels::Button;
using engine::panels::Element;
using engine::panels::Label;
using Quorvane::TesterGUI::IElementFactory;
using Quorvane::TesterGUI::ITesterGUIFoldout;
using Quorvane::TesterGUI::Styles::UIStyles;

static std::string VersionAndStream(const Data::CoreModuleData& module) {
    // The stream is named just for modules outside the public one, as in "1.2.0 / beta".
    return module.Version() + (module.IsPublicStream() ? "" : " / " + module.subscriptionStream);
}

void ModuleInfoFoldout::FillContent(IElementFactory& factory) {
    const Modules modules = CoreModuleInfo::ModulesSorted();
    std::string list = "Core Module Versions:\n";
    for (const auto& module : modules) list += module.displayName + " : " + VersionAndStream(module) + "\n";

    factory.AddButton("Copy versions to clipboard", [list] {
        Device::SetClipboard(list);
        engine::Log::Info("Module versions Copied to clipboard:\n");
    });
    updateButton = factory.AddButton("Check online for updates", [this, modules] {
        // A click during a running check does nothing. The dictionary is read at the click, so it
        // holds the elements added further down.
        if (check.IsDone()) check = CheckOnline(updateButton, modules, moduleElementDict);
    });
    check = {};  // one that a former panel began has nothing more to show
    moduleElementDict.Clear();
    for (const auto& module : modules)
        moduleElementDict[module.id] =
            factory.AddCopiableValue(module.displayName, module.id + " " + VersionAndStream(module));
}

static Label& AddLabel(Element& element, const std::string& text) {
    const auto label = std::make_shared<Label>(text);
    element.Add(label);
    return *label;
}

static Color ColorOf(int status) {
    if (status == 1 || status == 2) return UIStyles::warningColor;
    return status == 3 ? UIStyles::errorColor : UIStyles::normalColor;
}

/// A module without issues steps back behind the others.
static void Compact(Element& element) {
    element.style.opacity = 0.4f;
    element.style.left = 0;
    element.style.padding.top = element.style.padding.bottom = 0;
    element.style.fontSize = 8;
}

// Expects the module's name as the first label and its version as the second. With fewer labels,
// at() throws and TryToMark logs it.
static void Mark(Element& element, const CoreModuleDataWithStatus& entry) {
    const auto labels = element.FindAll<Label>();
    const auto& name = labels.at(0);
    labels.at(1)->style.display = false;
    // Any status but 0 shows its details, in the normal colour if ColorOf doesn't know the number.
    // For 0 the name takes over the version, as the version label is hidden.
    if (entry.status != 0) {
        AddLabel(element, entry.statusDetails).style.color = ColorOf(entry.status);
        element.style.opacity = 1;
    } else {
        if (const auto copy = element.Find<Button>()) copy->style.display = false;
        name->text += " [" + entry.currentVersion + "] (No known major issues)";
        Compact(element);
    }

    if (entry.newerPublicVersionsCount < 1) return;
    const TimeSpan behind = entry.latestNewerPublicVersionReleaseDate - entry.currentVersionReleaseDate;
    // Full weeks, rounded down: 40 days give 5 and are mentioned, 34 days give 4 and leave just
    // the version count.
    const int weeks = int(std::floor(float(behind.TotalDays()) / 7));
    AddLabel(element, weeks >= 5 ? Format("Module is {0} versions behind ({1} weeks older than newest) ",
                                          entry.newerPublicVersionsCount, weeks)
                                 : Format("Module is {0} versions behind", entry.newerPublicVersionsCount));
}

// Catches errors per entry, so a malformed element doesn't end the check for the modules after it.
static void TryToMark(Element& element, const CoreModuleDataWithStatus& entry) {
    try {
        Mark(element, entry);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[TesterGUI:ModuleInfoFoldout] Exception when processing module status {0}", error.what());
    }
}

// The arguments are taken by value because the coroutine outlives the click that starts it: its
// copies stay valid across each co_await, even if FillContent clears the dictionary meanwhile.
Task<> ModuleInfoFoldout::CheckOnline(std::shared_ptr<Button> button, Modules modules, Elements elements) {
    button->text = "Awaiting response....";
    try {
        const auto check = VersionChecker::CheckModules(std::move(modules));
        const auto entries = co_await check;
        if (!entries) {
            // The button stays visible here and after an exception, so the check can be tried
            // again.
            button->text = "No response";
            Log::Error("No response from installer backend.");
            co_return;
        }
        for (const auto& entry : *entries) {
            const auto* element = elements.Find(entry.moduleId);
            // The answer may name modules that have no element in this panel; they are skipped.
            if (!element) continue;
            TryToMark(**element, entry);
            co_await Delay(Random::Shared().Range(5, 20));  // they change one after another
        }
        button->style.display = false;
    } catch (const std::exception&) {
        button->text = "Exception while getting response.";
    }
}

DESCRIBE(ModuleInfoFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::ModuleInfo::TesterGUI
