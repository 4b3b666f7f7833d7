#include "game/economy/shop_data_manager.h"
