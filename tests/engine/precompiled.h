// Compiled once and read by the tests that know nothing of the game.
#pragma once
#include <doctest/doctest.h>

#include "game/precompiled.h"
