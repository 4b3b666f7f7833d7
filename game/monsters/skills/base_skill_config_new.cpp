#include "game/monsters/skills/base_skill_config_new.h"
