// Compiled once and read by all of the engine. Files still include what they need, so that each compiles alone. No
// header with a FIELDS line belongs here: see tools/units.cmake.
#pragma once
#include <any>
#include <deque>
#include <filesystem>
#include <mutex>
#include <random>
#include <thread>

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/events/event.h"
#include "engine/files/files.h"
#include "engine/format/date_time.h"
#include "engine/format/number.h"
#include "engine/random/random.h"
#include "engine/reflection/static.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "engine/scenes/node.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
