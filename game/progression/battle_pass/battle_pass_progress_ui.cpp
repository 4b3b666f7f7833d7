#include "game/progression/battle_pass/battle_pass_progress_ui.h"
