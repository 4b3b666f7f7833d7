#include "tests/combat/arena.h"
