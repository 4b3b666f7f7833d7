#include "game/progression/quest_carnival_controller.h"
