#include "game/devtools/menu/param_input_field.h"

#include "engine/ui/controls/input_field.h"
