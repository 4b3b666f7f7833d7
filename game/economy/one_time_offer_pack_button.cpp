#include "game/economy/one_time_offer_pack_button.h"
