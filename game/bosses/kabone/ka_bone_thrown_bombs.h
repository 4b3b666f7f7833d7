/// Bombs that a hand throws, not one of KaBone's skills.
#pragma once
#include "engine/animation/animator.h"
#include "engine/data/curve.h"
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

/// Flies to the side, rolls on, and bursts at a hero, at the end of the ground, or when its time is over.
class KaBoomShowtimwExplosion : public Component {
public:
  void SetData(BaseMonster& owner, float damage, float radius, Vec3 direction);

  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

private:
  void Throw();
  void Roll();
  void Prepare();
  void Explode();

  Ref<Node> root;  // moves, and goes with it
  Ref<Animator> bombAnimator;
  Ref<Node> explosionVFX, impactVFX;
  LayerMask layerAttack;
  float timeAutoExplosion = 3;             // seconds
  float timePrepare = 0.3f;                // of them before the blast
  float throwDist = 3;                     // metres
  Curve throwCurve{{{0, 4}, {0.5f, 12}}};  // the part of the way left that it flies in a second
  float bombSpeed = 5;
  FIELDS(KaBoomShowtimwExplosion, root, bombAnimator, explosionVFX, impactVFX, layerAttack, timeAutoExplosion,
         timePrepare, throwDist, throwCurve, bombSpeed)
  METHODS(KaBoomShowtimwExplosion, Explode)

  Ref<BaseMonster> owner;
  float damage = 0, radius = 0;
  Vec3 _dir{0}, _endPos{0};
  float _elapsed = 0, _throwElapsed = 0;
  bool _isThrowing = false, _canMove = false, isPreparing = false, _exploded = false;
};

class KaBoneShowTimeBoom : public Component {
public:
  void SetBombData(BaseMonster& owner, float damage, float radius, Vec3 direction);

private:
  Ref<KaBoomShowtimwExplosion> bombExplosion;
  FIELDS(KaBoneShowTimeBoom, bombExplosion)
};

/// Only lies there.
class KaBoneKaBoomBoom : public Component {
public:
  void Explore(float time) { Destroy(node, time); }

private:
  FIELDS(KaBoneKaBoomBoom)
};

}  // namespace Varnholt
