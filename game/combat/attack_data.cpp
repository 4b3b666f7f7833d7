#include "game/combat/attack_data.h"
