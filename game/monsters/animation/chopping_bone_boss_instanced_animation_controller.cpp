#include "game/monsters/animation/chopping_bone_boss_instanced_animation_controller.h"
