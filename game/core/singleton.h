/// Managers and screens of which there is one, reached from anywhere through their class.
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// What all single instances share, whatever their class.
class SingleInstance : public Component {
protected:
  static void WarnOfNone(const std::type_info& type);
  static Node* NewObject(const std::type_info& type);
};

/// A single instance that a scene must hold: a look-up never creates one. A duplicate takes its whole object with it.
class SingletonBase : public SingleInstance {
protected:
  void KeepWhenAsked();

private:
  bool isDontDestroy = false;  // survives scene switches, if its object is a root
  FIELDS(SingletonBase, isDontDestroy)
};

template <class T>
class Singleton : public SingletonBase {
public:
  /// None, with a warning, while the scenes hold no active one.
  static T* Instance() {
    if (!registered) {
      WarnOfNone(typeid(T));
      registered = Find<T>();
    }
    return registered.Get();
  }
  /// For tools: searches without a word.
  static T* EditorInstance() {
    if (!registered) registered = Find<T>();
    return registered.Get();
  }
  /// Whether there is one, without a search and without a warning.
  static bool Exists() { return bool(registered); }
  bool IsSingleton() const { return registered == static_cast<const T*>(this); }

  /// Who overrides a hook calls this one first.
  void OnWake() override {
    if (!registered)
      registered = static_cast<T*>(this);
    else if (!IsSingleton())
      Destroy(node);
    KeepWhenAsked();
  }
  void OnDestroy() override {
    if (IsSingleton()) registered = nullptr;
  }

private:
  static inline Ref<T> registered;
};

/// A single instance read directly through `instance`. A duplicate loses only this component.
template <class T, class Base = SingleInstance>
class FastSingleton : public Base {
public:
  static inline Ref<T> instance;

  static bool Instantiated() { return bool(instance); }
  /// Also finds inactive ones, and makes one where there is none.
  static T* InstanceSafe() {
    if (!instance) instance = Find<T>(true);
    if (!instance) instance = Base::NewObject(typeid(T))->template Add<T>();
    return instance.Get();
  }

  /// Who overrides a hook calls this one first.
  void OnWake() override {
    if (!instance)
      instance = static_cast<T*>(this);
    else if (instance != static_cast<T*>(this))
      Destroy(this);
  }
  void OnDestroy() override {
    if (instance == static_cast<T*>(this)) instance = nullptr;
  }

protected:
  // Called by a wake hook in place of the one above.
  void RegisterReplacingExisting() {
    if (instance && instance != static_cast<T*>(this)) Destroy(instance->node);
    instance = static_cast<T*>(this);
  }
  void RegisterOrDestroySelf() {
    if (!instance)
      instance = static_cast<T*>(this);
    else if (instance != static_cast<T*>(this))
      Destroy(this->node);
  }
};

}  // namespace Varnholt
