#include "game/battle/loot/object_need_drop_item_on_die.h"
