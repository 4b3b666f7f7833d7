#include "game/core/widgets/counters/target_show_eff_fly_currentcy.h"

#include "engine/ui/label.h"
