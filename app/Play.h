#pragma once
#include "app/Options.h"

/// Packages the edition and plays it as the options say. Gives the program's exit code.
/// Throws when there is no such edition or its content is damaged.
int Play(const Options& options);
