/// Behaviour that sits on a node of a scene. Override the hooks you need; the others cost nothing.
#pragma once
#include "engine/reflection/type.h"
#include "engine/routines/routine.h"

namespace Engine {

class Node;
class Collider;
struct ParticleHit;

class Component : public Object, public Pooled {
public:
  using BaseComponent = Component;

  /// The object it sits on: set before any hook runs, and readable as long as the component is.
  Node* node = nullptr;

  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool on);
  /// Enabled, and its object is active with all its parents.
  bool IsActive() const;

  /// The nearest of that class or interface on the same object; none when there is none.
  template <class T>
  T* Get() const;

  // Hooks, in the order of a life. An exception in one ends only that call.
  virtual void OnWake() {}    // once, all fields and links in place, children not yet woken
  virtual void OnEnable() {}  // each time it and its object become active
  virtual void OnStart() {}   // once, before the first step of any kind; whoever copied it has set it up by then
  virtual void OnStep() {}    // each physics step of Time::step seconds
  virtual void OnFrame() {}   // each frame
  virtual void OnLate() {}    // each frame, after animation
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // once, only if it woke; its whole tree is still there

  virtual void OnChildrenChange() {}  // a child of its object came, left, was switched, or has another number

  virtual void OnEdited() {}  // a clip or a developer wrote to its fields

  virtual void OnContactEnter(Collider&) {}
  virtual void OnContactStay(Collider&) {}  // each physics step
  virtual void OnContactExit(Collider&) {}  // not when the other was switched off or destroyed
  virtual void OnParticleHit(const ParticleHit&) {}

  virtual void OnPause(bool) {}  // the app goes to the background, or comes back
  virtual void OnFocus(bool) {}
  virtual void OnQuit() {}

  // Routines run frame by frame until they end, are stopped, or the object goes inactive or away. Switching off only
  // the component does not stop them. The first stretch runs inside this call.
  RoutineHandle StartRoutine(Routine routine);
  RoutineHandle StartRoutine(std::string_view method);
  void StopRoutine(const RoutineHandle& handle) { handle.Stop(); }
  void StopRoutine(std::string_view method);
  void StopAllRoutines();

  // Delayed calls of a method named in METHODS, in game time. They also reach inactive objects; only destroying and
  // cancelling drops them. Several of one name each come.
  void After(std::string_view method, float seconds);
  void CancelCalls(std::string_view method);
  void CancelCalls();
  bool IsCallPending(std::string_view method) const;
  bool IsCallPending() const;

  const Type& GetType() const { return *type; }

private:
  friend class Node;
  friend class World;
  friend class RoutineRunner;
  friend class HookList;

  const Type* type = nullptr;
  RunningRoutine* routines = nullptr;  // first of those it hosts
  uint32_t wakeNumber = 0;             // steps run in the order of waking
  bool enabled = true;
  bool woken = false;
  bool running = false;  // its enable hook ran, its disable hook did not yet
  bool started = false;
  bool waitsForStart = false;
  bool hasCalls = false;
  bool isHeld = false;  // destroyed, but a coroutine still reads it
};

}  // namespace Engine

#include "engine/scenes/node.h"
