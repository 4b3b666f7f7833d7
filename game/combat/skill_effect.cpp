#include "game/combat/skill_effect.h"
