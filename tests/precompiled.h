// Compiled once and read by the tests of the game and the server.
#pragma once
#include <doctest/doctest.h>

#include "game/precompiled_late.h"
