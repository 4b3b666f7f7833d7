/// An entry of any subclass of `Base`, with its own fields; copied with everything in it.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

template <class Base>
class Own {
public:
  Own() = default;
  Own(std::unique_ptr<Base> value) : value(std::move(value)) {}
  Own(const Own& other) : value(other.Clone()) {}
  Own(Own&&) = default;
  // `other` is already a copy or was moved into, so the old entry goes only after the new one
  // exists, even when assigning to itself.
  Own& operator=(Own other) {
    value = std::move(other.value);
    return *this;
  }

  explicit operator bool() const { return value != nullptr; }
  Base* operator->() const { return value.get(); }
  Base& operator*() const { return *value; }
  Base* Get() const { return value.get(); }

private:
  std::unique_ptr<Base> Clone() const {
    if (!value) return nullptr;
    // The real class of the entry, which may be a subclass of Base; it must have a FIELDS line.
    const Type& type = *FindType(typeid(*value));
    auto* copy = static_cast<Base*>(NewRecord(type, TypeOf<Base>()));
    // Copy counts fields from the start of the whole object, which may lie before the Base part.
    Copy(type, dynamic_cast<void*>(copy), dynamic_cast<const void*>(value.get()));
    return std::unique_ptr<Base>(copy);
  }

  std::unique_ptr<Base> value;
};

}  // namespace Engine
