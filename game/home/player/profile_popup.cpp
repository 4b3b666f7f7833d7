#include "game/home/player/profile_popup.h"
