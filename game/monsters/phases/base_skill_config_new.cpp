#include "game/monsters/phases/base_skill_config_new.h"
