#include "game/monsters/slimes/slime_animator_controller.h"
