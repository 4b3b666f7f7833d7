// Compiled once and read by the areas after "backend", the server and the tests: what most of their folders need of the
// areas up to there. A change to any of these compiles nearly everything again, so only what is widely used is here.
#pragma once
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/singleton.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/heroes/skill_data.h"
#include "game/data/saves/global_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/character_configs.h"
#include "game/precompiled.h"
