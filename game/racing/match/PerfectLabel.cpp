#include "game/racing/match/PerfectLabel.h"

#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/DrawIndex.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkTypeController.h"

using namespace engine;

void PerfectLabel::OnStart() {
    SetAllActive(labelTypes, false);
    SetAllActive({tooEarly, tooLate}, false);
    SetPerfectValue(0);
    CarTypeController::CarTypeChangedEvent.Subscribe(this, &PerfectLabel::CarTypeChanged);
}

void PerfectLabel::SetPerfectValue(int value) {
    for (const auto& label : indicatorValues) {
        if (auto* anim = label->Get<AnimatedObject>()) anim->Enable();
        label->SetText(value > 1 ? Format("X{0}", value) : "");
        if (value < int(indicatorValueColors.size())) label->color = indicatorValueColors[value];
    }
    for (int i = 0; i < int(indicatorObjects.size()); ++i) indicatorObjects[i]->SetActive(value >= i);
}

void PerfectLabel::CarTypeChanged(CarType* carType, bool itsPerfect, int perfectCount) {
    SetPerfectValue(perfectCount);
    if (itsPerfect)
        ShowPraise();
    else if (const SceneObject* word = WhatWasWrong(carType))
        Show(word);
}

SceneObject* PerfectLabel::WhatWasWrong(const CarType* car) const {
    const auto* road = ChunkTypeController::Instance();
    const auto* race = CarTypeController::Instance();
    if (!race || !race->IsGame || !road || !road->CurrentChunk) return nullptr;
    ChunkType& ground = *road->CurrentChunk;
    if (ground.BestCarType() != car->MyCarType())
        return road->NextChunk && road->NextChunk->BestCarType() == car->MyCarType() ? tooEarly.Get() : nullptr;
    // Later on it only takes back a mistake.
    const float begin = ground.StartPosition().x, end = ground.EndPosition().x;
    return road->PreviousChunk && car->WorldPosition().x < (begin + end) / 2 ? tooLate.Get() : nullptr;
}

void PerfectLabel::ShowPraise() {
    lastTypeIndex = DrawOther(labelTypes.size(), lastTypeIndex);
    Show(labelTypes.empty() ? nullptr : labelTypes[lastTypeIndex].Get());
}

void PerfectLabel::Show(const SceneObject* label) {
    for (const auto& type : labelTypes) type->SetActive(type == label);
    for (SceneObject* word : {tooEarly.Get(), tooLate.Get()})
        if (word) word->SetActive(word == label);
    for (const auto& anim : anims) {
        anim->Host()->SetActive(true);
        anim->Enable();
    }
}

DESCRIBE(PerfectLabel, Component) {
    FIELDS(anims, labelTypes, tooEarly, tooLate, indicatorValues, indicatorValueColors, indicatorObjects);
}
