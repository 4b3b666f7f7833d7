#include "game/pve/stages/custom_surround_position.h"
