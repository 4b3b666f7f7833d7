#pragma once
#include "engine/data/guid.h"
#include "game/core/names.h"

namespace Qov {

// An era begins whenever the backend goes back to a copy of its store. The id of a session tells its own, also to a
// store that has forgotten the session: when it began, or 0 for the first one.

constexpr size_t eraBytes = 6, eraMarkByte = 6;  // at the beginning; the version of the id says that they are there
constexpr int eraMark = 0x80;

inline Guid InEra(Guid session, int64_t era) {
  if (era == 0) return session;
  for (size_t i = 0; i < eraBytes; ++i) session.bytes[i] = uint8_t(era >> 8 * i);
  session.bytes[eraMarkByte] = uint8_t((session.bytes[eraMarkByte] & 0x0f) | eraMark);
  return session;
}

inline int64_t EraOf(const Guid& session) {
  int64_t era = 0;
  if ((session.bytes[eraMarkByte] & 0xf0) != eraMark) return era;
  for (size_t i = 0; i < eraBytes; ++i) era |= int64_t(session.bytes[i]) << 8 * i;
  return era;
}

}  // namespace Qov
