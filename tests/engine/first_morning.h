#pragma once
#include "engine/format/date_time.h"

/// When each test and each session begins, or some would fail on other days: at New Year, or when a season ends on the
/// way. All seasons have just begun then.
inline const Engine::DateTime firstMorning(2027, 2, 2, 10, 0, 0, Engine::DateTime::Kind::Local);
