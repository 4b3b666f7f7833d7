/// Events and variables that are assets: objects that don't know each other meet at the same file of content/settings/.
#pragma once
#include "engine/assets/asset.h"
#include "engine/events/event.h"

namespace Engine {

/// For one with a payload, derive from `SharedEvent<Payload>`.
template <class... Payload>
class SharedEvent : public Asset {
public:
  void Raise(Payload... payload) { listeners(payload...); }
  template <class Receiver, class Class>
  void AddListener(Receiver* receiver, void (Class::*method)(Payload...)) {
    listeners.Add(receiver, method);
  }
  void AddListener(const Object* owner, std::function<void(Payload...)> call) { listeners.Add(owner, std::move(call)); }
  template <class Receiver, class Class>
  void RemoveListener(Receiver* receiver, void (Class::*method)(Payload...)) {
    listeners.Remove(receiver, method);
  }
  void RemoveListeners(const Object* owner) { listeners.RemoveAll(owner); }
  void RemoveAll() { listeners.RemoveAll(); }

private:
  Event<Payload...> listeners;
};

class GameEvent : public SharedEvent<> {
public:
  FIELDS(GameEvent)
};

template <class T>
class SharedVariable : public Asset {
public:
  T Value() const { return value; }
  /// Tells of it only when it changes.
  void SetValue(T next) {
    if (value == next) return;
    value = next;
    changed(next);
  }
  Event<T> changed;

protected:
  T value{};
};

class FloatVariable : public SharedVariable<float> {
public:
  FIELDS(FloatVariable, value)
};
class BoolVariable : public SharedVariable<bool> {
public:
  FIELDS(BoolVariable, value)
};

/// A field that holds either a number of its own or a shared variable.
struct FloatReference {
  float value = 0;
  Ref<FloatVariable> variable;
  float Value() const { return variable ? variable->Value() : value; }
  void SetValue(float next) { variable ? variable->SetValue(next) : void(value = next); }
  FIELDS(FloatReference, value, variable)
};
struct BoolReference {
  bool value = false;
  Ref<BoolVariable> variable;
  bool Value() const { return variable ? variable->Value() : value; }
  void SetValue(bool next) { variable ? variable->SetValue(next) : void(value = next); }
  FIELDS(BoolReference, value, variable)
};

}  // namespace Engine
