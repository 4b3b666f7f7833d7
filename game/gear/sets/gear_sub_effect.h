#pragma once
#include "engine/assets/asset.h"
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseCharacterController;
class BaseHeroController;
class GearSubEffectManager;
class IDamageable;

/// What four pieces of one set of gear do in a battle. Whoever wears them has a copy of his own, which is at work while
/// he lives.
class GearSubEffect : public Asset {
public:
  std::string id, slug;
  std::string description = "Placeholder gear effect...";  // key of the text table; players read GetDescription
  std::string sound;

  std::string GetDescription() const;

  virtual bool NeedsOrdinaryBlows() const { return false; }
  virtual void Setup(GearSubEffectManager& battle, float remoteValue);
  /// Parameters by their names. Those that it reads and that are missing become 0.
  virtual void SetData(const Value& /*parameters*/) {}
  /// For the rest of the battle.
  virtual void SetHeroOwner(BaseHeroController& hero);
  /// Once for each of the hero's lives.
  virtual void Activate();
  /// The hero has fallen. Nothing when it is over already.
  virtual void Deactive(IDamageable* hero);
  /// Each frame while it is active.
  virtual void OnUpdate() {}

  /// Whom an effect of that hero may choose; none when that one is dead, a crab that sleeps, or nobody to attack.
  static IDamageable* TargetIn(const Collider& volume, const BaseCharacterController& hero);

protected:
  void PlaySound() const;
  /// Skill damage of the hero at that rate. False when it was refused.
  static bool Hurt(BaseCharacterController& hero, IDamageable& target, float rate, bool applyKnockBack = false);
  /// The same, and tells him of a kill: by one of his skills, or else by an ordinary blow.
  static bool Strike(BaseCharacterController& hero, IDamageable& target, float rate, bool isSkillKill = true,
                     bool applyKnockBack = false);
  void Read(const Value& parameters, std::initializer_list<std::string_view> names);

  Ref<BaseHeroController> owner;
  Ref<GearSubEffectManager> manager;
  bool activated = false;

private:
  void Reactivate(IDamageable* hero);

  FIELDS(GearSubEffect, id, slug, description, sound)
};

/// Comes with ordinary blows that the hero lands.
class HitRateEffect : public GearSubEffect {
public:
  bool NeedsOrdinaryBlows() const override { return true; }
  void SetData(const Value& parameters) override { Read(parameters, {"rate"}); }
  void Activate() override;
  void OnUpdate() override;

protected:
  /// False when it can do nothing to that target. `rotation` looks from the hero to it.
  virtual bool CastEffect(IDamageable& /*target*/, Quat /*rotation*/) { return false; }

private:
  void OnHit(IDamageable* target, Quat rotation);

  float rate = 0;      // chance of a blow
  float coolDown = 0;  // seconds between two rolls, whatever came of the first
  FIELDS(HitRateEffect, rate, coolDown)

  float timeCurrent = 0;  // until the next roll
};

/// Answers hits that the hero takes.
class GetHitEffect : public GearSubEffect {
public:
  void SetData(const Value& parameters) override { Read(parameters, {"rateActiveEffect", "rateDmg", "coolDown"}); }
  void SetHeroOwner(BaseHeroController& hero) override;
  void Activate() override;
  void OnUpdate() override;

protected:
  /// False when it needs an attacker: some hits have none, and others come from one who is gone.
  virtual bool ActionOnGetHit(IDamageable* /*attacker*/) { return false; }

  float rateDmg = 0;  // times the hero's damage

private:
  void OnGetHit(IDamageable* attacker);

  float rateActiveEffect = 0;  // chance of a hit
  float coolDown = 0;          // seconds between two rolls, whatever came of the first
  FIELDS(GetHitEffect, rateActiveEffect, rateDmg, coolDown)

  float timeCurrent = 0;  // until the next roll
};

/// An area around the hero, which goes with him. It rests while a stage loads, whose units have no stats yet.
class AuraEffect : public GearSubEffect {
public:
  void Deactive(IDamageable* hero) override;
  void OnUpdate() override;

protected:
  /// A copy of that area of 1 m, in the effect's size.
  Node& Surround(Node& area);
  /// For the area to call in each frame in which somebody is inside.
  std::function<void(IDamageable*)> Sounding();

  float radius = 0;    // metres
  float interval = 0;  // seconds between two hits

private:
  FIELDS(AuraEffect, radius, interval)

  Ref<Node> puddle;
  double nextSound = 0;  // game time
};

/// All sets' effects. Also read outside battles, for what they say of themselves.
class GearSubEffectDatabase : public Asset {
public:
  static constexpr int piecesOfSet = 4;

  std::vector<Ref<GearSubEffect>> subEffects;
  std::vector<int> heroesWithoutBlows;      // all their attacks count as skills
  Map<int, std::string> cardsThatEndBlows;  // and so do these heroes' once they have learnt that card

  /// By id or slug; none when there is none.
  GearSubEffect* GetEffect(std::string_view id) const;
  /// What a whole set does for that hero, for players, and what keeps it from it; empty when it does nothing at all.
  std::string Describe(int gearSetId, int heroId) const;
  bool CanWork(int gearSetId, int heroId) const;

private:
  GearSubEffect* EffectOfSet(int gearSetId) const;
  FIELDS(GearSubEffectDatabase, subEffects, heroesWithoutBlows, cardsThatEndBlows)
};

}  // namespace Varnholt
