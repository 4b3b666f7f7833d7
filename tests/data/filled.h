/// Records in which no field holds its default: whatever a copy or a file forgets shows.
#pragma once
#include "engine/data/convert.h"
#include "engine/data/guid.h"
#include "engine/format/date_time.h"
#include "game/core/names.h"

namespace Varnholt {

// Fills a value by its type and goes down into fields, keys and elements. `count` grows with each
// value on the way, so neighbours differ and a mix-up shows. DateTime, TimeSpan and Guid are asked
// for before the kinds, so that they get a fitting value as a whole.
inline void Fill(const Type& type, void* place, int& count) {
  ++count;
  if (*type.id == typeid(DateTime)) {
    *static_cast<DateTime*>(place) = DateTime(2025, 1, 2, 3, 4, 5, DateTime::Kind::Utc) + TimeSpan{count};
  } else if (*type.id == typeid(TimeSpan)) {
    static_cast<TimeSpan*>(place)->ticks = count;
  } else if (*type.id == typeid(Guid)) {
    static_cast<Guid*>(place)->bytes.fill(uint8_t(count));
  } else if (type.kind == Kind::Record) {
    for (const Field& field : type.fields) Fill(*field.type, field.In(place), count);
  } else if (type.kind == Kind::Map) {
    // The key is filled before it goes in, as its place in the map depends on it.
    AnyValue key(*type.key);
    Fill(*type.key, key.Get(), count);
    Fill(*type.element, type.map->insert(place, key.Get()), count);
  } else if (type.list) {
    for (int i = 0; i < (type.kind == Kind::List ? 2 : 1); ++i) {
      Fill(*type.element, type.list->append(place), count);
      type.list->settle(place);
    }
  } else if (type.kind == Kind::Bool) {
    *static_cast<bool*>(place) = !*static_cast<bool*>(place);
  } else {
    // An enum takes its last name, and numbers begin at 2, as `count` is at least 1 here.
    Value value = type.kind == Kind::Enum   ? Value(type.names.back().second)
                  : type.kind == Kind::Text ? Value("text " + std::to_string(count))
                                            : Value(count + 1);
    if (!ReadSingle(type, place, value)) throw std::logic_error("can't fill " + type.name);
  }
}

template <class T>
T Filled() {
  // Begins with the defaults, because a bool is filled by turning over what it holds.
  T record;
  int count = 0;
  Fill(TypeOf<T>(), &record, count);
  return record;
}

}  // namespace Varnholt
