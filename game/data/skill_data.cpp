#include "game/data/skill_data.h"

#include "game/combat/attack_data.h"
