// Compiled once and read by the tests of the game and the server.
#pragma once
#include <doctest/doctest.h>

#include "engine/assets/asset.h"
#include "engine/precompiled_objects.h"
#include "game/backend/qov_app.h"
#include "game/core/singleton.h"
