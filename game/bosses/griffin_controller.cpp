#include "game/bosses/griffin_controller.h"
