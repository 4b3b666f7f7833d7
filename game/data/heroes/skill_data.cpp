#include "game/data/heroes/skill_data.h"

#include "game/combat/attacks/attack_data.h"
