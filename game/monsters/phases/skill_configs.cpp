#include "game/monsters/phases/skill_configs.h"
