#include "game/devtools/console/gd_balance_helper.h"
