#include "game/combat/attacks/trigger_checker.h"
