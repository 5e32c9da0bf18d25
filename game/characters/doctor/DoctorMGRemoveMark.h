#pragma once
#include "game/characters/doctor/TreatmentGame.h"

/// Marks are rubbed off the patient. The ring shows how far the whole group of the latest one has come.
class DoctorMGRemoveMark : public TreatmentGame {
protected:
    void ShowProgress() override;
};
