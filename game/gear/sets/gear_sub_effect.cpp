/*
 * Carries what gear effects have in common: finding the effect of a set, describing it, filling
 * its fields by name, dealing damage and following the hero's life. An effect goes through Setup,
 * SetHeroOwner and Activate in that order; then the manager's tick drives it until the hero falls,
 * and his revival starts it again. Effects on blows and on hits taken share one scheme, a cooldown
 * and then a roll, while areas live as a copied node on the hero.
 */
#include "game/gear/sets/gear_sub_effect.h"

#include "engine/data/convert.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/crabs/crab.h"

namespace Varnholt {

constexpr float soundVolume = 0.3f;
constexpr double timeBetweenSounds = 2;  // seconds, of an area

GearSubEffect* GearSubEffectDatabase::GetEffect(std::string_view id) const {
  for (const Ref<GearSubEffect>& effect : subEffects)
    if (effect->id == id || effect->slug == id) return effect.Get();
  return nullptr;
}

GearSubEffect* GearSubEffectDatabase::EffectOfSet(int gearSetId) const {
  // The set leads to a buff and the buff's slug to the effect; a gap in either step gives none.
  const GearBuffModel* buff = CacheGameConfigs::Get().gearConfigs.EffectOfSet(gearSetId);
  return buff ? GetEffect(buff->skillSlug) : nullptr;
}

bool GearSubEffectDatabase::CanWork(int gearSetId, int heroId) const {
  const GearSubEffect* effect = EffectOfSet(gearSetId);
  return effect && !(effect->NeedsOrdinaryBlows() && std::ranges::count(heroesWithoutBlows, heroId));
}

std::string GearSubEffectDatabase::Describe(int gearSetId, int heroId) const {
  const GearSubEffect* effect = EffectOfSet(gearSetId);
  if (!effect) return "";
  std::string text = Localized("GEAR_SET_PIECES", {effect->GetDescription()});
  const std::string* card = cardsThatEndBlows.Find(heroId);
  // The effect is known to exist here, so a refusal means that this hero has no ordinary blows.
  if (!CanWork(gearSetId, heroId))
    text += "<br>" + Localized("GEAR_SET_NO_BLOWS", {Localized(CacheGameConfigs::Get().FindCharacter(heroId)->slug)});
  else if (card && effect->NeedsOrdinaryBlows())
    text += "<br>" + Localized("GEAR_SET_BLOWS_END", {Localized(*card)});
  return text;
}

std::string GearSubEffect::GetDescription() const { return Localized(description); }

void GearSubEffect::Read(const Value& parameters, std::initializer_list<std::string_view> names) {
  for (std::string_view name : names) {
    // Each name must be a field listed in FIELDS, as the result is used without a check. Fields
    // that aren't named keep their values.
    const Field& field = *TypeOf(*this).FindField(name);
    // The cast gives the start of the whole object, whatever class it is, and not just of its
    // GearSubEffect part.
    void* place = field.In(dynamic_cast<void*>(this));
    if (!ReadSingle(*field.type, place, parameters[name])) ReadSingle(*field.type, place, 0);
  }
}

IDamageable* GearSubEffect::TargetIn(const Collider& volume, const BaseCharacterController& hero) {
  if (!hero.CheckCanAttackCharacter(*volume.node)) return nullptr;
  auto* target = volume.Get<IDamageable>();
  const auto* crab = volume.Get<Crab>();
  return target && !target->IsDead() && !(crab && crab->IsSleep()) ? target : nullptr;
}

void GearSubEffect::PlaySound() const { SoundManager::PlayVaried(sound, soundVolume); }

bool GearSubEffect::Hurt(BaseCharacterController& hero, IDamageable& target, float rate, bool applyKnockBack) {
  bool isCrit = false;
  // Also fills isCrit, so it has to run before the damage is dealt.
  const float damage = hero.GetFinalDamage(rate, true, isCrit);
  return target.CheckTakeDamage(damage, true, isCrit, &hero, applyKnockBack, false);
}

bool GearSubEffect::Strike(BaseCharacterController& hero, IDamageable& target, float rate, bool isSkillKill,
                           bool applyKnockBack) {
  // Without this, a hit on somebody already dead would be told as another kill.
  const bool wasAlive = !target.IsDead();
  const bool hasLanded = Hurt(hero, target, rate, applyKnockBack);
  if (wasAlive && target.IsDead()) hero.CallLastHitEffect(target.Position(), isSkillKill);
  return hasLanded;
}

// ---- its life

void GearSubEffect::Setup(GearSubEffectManager& battle, float) {
  // Activate and Deactive use the manager, so Setup has to come before them.
  manager = &battle;
  if (SoundManager::instance && !sound.empty()) SoundManager::instance->LoadBattleSound(sound);
}

void GearSubEffect::SetHeroOwner(BaseHeroController& hero) {
  owner = &hero;
  hero.AddDestroyListener(this, &GearSubEffect::Deactive);
  hero.AddRevivalListener(this, &GearSubEffect::Reactivate);
}

void GearSubEffect::Activate() {
  activated = true;
  manager->onTick.Add(this, &GearSubEffect::OnUpdate);
}

void GearSubEffect::Deactive(IDamageable*) {
  activated = false;
  manager->onTick.Remove(this, &GearSubEffect::OnUpdate);
}

/// Death has taken his listeners.
void GearSubEffect::Reactivate(IDamageable*) {
  owner->AddDestroyListener(this, &GearSubEffect::Deactive);
  Activate();
}

// ---- ordinary blows

void HitRateEffect::Activate() {
  GearSubEffect::Activate();
  timeCurrent = 0;
  // This is a single slot and not a list: a later effect of this kind on the same hero replaces
  // the earlier one.
  owner->onCastNormalAttackEffect = [effect = Ref<HitRateEffect>(this)](IDamageable* target, Quat rotation) {
    effect->OnHit(target, rotation);
  };
}

void HitRateEffect::OnUpdate() { timeCurrent -= Time::Frame(); }

void HitRateEffect::OnHit(IDamageable* target, Quat rotation) {
  // The hero keeps the callback after Deactive, so the flag has to stop it here.
  if (!activated || timeCurrent > 0) return;
  // Set before the roll, so a failed one costs the wait too: with 2 seconds, a failure at 0 means
  // that a blow at 1.5 is ignored.
  timeCurrent = coolDown;
  if (engineRandom.Chance(rate) && CastEffect(*target, rotation)) PlaySound();
}

// ---- hits taken

void GetHitEffect::SetHeroOwner(BaseHeroController& hero) {
  GearSubEffect::SetHeroOwner(hero);
  // Done here and not in Activate, which runs again at each revival.
  hero.AddEventGetHitEffect(this, [this](IDamageable* attacker) { OnGetHit(attacker); });
}

void GetHitEffect::Activate() {
  GearSubEffect::Activate();
  timeCurrent = 0;
}

void GetHitEffect::OnUpdate() { timeCurrent -= Time::Frame(); }

void GetHitEffect::OnGetHit(IDamageable* attacker) {
  if (!activated || timeCurrent > 0) return;
  timeCurrent = coolDown;
  // The attacker may be null and is passed on as it is; the action has to check it.
  if (engineRandom.Double() <= rateActiveEffect && ActionOnGetHit(attacker)) PlaySound();
}

// ---- areas

Node& AuraEffect::Surround(Node& area) {
  puddle = Copy(area, owner->Position(), Quat(1, 0, 0, 0), owner->node);
  // Read once, so the radius must be set before Activate; a later change shows only in the next
  // copy.
  puddle->SetLocalScale(radius);
  return *puddle;
}

std::function<void(IDamageable*)> AuraEffect::Sounding() {
  return [effect = Ref(this)](IDamageable*) {
    if (!effect || Time::Game() < effect->nextSound) return;
    // After a sound at 10 seconds, the next one can come at 12, however many are inside.
    effect->nextSound = Time::Game() + timeBetweenSounds;
    effect->PlaySound();
  };
}

void AuraEffect::OnUpdate() {
  // Switched off rather than destroyed, so the same copy goes on after loading.
  if (puddle) puddle->SetActive(!BattleController::IsGameLoading());
}

void AuraEffect::Deactive(IDamageable* hero) {
  GearSubEffect::Deactive(hero);
  Destroy(puddle);
}

}  // namespace Varnholt
