#include "game/roguelike/views/battle_card_reward_lucky_wheel_ui.h"
