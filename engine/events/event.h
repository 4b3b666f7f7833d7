/// Lists of callbacks. They run in the order in which they were added; the same one may be in twice; one removed
/// during a call no longer runs, one added during a call waits for the next; those whose object is gone are skipped.
#pragma once
#include "engine/base/log.h"
#include "engine/objects/object.h"

namespace Engine {

template <class... Arguments>
class Event {
public:
  Event() = default;
  Event(const Event&) {}  // copies of an object have listeners of their own
  Event& operator=(const Event&) { return *this; }

  /// `event.Add(this, &Panel::Refresh)`
  template <class Receiver, class Class>
  void Add(Receiver* receiver, void (Class::*method)(Arguments...)) {
    Listener listener = Make(receiver, method);
    Class* self = receiver;
    listener.call = [self, method](Arguments... arguments) { (self->*method)(arguments...); };
    Add(std::move(listener));
  }
  /// Runs as long as `owner` lives; removed together with all others of that owner.
  void Add(const Object* owner, std::function<void(Arguments...)> call) {
    Add(Listener{Ref<const Object>(owner), true, {}, std::move(call)});
  }
  /// For as long as the event lives.
  void Add(std::function<void(Arguments...)> call) { Add(Listener{{}, false, {}, std::move(call)}); }

  /// The first equal one: same receiver and method.
  template <class Receiver, class Class>
  void Remove(Receiver* receiver, void (Class::*method)(Arguments...)) {
    Listener same = Make(receiver, method);
    for (Listener& listener : listeners)
      if (!listener.removed && listener.owner == same.owner && listener.method == same.method) {
        listener.removed = true;
        break;
      }
    Tidy();
  }
  void RemoveAll(const Object* owner) {
    for (Listener& listener : listeners) listener.removed |= listener.owned && listener.owner == owner;
    Tidy();
  }
  void RemoveAll() {
    for (Listener& listener : listeners) listener.removed = true;
    Tidy();
  }
  bool IsEmpty() const {
    return std::none_of(listeners.begin(), listeners.end(), [](const Listener& l) { return l.Runs(); });
  }

  /// An exception in one is logged and ends only that one.
  void operator()(Arguments... arguments) {
    ++calls;
    for (size_t i = 0, count = listeners.size(); i < count; ++i) {
      if (!listeners[i].Runs()) continue;
      auto call = listeners[i].call;  // the list may grow meanwhile
      try {
        call(arguments...);
      } catch (...) {
        LogError("in an event listener", std::current_exception());
      }
    }
    --calls;
    Tidy();
  }

private:
  struct Listener {
    Ref<const Object> owner;
    bool owned = false;
    std::array<char, 2 * sizeof(void*)> method{};
    std::function<void(Arguments...)> call;
    bool removed = false;
    bool Runs() const { return !removed && (!owned || owner); }
  };
  template <class Receiver, class Class>
  static Listener Make(Receiver* receiver, void (Class::*method)(Arguments...)) {
    Listener listener{Ref<const Object>(receiver), true, {}, {}};
    static_assert(sizeof(method) <= sizeof(listener.method));
    std::memcpy(listener.method.data(), &method, sizeof(method));
    return listener;
  }
  void Add(Listener listener) {
    if (listeners.size() == listeners.capacity()) Tidy();  // those whose object is gone make room
    listeners.push_back(std::move(listener));
  }
  void Tidy() {
    if (calls == 0) std::erase_if(listeners, [](const Listener& l) { return !l.Runs(); });
  }

  std::vector<Listener> listeners;
  int calls = 0;
};

}  // namespace Engine
