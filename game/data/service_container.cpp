#include "game/data/service_container.h"

#include "game/pve/campaign_data.h"
#include "game/pve/defender_data.h"
#include "game/roguelike/card_db.h"
