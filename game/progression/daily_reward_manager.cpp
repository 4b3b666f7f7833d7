#include "game/progression/daily_reward_manager.h"
