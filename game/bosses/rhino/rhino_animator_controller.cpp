#include "game/bosses/rhino/rhino_animator_controller.h"
