/// `ObjectData`, the record that an area keeps of each one inside: those of buildings share it with those of heroes.
#pragma once
#include "game/combat/attacks/continuous_attack_box.h"
