#include "game/combat/trigger_checker.h"
