#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// The newest items, as many as there is room for.
template <class T>
struct CircularBuffer {
  std::vector<T> buffer;
  int capacity = 0;
  int head = 0;  // the slot of the oldest item
  int tail = 0;  // the slot that the next one takes
  int count = 0;
  FIELDS(CircularBuffer, buffer, capacity, head, tail, count)

  CircularBuffer() : CircularBuffer(10) {}
  explicit CircularBuffer(int size) : buffer(std::max(size, 0)), capacity(size) {
    if (size < 1) throw std::invalid_argument("Capacity must be greater than zero.");
  }
  /// Not so for one whose text was damaged.
  bool IsSound() const {
    auto isSlot = [&](int slot) { return slot >= 0 && slot < capacity; };
    return int(buffer.size()) == capacity && isSlot(head) && isSlot(tail) && count >= 0 && count <= capacity;
  }

  int Count() const { return count; }
  /// Takes the place of the oldest one when there is no room.
  void Push(T item) {
    buffer[tail] = std::move(item);
    tail = Slot(tail + 1);
    if (count == capacity)
      head = tail;
    else
      ++count;
  }
  /// The oldest one.
  T Pop() {
    WantItems();
    --count;
    return std::move(buffer[std::exchange(head, Slot(head + 1))]);
  }
  const T& GetLast() const {
    WantItems();
    return buffer[Slot(tail - 1)];
  }
  /// The slot of the newest item that equals it, which says nothing about its age; -1 when there is none.
  int LastIndexOf(const T& item) const {
    for (int age = 1; age <= count; ++age)
      if (const int slot = Slot(tail - age); buffer[slot] == item) return slot;
    return -1;
  }

private:
  int Slot(int number) const { return (number + capacity) % capacity; }
  void WantItems() const {
    if (count == 0) throw std::logic_error("Buffer is empty.");
  }
};

}  // namespace Varnholt
