#include "game/combat/character/damageable.h"
