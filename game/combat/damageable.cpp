#include "game/combat/damageable.h"
