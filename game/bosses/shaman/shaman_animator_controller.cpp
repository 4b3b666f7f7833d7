#include "game/bosses/shaman/shaman_animator_controller.h"
