#include "game/home/offers/one_time_offer_pack_button.h"
