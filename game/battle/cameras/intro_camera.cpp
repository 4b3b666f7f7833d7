#include "game/battle/cameras/intro_camera.h"
