// Compiled once and read by all tests.
#pragma once
#include <doctest/doctest.h>

#include "game/precompiled.h"
