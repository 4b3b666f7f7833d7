#include "game/data/battle_pass_records.h"
