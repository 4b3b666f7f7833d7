#include "tests/trials/prepared_player.h"
