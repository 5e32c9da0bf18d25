#include "sdk/tester_menu/frame_rate/FpsCounterService.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/tester_menu/configuration/PrefsParam.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"

using namespace engine;
using namespace Quorvane::TesterGUI::Configuration;

namespace Quorvane::TesterGUI::FpsCounter {

void FpsCounterService::OnInitialize() {
    constexpr int fewestSamples = 16;
    const auto node = Core::Config()->GetConfigNode<TesterGUIConfigNode>(TesterGUIConfigNode::ConfigKey);
    const std::shared_ptr<FPSCounterSettings> settings(node, &node->fpsCounterSettings);
    samples = std::make_shared<FrameTimeBuffer>(std::max(settings->sampleCount, fewestSamples));
    displayer = std::make_shared<FpsGraphDisplayer>(settings, samples);
    if (settings->captureInTheBackground)
        StartMeasurements();
    else
        Core::GetService<ITesterGUIService>()->OnVisibilityChanged.Subscribe(
            this, &FpsCounterService::OnMenuVisibilityChanged);
}

/// Goes on when the menu is hidden again.
void FpsCounterService::OnMenuVisibilityChanged(bool isMenuVisible) {
    if (isMenuVisible) StartMeasurements();
}

void FpsCounterService::StartMeasurements() {
    if (std::exchange(isMeasuring, true)) return;
    Core::HostComponent()->FrameUpdate().Subscribe(this, &FpsCounterService::OnUpdate);
}

void FpsCounterService::StopMeasurements() {
    if (!std::exchange(isMeasuring, false)) return;
    Core::HostComponent()->FrameUpdate().Unsubscribe(this, &FpsCounterService::OnUpdate);
}

void FpsCounterService::OnUpdate() {
    samples->Add(Clock::FrameDuration());
    if (isVisible) displayer->RedrawTexture();
}

void FpsCounterService::SetVisbile(bool visible) {
    if (visible == isVisible || !displayer) return;
    isVisible = visible;
    auto& drawing = TesterGUIDocumentHandler::Instance().immediateDrawEvent;
    if (!visible) return drawing.Unsubscribe(displayer, &FpsGraphDisplayer::Draw);
    displayer->SetXStart(FloatParam("fpsXStart", 0.02f).Value());
    displayer->SetXEnd(FloatParam("fpsXEnd", 0.98f).Value());
    displayer->SetYStart(FloatParam("fpsYStart", 0.86f).Value());
    displayer->SetYEnd(FloatParam("fpsYEnd", 0.95f).Value());
    drawing.Subscribe(displayer, &FpsGraphDisplayer::Draw);
    StartMeasurements();
    displayer->RedrawTexture();
}

void FpsCounterService::PlaceFPSMarker(const std::string&) {
    samples->Add(FrameTimeBuffer::specialMarkerValue);
}

DESCRIBE(FpsCounterService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.TesterGUI.TesterGUIService", "Quorvane.Engine.IHostComponentService"});
}

}  // namespace Quorvane::TesterGUI::FpsCounter
