#pragma once
#include "engine/scene/Component.h"
#include "game/services/promotion/DisplayAppEnumType.h"

/// A button that opens the page of one of the maker's apps during play.
class DisplayAppButtonUI : public engine::Component {
public:
    DisplayAppEnumType crossPromoType = DisplayAppEnumType::NONE;

    void ButtonClicked();

    void OnStart() override;
};
