/*
 * Draws the tester panel that shows, for each ad unit, the rules for choosing an ad source and the
 * place reached in its patterns. FillContent keeps the panel and subscribes Draw to the parameter
 * dictionary, so a change there clears the panel and builds it anew. Between redraws the pattern
 * labels follow their player through its own step event. Buttons let a tester advance a player or
 * report a made-up purchase.
 */
#include "sdk/ads/tester/PatternSelectorFoldout.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "sdk/ads/selectors/PatternSelectorBase.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/business_logic/IBusinessLogicService.h"

using engine::Format;

namespace Quorvane::Advertisements::Selectors {

using Player = IPatternParameterProvider::Player;

void PatternSelectorFoldout::FillContent(Factory& panel) {
    factory = &panel;
    auto& updated = PatternSelectorBase::parameterDictUpdated.Value();  // also tells of changed rules
    // FillContent may run again for the same foldout. Removing the old subscription first keeps
    // one change from drawing the panel twice.
    updated.Unsubscribe(this, &PatternSelectorFoldout::Draw);
    updated.Subscribe(this, &PatternSelectorFoldout::Draw);
    Draw();
}

void PatternSelectorFoldout::Draw() {
    if (!factory) return;
    factory->Clear();
    const auto& providers = PatternSelectorBase::ParameterDict.Value();
    // Without providers the hints are the whole panel: the return below also skips the purchase
    // button.
    if (providers.empty()) {
        factory->AddLabel("No patterns loaded");
        factory->AddLabel(
            "This can happen when no ad units were prepared (list populates when an ad unit starts to load.");
        if (engine::Device::facts.inEditor)
            factory->AddLabel("Also this might be due to lack of available Editor-compatible ad providers.");
        return;
    }
    factory->AddLabel("Loaded Patterns:");
    for (const auto& [adUnit, rules] : providers) {
        Factory& section = factory->AddSubFactory(engine::NameOf(adUnit));
        if (rules)
            DrawRules(section, *rules);
        else
            section.AddLabel("Pattern config provider is null");
    }
    AddPurchaseSimulation();
}

void PatternSelectorFoldout::DrawRules(Factory& section, const IPatternParameterProvider& rules) const {
    const auto add = [&](const char* label, const engine::FormatValue& value) {
        // The invariant locale makes numbers look the same whatever language the device is set to.
        section.AddValueLabel(label, engine::ToText(value, "", engine::Locale::Invariant()));
    };
    const Player current = rules.CurrentPlayer();
    add("Timeout", Format("{0}ms", rules.TimeoutMs()));
    add("Current Pattern Player", (current ? current->Name() : "") + " pattern");
    add("DefaultPattern", rules.DefaultPatternString());
    add("Payer Pattern Mechanism On", rules.PayerPatternOn());
    add("Is Paying user", rules.DidUserBuySomething());
    if (rules.PayerPatternOn()) add("Payer Pattern", rules.PayerPatternString());
    add("Ecpm Mechanism On", rules.EcpmOn());
    if (rules.EcpmOn()) add("Ecpm threshold", rules.EcpmThreshold());
    add("Persistence across sessions", rules.PersistData());

    // Switches off only the pattern views; the rule lines above are drawn by now.
    if (!showPlayerDefaults) return;
    DrawPlayer(section, rules, rules.DefaultPatternPlayer(), rules.DefaultPatternString());
    if (rules.PayerPatternOn()) DrawPlayer(section, rules, rules.PayerPatternPlayer(), rules.PayerPatternString());
}

namespace {
/// Follows one player along its pattern.
struct PlayerTexts {
    Player player;
    std::string pattern;
    bool isCurrent;
    std::shared_ptr<engine::panels::Label> name, steps;

    void Update() {
        const int index = player->Index();
        // With name A, index 1 and loop 0 the current player reads "[Pattern A] Index: 1 loop: 0
        // "; the others lack the brackets.
        name->text = Format("{0}Pattern {1}{2} Index: {3} loop: {4} ", isCurrent ? "[" : "", player->Name(),
                            isCurrent ? "]" : "", index, player->Loop());
        // Pattern "abc" at index 1 gives "a [b] c " with the b in green, then the current step. An
        // index outside the pattern marks no place.
        std::string text;
        for (int i = 0; i < int(pattern.size()); ++i)
            text += Format(i == index ? "[<color=green>{0}</color>] " : "{0} ", pattern[i]);
        steps->text = text + Format(" {0}", player->CurrentStep());
    }
};
}  // namespace

void PatternSelectorFoldout::DrawPlayer(Factory& section, const IPatternParameterProvider& rules, const Player& player,
                                        const std::string& pattern) {
    if (!player) return;
    // Players are compared by name, once per drawing: isCurrent keeps its value until Draw runs
    // again.
    const Player current = rules.CurrentPlayer();
    const auto texts = std::make_shared<PlayerTexts>();
    *texts = {player, pattern, current && current->Name() == player->Name(), section.AddLabel(player->Name()),
              section.AddLabel("")};
    // The steps label is made empty, so it needs this first call; later the event refreshes both
    // labels.
    texts->Update();
    player->OnStepChanged.Subscribe(texts, &PlayerTexts::Update);
    section.AddButton("Advance Player", [texts] { texts->player->AdvanceStep(); });  // keeps the texts
}

void PatternSelectorFoldout::AddPurchaseSimulation() {
    const engine::Ref service = Core::GetService<BusinessLogic::IBusinessLogicService>();
    if (!service) return;
    factory->AddLabel("Simulate payer");
    // The button holds its own references to service and panel, so it does not reach through this
    // foldout.
    factory->AddButton("Simulate Purchase", [service, panel = factory] {
        constexpr int dollars = 2;
        service->TrackCustomPurchase(dollars, "TEST", "TEST_simulated_purchase");
        panel->LogResult(Format("This user has just spent {0}usd", dollars));
    });
}

DESCRIBE(PatternSelectorFoldout, Quorvane::TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Advertisements::Selectors
