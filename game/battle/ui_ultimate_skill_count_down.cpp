#include "game/battle/ui_ultimate_skill_count_down.h"
