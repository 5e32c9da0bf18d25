/*
 * Puts the console and the tool panels into the tester menu's document. Each panel gets a foldout
 * section, whose content is filled either at once or when it is first opened, depending on the
 * configuration. Filling is timed, and an exception is shown inside the section, so one failing
 * panel doesn't stop the others. The name of the last opened panel is stored, and that panel is
 * opened again when the panels are next built.
 */
#include "sdk/tester_menu/DocumentBinding.h"

#include "engine/text/Format.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/TesterGUIService.h"
#include "sdk/tester_menu/configuration/PrefsParam.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/console/ConsoleFoldout.h"
#include "sdk/tester_menu/console/OutputPanel.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;
using namespace engine::panels;
using Quorvane::TesterGUI::Configuration::FillContentMoment;
using Quorvane::TesterGUI::Configuration::StringParam;
using Quorvane::TesterGUI::Foldouts::FoldoutFactory;
using Quorvane::TesterGUI::Styles::UIStyles;

namespace Quorvane::TesterGUI::Launcher {

static constexpr const char* fillTag = "[TesterGUI:FillContent]";

// Up to 5 ms nothing is reported. A fill of 200 ms goes to the SDK's log and one of 800 ms to the
// engine's log, as a warning; exactly 750 still counts as noticeable.
static void ReportTime(const std::string& panel, const Utility::TimeTracker& time) {
    constexpr int slow = 750, noticeable = 5;  // milliseconds
    if (time.Millis() > slow)
        engine::Log::Info(Format("{0} Warning : Foldout '{1}' took {2} to populate", fillTag, panel, time.ElapsedMs()));
    else if (time.Millis() > noticeable)
        Log::InfoFormat("{0} Foldout '{1}' took {2} to populate", fillTag, panel, time.ElapsedMs());
}

// Nothing is cleared here, so the failure follows whatever the panel added before it threw.
static void ShowFailure(const ITesterGUIFoldout& panel, FoldoutFactory& factory, const std::exception& error) {
    const std::string trace = Format("{0}: {1}\n  at {2}.FillContent", Types::ReadableName(typeid(error)), error.what(),
                                     Types::ReadableName(typeid(panel)));
    factory.AddLabel("Exception when filling content:");
    factory.AddLabel(error.what())->style.color = UIStyles::exceptionColor;
    factory.AddCopiableValue("Stack Trace", trace);
    Log::InfoFormat("{0} Exception while getting foldout content for {1}: {2}", fillTag, panel.Name(), trace);
}

// The time is reported only for a fill that succeeds. Exceptions that don't derive from
// std::exception pass through to the caller.
static void Fill(ITesterGUIFoldout& panel, FoldoutFactory& factory) {
    const Utility::TimeTracker time;
    try {
        panel.FillContent(factory);
        ReportTime(panel.Name(), time);
    } catch (const std::exception& error) {
        ShowFailure(panel, factory, error);
    }
}

static void FillWhenOpened(const std::shared_ptr<ITesterGUIFoldout>& panel, FoldoutFactory& factory) {
    Event<bool, bool>& changed = factory.Foldout()->changed;
    // The handler needs its own token to unsubscribe, but the token exists only once Subscribe has
    // returned. Hence the shared place, which is captured first and filled afterwards.
    const auto token = std::make_shared<Event<bool, bool>::Token>();
    *token = changed.Subscribe([&changed, token, panel, factory = Ref(&factory)](bool, bool) {
        // Unsubscribed before filling, so that closing and opening the section again doesn't add
        // the content twice.
        changed.Unsubscribe(*token);
        if (factory) Fill(*panel, *factory);
    });
}

void DocumentBinding::PlaceConsole() {
    if (!view) return Log::InfoFormat("[{0}] No output element found.", "TesterGUIService");
    // The layout's scroll view only holds the place and gives way to the console's own content.
    if (const auto placeholder = view->Find<ScrollView>()) view->Remove(placeholder);
    Output::OutputPanel& console = *service->console;
    view->Add(console.content);
    console.SetConsoleContainer(view);
    console.SetVisible(config->console.showConsole);
}

void DocumentBinding::AddPanels() {
    tools->Clear();
    const std::string lastOpened = StringParam(LastFoldoutKey).Value();  // filling a panel may open it
    for (const auto& panel : *service->toolFoldouts) {
        AddPanel(panel);
        // The back of the list is the section that AddPanel has just made. It is opened only now,
        // when its handlers are subscribed, so that opening it can trigger the fill.
        if (panel->Name() == lastOpened) sections.back()->Foldout()->SetValue(true);
    }
}

void DocumentBinding::AddPanel(const std::shared_ptr<ITesterGUIFoldout>& panel) {
    // The list holds pointers, so this reference stays valid when later panels make the list grow.
    FoldoutFactory& factory = *sections.emplace_back(std::make_unique<FoldoutFactory>(*panel));
    const std::shared_ptr<Foldout> section = factory.Foldout();
    // Closing stores nothing: if A is opened, then B, and B is closed again, B is still the one
    // remembered.
    section->changed.Subscribe([name = panel->Name()](bool, bool isOpen) {
        if (isOpen) StringParam(LastFoldoutKey).SetValue(name);
    });
    const bool fillsNow = config->generalConfiguration.fillContentMoment == FillContentMoment::OnTesterGUIOpened;
    if (!fillsNow) FillWhenOpened(panel, factory);
    // The console learns of its foldout before the panel is filled, whichever moment is
    // configured.
    if (auto* consoleFoldout = dynamic_cast<Output::ConsoleFoldout*>(panel.get()))
        service->console->consoleFoldout = consoleFoldout;
    tools->Add(section);
    if (fillsNow) Fill(*panel, factory);
}

}  // namespace Quorvane::TesterGUI::Launcher
