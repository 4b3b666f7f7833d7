/// One call that is handed to something that may outlive the caller, such as whatever survives a switch of scenes.
#pragma once
#include "engine/objects/object.h"

namespace Engine {

/// Comes with the object whose call it is, and is dropped once that is gone: `{this, &Shop::Open}`,
/// `{this, [this, price] { Buy(price); }}`. Only what captures nothing does without an owner.
template <class... Arguments>
class Callback {
public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <std::convertible_to<void (*)(Arguments...)> Function>
  Callback(Function function) : call(function) {}
  Callback(const Object* owner, std::function<void(Arguments...)> call)
      : owner(owner), isOwned(true), call(std::move(call)) {}
  template <class Receiver, class Class>
  Callback(Receiver* receiver, void (Class::*method)(Arguments...))
      : Callback(receiver, [receiver, method](Arguments... arguments) { (receiver->*method)(arguments...); }) {}

  /// Whether calling it would run anything.
  explicit operator bool() const { return call && !IsOwnerGone(); }
  bool IsOwnerGone() const { return isOwned && !owner; }

  void operator()(Arguments... arguments) const {
    if (!*this) return;
    auto running = call;  // it may put another in its place
    running(arguments...);
  }
  /// The same call of the same owner, with its arguments filled in.
  Callback<> With(Arguments... arguments) const {
    Callback<> filled;
    filled.owner = owner;
    filled.isOwned = isOwned;
    if (call) filled.call = [call = call, arguments...] { call(arguments...); };
    return filled;
  }

private:
  template <class...>
  friend class Callback;

  Ref<const Object> owner;
  bool isOwned = false;
  std::function<void(Arguments...)> call;
};

}  // namespace Engine
